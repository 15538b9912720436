/*
 * Judges whether a timeline is over and lets callers await that by testing it repeatedly. A player
 * that is gone or whose graph is invalid counts as finished, so a wait on it ends instead of
 * hanging.
 */
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Waits for timelines.</summary>
public static class SequencePlayerUtils
{
    /// <summary>With <paramref name="countBlocking"/>, a timeline also counts as finished from its last <see cref="FinishBlockingMarker"/> on.</summary>
    public static bool IsFinished(this TimelinePlayer? player, bool countBlocking = false) =>
        !player.Exists()
        || player.Time >= player.Duration
        || !player.IsGraphValid
        || player.IsGraphDone
        || (countBlocking && player.Time >= BlockingEnd(player.Timeline));

    public static Task WaitUntilFinished(
        this TimelinePlayer? player,
        bool countBlocking = false,
        CancellationToken token = default
    ) => Wait.Until(() => player.IsFinished(countBlocking), token);

    /// <summary>
    /// Takes the last such marker in list order. Without one the end is infinity, which no time
    /// reaches, so only the other conditions can finish the timeline.
    /// </summary>
    static double BlockingEnd(Timeline? timeline)
    {
        var markers = timeline?.Markers ?? [];
        var last = markers.LastIndexOf(static (marker, _) => marker is FinishBlockingMarker);
        return last < 0 ? double.PositiveInfinity : markers[last].Time;
    }
}
