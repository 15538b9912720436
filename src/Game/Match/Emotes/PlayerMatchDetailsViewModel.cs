/*
 * Writes the sizes of one side's piles into their labels whenever a model is set, and skips a
 * label that isn't there.
 */
namespace QuillmoorGames.Velk.Game.Match.Emotes;

/// <summary>Where one side's cards are.</summary>
public sealed class PlayerMatchDetailsModel
{
    public int DeckCardCount { get; set; }
    public int HandCardCount { get; set; }
    public int DefeatCardCount { get; set; }
    public int MurderedCardCount { get; set; }
}

/// <summary>Counts one side's piles.</summary>
public sealed class PlayerMatchDetailsViewModel : ViewModel<PlayerMatchDetailsModel>
{
    public Label? deckCounterText;
    public Label? handCounterText;
    public Label? murderedCounterText;
    public Label? defeatedCounterText;

    protected override void OnModelChanged(PlayerMatchDetailsModel model)
    {
        // The count is written as it is, so an empty pile shows 0 and not a blank.
        deckCounterText?.Text = $"{model.DeckCardCount}";
        handCounterText?.Text = $"{model.HandCardCount}";
        murderedCounterText?.Text = $"{model.MurderedCardCount}";
        defeatedCounterText?.Text = $"{model.DefeatCardCount}";
    }
}
