using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>When the match screen gives up animating, and where it takes up a match again.</summary>
public sealed class StatePacing(BehaviorSubject<PlayerTeams> teams, bool isReplay) : IDisposable
{
    static readonly TimeSpan TimeToThink = TimeSpan.FromSeconds(15);

    readonly CompositeDisposable disposables = [];

    [Inject]
    INetworkTimeService networkTimeService = null!;

    int resumeIndex;
    bool hasResumed;
    bool setupFinished;
    bool surrendered;

    /// <summary>Whether watching the animations would cost the team its turn.</summary>
    public static bool IsShortOfTime(TeamState? team, DateTime now) =>
        team?.Timer is { Deadline: > 0 } timer && DateTime.UnixEpoch.AddSeconds(timer.Deadline) - now < TimeToThink;

    /// <summary>Where a player who was cut off comes back: the present or, if the match is over, its last round.</summary>
    public static int ResumeIndex(IReadOnlyList<GameState> states)
    {
        var newest = states[^1];
        return newest.EndState is null
            ? newest.UpdateIndex
            : (states.LastOrDefault(state => state.RoundNumber == newest.RoundNumber - 1) ?? states[0]).UpdateIndex;
    }

    /// <summary>Drops the states before this one, and shows this one at once.</summary>
    public void ResumeAt(int updateIndex) => resumeIndex = updateIndex;

    public bool IsPast(GameState state) => state.UpdateIndex < resumeIndex;

    /// <summary>Whether the screen takes the next state on without animating it.</summary>
    public bool Snaps(GameState state, GameState? newest)
    {
        setupFinished |= state.SetupFinished;
        var resumes = state.UpdateIndex == resumeIndex && !hasResumed;
        hasResumed |= resumes;
        return !setupFinished || resumes || MustHurry(state, newest);
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Follow(IMatchService matchService)
    {
        matchService.LatestGameDeltaIndex.ObserveOnMainThread().Subscribe(ResumeAt).AddTo(disposables);
        matchService.Surrendered.ObserveOnMainThread().Subscribe(_ => surrendered = true).AddTo(disposables);
    }

    /// <summary>Whether the states that wait behind this one leave no time to animate it.</summary>
    bool MustHurry(GameState state, GameState? newest)
    {
        if (isReplay || newest is null)
            return false;

        if (surrendered && newest.EndState is not null && state.EndState is null)
        {
            GameLogger.Debug(MatchStateLoop.LogName + " Skipping until end because we surrendered");
            return true;
        }

        if (!IsShortOfTime(newest.Teams.ElementAtOrDefault(teams.Value.PlayerIndex), networkTimeService.Date))
            return false;

        GameLogger.Debug(MatchStateLoop.LogName + " Skipping until end because we have pending timer");
        return true;
    }
}
