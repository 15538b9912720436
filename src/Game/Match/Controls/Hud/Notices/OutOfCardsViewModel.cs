using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Whether a side has just tried to draw from an empty deck, or the player to a full hand.</summary>
public sealed class OutOfCardsModel
{
    const string FullHand = "full_hand";

    public OutOfCardsModel() { }

    public OutOfCardsModel(TeamModel team)
    {
        Show =
            team.State.OutOfCards is { } record && (team.LastState?.OutOfCards is not { } last || last.Id != record.Id);
        if (!Show)
            return;

        HandIsFull = team.State.OutOfCards?.Id == FullHand;
        Show = team.IsPlayer || !HandIsFull;
        PlayerName = team.IsPlayer ? "You" : "Opponent";
    }

    public string PlayerName { get; init; } = "";
    public bool Show { get; init; }
    public bool HandIsFull { get; init; }
}

/// <summary>Says that a side has run out of cards, and holds the match long enough for it to be read.</summary>
public sealed class OutOfCardsViewModel : AnimatedViewModel<OutOfCardsModel>
{
    const float ReadingSeconds = 3;

    public SceneObject? panel;
    public LocaliseText? locText;
    public LocalisedString? locString;
    public LocalisedString? fullHandLocString;

    /// <summary>How much lower it stands over a full hand, whose cards are smaller.</summary>
    public float fullHandDrop;

    protected override void OnModelChanged(OutOfCardsModel model)
    {
        locText?.Set(model.HandIsFull ? fullHandLocString : locString, model.PlayerName);
        panel?.RectTransform.AnchoredPosition = new(0, model.HandIsFull ? -fullHandDrop : 0);
        panel?.SetActive(model.Show);
    }

    protected override async Task Transition(OutOfCardsModel newModel)
    {
        Model = newModel;
        if (newModel.Show)
            await Wait.Seconds(ReadingSeconds, DestroyToken);
    }
}
