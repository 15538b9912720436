/*
 * Shows a team's score together with the score that wins. A model that is set directly replaces
 * the number's model, whereas a transition queues the figure, waits for it and only then stores
 * the model. Both ways build the figure in FigureOf, so they show the same text.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A team's score against the score that wins.</summary>
public sealed record PlayerScoreModel(int Score, int TargetScore)
{
    public PlayerScoreModel(TeamModel team)
        : this(team.State.TotalScore, team.Game.State.GameTemplate.RequiredScore) { }
}

/// <summary>Shows a score over its target, as in 7/12.</summary>
public sealed class PlayerScoreViewModel : AnimatedViewModel<PlayerScoreModel>
{
    public NumberChangeViewModel? number;

    public static IReadOnlyDictionary<string, PlayerScoreModel> StaticTestData =>
        new Dictionary<string, PlayerScoreModel> { ["Example"] = new(99, 100) };

    protected override void OnModelChanged(PlayerScoreModel model) => number?.Model = FigureOf(model);

    protected override async Task Transition(PlayerScoreModel newModel)
    {
        if (number is not null)
            await number.QueueModel(FigureOf(newModel));
        StoreModel(newModel);
    }

    /// <summary>
    /// The doubled braces leave a literal {0} for the score, so a target of 12 gives the format
    /// {0}/12.
    /// </summary>
    static NumberChangeModel FigureOf(PlayerScoreModel model) =>
        new(model.Score) { FormatString = $"{{0}}/{model.TargetScore}" };
}
