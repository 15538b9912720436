using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Holds the match after a state for the cut-scene or the stake that the tutorial's open stage insists on.</summary>
public sealed class TutorialGate(
    TutorialStages stages,
    List<AfterMatchTimelineSequence> cutScenes,
    MatchStateQueue states,
    MatchStake stake,
    MatchExit exit
) : IMatchControl
{
    [Inject]
    IMiscAccountDataService miscAccountDataService = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage) =>
        screen.MatchEndScreenModel.SceneFollows = FindCutScene(stage) is not null;

    /// <summary>False when a cut-scene has taken the player out of the match.</summary>
    public async Task<bool> Pass(GameModel game, bool isAnimated, CancellationToken token)
    {
        if (stages.FirstOpen(game.State) is not { } stage)
            return true;

        // The screen teaches on its way to a state, and this one it took on at once.
        if (!isAnimated && game.State.SetupFinished && !states.CanTake)
            states.ShowAgain();

        if (FindCutScene(stage) is { } cutScene)
        {
            await cutScene.PlayAsync();
            await exit.LeaveGame(game, exitedFtueMatchId: null);
            return false;
        }

        if (!string.IsNullOrEmpty(stage.SequenceId))
            stages.Complete(stage);

        // The stage may have opened while the last state was shown, and then the next one still has to say so.
        if (stage.ForceStake && !states.CanTake)
        {
            await Wait.Until(() => stake.IsMade || states.Waiting.Any(state => state.EndState is not null), token);
            if (stake.IsMade)
                stages.Complete(stage);
        }
        return true;
    }

    AfterMatchTimelineSequence? FindCutScene(FtueStage? stage) =>
        stage?.SequenceId is [_, ..] id && !miscAccountDataService.HasPlayedTimeline(id)
            ? cutScenes.Find(sequence => sequence.Id == id)
            : null;
}
