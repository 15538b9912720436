using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>When the match screen gives up animating, and where it takes up a match again.</summary>
public static class StatePacing
{
    static readonly TimeSpan TimeToThink = TimeSpan.FromSeconds(15);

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
}
