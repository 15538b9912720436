/*
 * Shows the round number and sends the points of a finished round to the side that won them. The
 * model finds the winner and the points by comparing the last state with the present one, so it
 * must be built from a game that still holds both. Transition sets the model, then gives each
 * reward its path and sprite before the rewards view receives them. In the tutorial the whole
 * widget can stay hidden.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The round, and the points that its winner has just taken.</summary>
public sealed class ScoringWidgetModel
{
    public ScoringWidgetModel(GameModel game)
    {
        var (state, last) = (game.State, game.LastState);
        // Round numbers in the state start at 0, those on screen at 1.
        RoundNumberModel = new(state.RoundNumber + 1);
        PlayerIndex = game.PlayerIndex;
        IsFtue = game.IsFtue;
        FtueStages = state.FtueStage;
        // A longer list of winners means that a round has just ended. With no last state the
        // comparison is false and RoundWinner stays 0.
        if (state.RoundWinners.Count > last?.RoundWinners.Count)
            RoundWinner = state.RoundWinners[^1];
        // A drop in the round's score is the sign that its points were handed out. One reward is
        // made for each point of the earlier score: a fall from 3 to 1 makes three.
        if (state.RoundScore < last?.RoundScore)
            BasicRewardsModel = new()
            {
                BasicRewards = [.. Enumerable.Range(0, last.RoundScore).Select(_ => new BasicRewardModel())],
            };
    }

    public NumberChangeModel RoundNumberModel { get; }
    public int PlayerIndex { get; }
    public bool IsFtue { get; }
    public IReadOnlyList<FtueStage> FtueStages { get; }
    public int RoundWinner { get; }
    public BasicRewardsModel? BasicRewardsModel { get; }
}

/// <summary>Shows the round, and sends its points flying to the side that won it.</summary>
public sealed class ScoringWidgetViewModel : AnimatedViewModel<ScoringWidgetModel>
{
    const string ScoringLessonId = "learn_scoring_popup";

    public SceneObject? root;
    public NumberChangeViewModel? roundNumberViewModel;
    public BasicRewardsViewModel? basicRewardsViewModel;
    public List<ScoringRewardConfig> scoringRewardConfigs = [];

    [Inject]
    IFtueService ftueService = null!;

    protected override void OnModelChanged(ScoringWidgetModel model)
    {
        roundNumberViewModel?.Model = model.RoundNumberModel;
        // In the tutorial the widget appears once the scoring lesson is completed or is the first
        // open stage; outside it, the widget is shown regardless.
        root?.SetActive(
            !model.IsFtue
                || ftueService.CheckCompletedStage(ScoringLessonId)
                || ftueService.FirstOpenStage(model.FtueStages)?.StageId == ScoringLessonId
        );
    }

    protected override Task Transition(ScoringWidgetModel newModel)
    {
        Model = newModel;
        if (basicRewardsViewModel is { } view && newModel.BasicRewardsModel is { BasicRewards.Count: > 0 } rewards)
        {
            // Throws if no entry fits the winning side, so the list needs one for the player and
            // one for the opponent.
            var side = scoringRewardConfigs.First(config =>
                config.IsPlayer == (newModel.RoundWinner == newModel.PlayerIndex)
            );
            foreach (var reward in rewards.BasicRewards)
                (reward.FromPosition, reward.ToPosition, reward.Sprite) = (
                    view.Transform.Position,
                    side.ToPosition.Position,
                    side.Sprite
                );
            // Handed over last, so that the view gets rewards whose positions and sprites are
            // already filled in.
            view.Model = rewards;
        }
        return Task.CompletedTask;
    }

    /// <summary>What one side's points look like, and where they land.</summary>
    public sealed record ScoringRewardConfig(bool IsPlayer, Sprite Sprite, Transform ToPosition);
}
