using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Finds the points until which timelines hold back the match.</summary>
public static class PlayableAssetUtils
{
    /// <summary>Gives the time of the first finish-blocking marker, or 0 when there is none.</summary>
    public static bool IsBlocking(Timeline? timeline, out double time)
    {
        var marker = timeline?.Markers.OfType<FinishBlockingMarker>().FirstOrDefault();
        time = marker?.Time ?? 0;
        return marker is not null;
    }

    /// <summary>True up to and including the time of the last finish-blocking marker.</summary>
    public static bool IsCurrentlyBlocking(TimelinePlayer? player) =>
        player?.Timeline?.Markers.Any(marker => marker is FinishBlockingMarker && marker.Time >= player.Time) ?? false;
}
