using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Pauses, steps and leaves a recorded match.</summary>
public sealed class ReplayPlayer(MatchStateQueue states, MatchExit exit, IDisposable visit, bool isLostMatch)
    : IMatchControl,
        IDisposable
{
    readonly SerialDisposable following = new();

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    IReplayService replayService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    int length;

    public string? MatchId { get; private set; }
    public ReplayModel Model =>
        new()
        {
            IsReplay = true,
            IsPlaying = states.IsPlaying,
            ReplayLength = length,
        };

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        screen.ReplayControlModel.OnEndReplayClicked = LeaveReplay;
        screen.ReplayControlModel.OnNextActionClicked = states.Step;
        screen.ReplayControlModel.OnPlayButtonClicked = states.TogglePause;
    }

    public void Dispose() => following.Dispose();

    [Inject]
    void Follow()
    {
        // The rest of a match that ended while the player was cut off: the match service has its states already.
        if (isLostMatch)
            MatchId = nakamaConnection.Match.Current()?.Id;
        else
            following.Disposable = replayService.ReplayData.Subscribe(OnReplayChanged);
    }

    void OnReplayChanged(ReplayData? replay)
    {
        if (replay is null)
            exit.ReturnToFrontend();
        else
            (MatchId, length) = (replay.MatchId, replay.StatePatchMessage?.Patches?.Length ?? 0);
    }

    void LeaveReplay()
    {
        // Or the end of the replay's data would be taken for a second request to leave.
        visit.Dispose();
        replayService.LeaveReplay();
        navigationService.PushState(Routes.Frontend);
        nakamaConnection.LeaveMatch().Forget();
    }
}
