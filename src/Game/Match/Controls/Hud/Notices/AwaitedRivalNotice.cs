using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Explains to a player why nothing happens: the rival has yet to come to the match, or to come back to it.</summary>
public sealed class AwaitedRivalNotice : Component
{
    /// <summary>Most rivals are there by then.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    /// <summary>Lies on the empty stage.</summary>
    public SceneObject? notice;

    /// <summary>Counts down to the moment at which the match is won without the rival.</summary>
    public TimeRemainingViewModel? returnCountdown;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    void Initialise()
    {
        var states = matchService
            .GameState.ObserveOnMainThread()
            .Select(state => state is { EndState: null } && !matchService.IsReplay ? state : null);
        states
            .Select(AwaitsRival)
            .DistinctUntilChanged()
            .Select(awaits => awaits ? Streams.Timer(Patience).Select(_ => true) : Observable.Return(false))
            .Switch()
            .Subscribe(awaits => notice?.SetActive(awaits))
            .AddTo(this);
        states
            .CombineLatest(
                matchService.PlayerTeams.WhereNotNull().ObserveOnMainThread(),
                (state, teams) => state?.Teams.ElementAtOrDefault(teams.OpponentIndex)?.ReturnBy
            )
            .DistinctUntilChanged()
            .Subscribe(CountDownTo)
            .AddTo(this);
    }

    static bool AwaitsRival(GameState? state) =>
        state is { SetupFinished: false } && !state.Teams.Exists(team => team.IsComputer);

    void CountDownTo(long? time)
    {
        returnCountdown?.Model = new(duration: null, time);
        returnCountdown?.SetActive(time is not null);
    }
}
