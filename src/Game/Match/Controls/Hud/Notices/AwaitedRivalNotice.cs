using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Explains the empty stage to a player whose rival has yet to come to the match.</summary>
public sealed class AwaitedRivalNotice : Component
{
    /// <summary>Most rivals are there by then.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    public SceneObject? notice;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    void Initialise() =>
        matchService
            .GameState.ObserveOnMainThread()
            .Select(AwaitsRival)
            .DistinctUntilChanged()
            .Select(awaits => awaits ? Streams.Timer(Patience).Select(_ => true) : Observable.Return(false))
            .Switch()
            .Subscribe(awaits => notice?.SetActive(awaits))
            .AddTo(this);

    bool AwaitsRival(GameState? state) =>
        state is { SetupFinished: false, EndState: null }
        && !matchService.IsReplay
        && !state.Teams.Exists(team => team.IsComputer);
}
