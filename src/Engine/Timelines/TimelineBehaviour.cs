namespace Games.Quillmoor.Engine.Timelines;

/// <summary>The state and hooks of a track or clip in one graph.</summary>
public abstract class TimelineBehaviour
{
    public TimelinePlayer Player { get; internal set; } = null!;
    public Track Track { get; internal set; } = null!;

    /// <summary>The track's live binding as a T; a bound scene node stands for any component on it.</summary>
    public T? Binding<T>()
        where T : class => References.As<T>(Player.GetBinding(Track));

    public virtual void OnGraphStart() { }

    /// <summary>Runs for the mixer and then for each active clip, before any of them processes the frame.</summary>
    public virtual void PrepareFrame() { }

    /// <summary>Runs for each active clip and then for the mixer.</summary>
    public virtual void ProcessFrame() { }

    /// <summary>Runs when the player stops or rebuilds, after the active clips have been paused.</summary>
    public virtual void OnGraphDestroyed() { }
}

/// <summary>A clip in play. One that playback leaves, or passes within a frame, gets a last frame at its end.</summary>
public class ClipBehaviour : TimelineBehaviour
{
    public TimelineClip Clip { get; internal set; } = null!;

    /// <summary>Seconds since the clip's start, kept within the clip.</summary>
    public double Time { get; internal set; }

    /// <summary>The blend weight; 0 outside the clip.</summary>
    public float Weight { get; internal set; }

    public bool IsActive { get; internal set; }

    /// <summary>Whether the playhead is at or beyond the clip's end.</summary>
    public bool IsPassed { get; internal set; }

    public float Progress => Clip.Duration > 0 ? (float)(Time / Clip.Duration) : 1;

    internal bool IsRunning { get; set; }

    /// <summary>Runs when the playhead enters the clip, and when the player resumes within it.</summary>
    public virtual void OnClipPlay() { }

    /// <summary>Runs when the playhead leaves the clip, and when the player pauses or stops within it.</summary>
    public virtual void OnClipPause() { }
}

/// <summary>A track in play, which sees all its clips on every frame.</summary>
public class TrackMixer : TimelineBehaviour
{
    internal ClipBehaviour[] Behaviours { get; set; } = [];

    public ReadOnlySpan<ClipBehaviour> Inputs => Behaviours;

    /// <summary>The first clip with any weight.</summary>
    public ClipBehaviour? ActiveInput => Array.Find(Behaviours, static input => input.Weight > 0);
}
