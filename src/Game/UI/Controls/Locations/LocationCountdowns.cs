using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The countdowns of a location's time window. Their texts are told whether it has begun.</summary>
public static class LocationCountdowns
{
    public static TimeRemainingModel? UntilStart(this BaseLocationMarkerData marker) =>
        marker.StartTime is { } start ? Countdown(null, start, started: false) : null;

    public static TimeRemainingModel? UntilEnd(this BaseLocationMarkerData marker) =>
        marker.EndTime is { } end ? Countdown(marker.StartTime, end, started: true) : null;

    static TimeRemainingModel Countdown(DateTime? from, DateTime to, bool started) =>
        new(from, to, formatTime: true, new() { ["started"] = started });
}
