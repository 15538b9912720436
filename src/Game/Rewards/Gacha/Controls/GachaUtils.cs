using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Gacha.Controls;

/// <summary>The phases in which one card of a pack is presented.</summary>
public enum GachaPhase
{
    PreReveal,
    Reveal,
    Removal,
}

/// <summary>Waits for the timelines of a reveal, each of which counts as over from its last blocking marker on.</summary>
public static class GachaUtils
{
    public static bool PlayableDirectorIsFinished(TimelinePlayer? player) => player.IsFinished(countBlocking: true);

    public static Task WaitForAllTimelinesFinished(
        IReadOnlyList<TimelinePlayer?> players,
        CancellationToken token = default
    ) => Wait.Until(() => players.All(PlayableDirectorIsFinished), token);

    /// <summary>Stops a timeline and shows its first frame.</summary>
    internal static void ShowStart(this TimelinePlayer player)
    {
        player.Stop();
        player.Time = 0;
        player.Evaluate();
    }
}
