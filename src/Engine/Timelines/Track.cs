using System.Collections;

namespace Games.Quillmoor.Engine.Timelines;

/// <summary>A row of clips that act on one binding. It is written as a list of clips and markers.</summary>
public class Track : IEnumerable<TimelineClip>
{
    readonly List<TimelineClip> clips = [];
    readonly List<Marker> markers = [];

    /// <summary>What the track acts on unless the player binds it to something else.</summary>
    public object? Binding { get; init; }

    /// <summary>The name under which the player's table holds the binding; it wins over <see cref="Binding"/>.</summary>
    public string? BindingName { get; init; }

    public IReadOnlyList<TimelineClip> Clips => clips;

    /// <summary>Markers that notify the bound object, in order of time.</summary>
    public IReadOnlyList<Marker> Markers => markers;

    /// <summary>The end of the last finite clip or marker.</summary>
    public virtual double End
    {
        get
        {
            var end = markers.Count > 0 ? markers[^1].Time : 0;
            foreach (var clip in clips)
                end = Math.Max(end, double.IsFinite(clip.End) ? clip.End : clip.Start);
            return end;
        }
    }

    public void Add(TimelineClip clip) => clips.Add(clip);

    public void Add(Marker marker) => markers.InsertInOrder(marker);

    /// <summary>Runs first when a graph is built, so it may rebind the track or write into its clips.</summary>
    public virtual TrackMixer CreateMixer(TimelinePlayer player) => new();

    public virtual ClipBehaviour CreateBehaviour(TimelinePlayer player, TimelineClip clip) =>
        clip.CreateBehaviour(player);

    /// <summary>The clip's weight at a time within it; overlapping clips cross-fade.</summary>
    internal float WeightOf(TimelineClip clip, double time)
    {
        var (fadeIn, fadeOut) = (clip.EaseIn, clip.EaseOut);
        foreach (var other in clips)
        {
            if (other.Start < clip.Start && other.End < clip.End)
                fadeIn = Math.Max(fadeIn, other.End - clip.Start);
            else if (other.Start > clip.Start && other.End > clip.End)
                fadeOut = Math.Max(fadeOut, clip.End - other.Start);
        }
        return Ramp(time - clip.Start, fadeIn) * Ramp(clip.End - time, fadeOut);

        static float Ramp(double distance, double length) =>
            length > 0 ? (float)Math.Clamp(distance / length, 0, 1) : 1;
    }

    public IEnumerator<TimelineClip> GetEnumerator() => clips.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A stretch of a track. A plain one only marks the stretch for the track's mixer.</summary>
public class TimelineClip
{
    double? duration;

    public double Start { get; set; }

    public double Duration
    {
        get => duration ?? DefaultDuration;
        set => duration = value;
    }

    public double End => Start + Duration;

    /// <summary>Seconds over which the weight rises from 0.</summary>
    public double EaseIn { get; set; }

    /// <summary>Seconds over which the weight falls to 0.</summary>
    public double EaseOut { get; set; }

    protected virtual double DefaultDuration => 1;

    /// <summary>Makes the clip's state for one graph; the base behaviour does nothing.</summary>
    public virtual ClipBehaviour CreateBehaviour(TimelinePlayer player) => new();
}

/// <summary>What a track leaves its object as when the graph is destroyed.</summary>
public enum PostPlaybackState
{
    Active = 0,
    Inactive = 1,
    Revert = 2,
    LeaveAsIs = 3,
}

/// <summary>Turns a <see cref="PostPlaybackState"/> into an active flag.</summary>
public static class PostPlaybackStates
{
    /// <summary>The flag to set, or null to leave the object alone.</summary>
    public static bool? ActiveFlag(this PostPlaybackState state, bool initial) =>
        state switch
        {
            PostPlaybackState.Active => true,
            PostPlaybackState.Inactive => false,
            PostPlaybackState.Revert => initial,
            _ => null,
        };
}
