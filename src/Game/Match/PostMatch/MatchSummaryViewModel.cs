using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.PostMatch;

/// <summary>How a match went and what it paid.</summary>
/// <param name="Won">Null for a draw.</param>
/// <param name="Coins">Counts up whenever a later model gives more; so does the experience.</param>
public sealed record MatchSummaryModel(bool? Won, int Score, int RivalScore, int Coins, int SeasonExperience);

/// <summary>Shows the verdict, the score, and the earnings as they are counted.</summary>
public sealed class MatchSummaryViewModel : ViewModel<MatchSummaryModel>
{
    public SceneObject? victory;
    public SceneObject? defeat;
    public SceneObject? draw;
    public Label? score;
    public Label? rivalScore;
    public NumberChangeViewModel? coins;
    public NumberChangeViewModel? seasonExperience;

    protected override void OnModelChanged(MatchSummaryModel model)
    {
        victory?.SetActive(model.Won == true);
        defeat?.SetActive(model.Won == false);
        draw?.SetActive(model.Won is null);
        score?.Text = $"{model.Score}";
        rivalScore?.Text = $"{model.RivalScore}";
        coins?.Model = Earned(model.Coins);
        seasonExperience?.Model = Earned(model.SeasonExperience);
    }

    static NumberChangeModel Earned(int amount) => new(amount) { FormatString = "+{0}" };
}
