using System.Collections;

namespace Games.Quillmoor.Engine.Timelines;

/// <summary>
/// Tracks and markers for a <see cref="TimelinePlayer"/>, written as a list of channels, markers, tracks and
/// <see cref="Cue"/>s. It holds no playback state, so many players can share it.
/// </summary>
public sealed class Timeline(string name = "") : IEnumerable
{
    readonly List<Track> tracks = [];
    readonly List<Marker> markers = [];

    public string Name => name;
    public IReadOnlyList<Track> Tracks => tracks;

    /// <summary>The markers that are on no track, in order of time.</summary>
    public IReadOnlyList<Marker> Markers => markers;

    /// <summary>The end of the last clip or marker, in seconds.</summary>
    public double Duration
    {
        get
        {
            var end = markers.Count > 0 ? markers[^1].Time : 0;
            foreach (var track in tracks)
                end = Math.Max(end, track.End);
            return end;
        }
    }

    public void Add(Track track) => tracks.Add(track);

    public void Add(Marker marker) => markers.InsertInOrder(marker);

    public void Add(IEnumerable<Marker> group)
    {
        foreach (var marker in group)
            Add(marker);
    }

    public void Add(Channel channel) => Add(new ChannelTrack(channel));

    public void Add(IEnumerable<Channel> channels) => Add(new ChannelTrack([.. channels]));

    IEnumerator IEnumerable.GetEnumerator() => tracks.Concat<object>(markers).GetEnumerator();
}
