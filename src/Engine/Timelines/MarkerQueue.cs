namespace Games.Quillmoor.Engine.Timelines;

/// <summary>Which of a timeline's notifications have yet to fire in one play.</summary>
sealed class MarkerQueue(Timeline timeline)
{
    readonly Entry[] entries =
    [
        .. EntriesOf(timeline.Markers, null)
            .Concat(timeline.Tracks.SelectMany(track => EntriesOf(track.Markers, track)))
            .OrderBy(entry => entry.Marker.Time),
    ];

    /// <summary>Takes the earliest notification that is due by a time.</summary>
    public Entry? TakeDue(double time)
    {
        foreach (var entry in entries)
        {
            if (entry.IsArmed && entry.Marker.Time <= time)
            {
                (entry.IsArmed, entry.HasFired) = (false, true);
                return entry;
            }
        }
        return null;
    }

    /// <summary>A jump back arms the markers ahead again; a jump forwards drops those that are not retroactive.</summary>
    public void Jump(double from, double to)
    {
        foreach (var entry in entries)
        {
            var options = entry.Marker.Options;
            if (entry.Marker.Time < to)
                entry.IsArmed &= options.HasFlag(NotificationOptions.Retroactive);
            else if (to < from)
                entry.IsArmed = !(entry.HasFired && options.HasFlag(NotificationOptions.Once));
        }
    }

    public void Reset()
    {
        foreach (var entry in entries)
            (entry.IsArmed, entry.HasFired) = (true, false);
    }

    static IEnumerable<Entry> EntriesOf(IEnumerable<Marker> markers, Track? track) =>
        markers.OfType<NotificationMarker>().Select(marker => new Entry(marker, track));

    public sealed class Entry(NotificationMarker marker, Track? track)
    {
        public NotificationMarker Marker => marker;
        public Track? Track => track;
        public bool IsArmed { get; set; } = true;
        public bool HasFired { get; set; }
    }
}
