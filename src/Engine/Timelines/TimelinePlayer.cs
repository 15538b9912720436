namespace Games.Quillmoor.Engine.Timelines;

/// <summary>What a <see cref="TimelinePlayer"/> does at the end of its timeline.</summary>
public enum WrapMode
{
    /// <summary>Stops, which destroys the graph and rewinds. Animated objects keep their last pose.</summary>
    None,

    /// <summary>Stays at the end, still playing.</summary>
    Hold,
    Loop,
}

/// <summary>Whether a <see cref="TimelinePlayer"/> is advancing.</summary>
public enum PlayState
{
    Stopped,
    Playing,
    Paused,
}

/// <summary>Plays a <see cref="Timelines.Timeline"/>, and is the table in which that timeline looks up objects.</summary>
public sealed partial class TimelinePlayer(Timeline? timeline = null) : Component
{
    TimelineGraph? graph;
    double time;

    public bool PlayOnEnable { get; set; }
    public WrapMode WrapMode { get; set; }
    public bool UsesRealTime { get; set; }
    public PlayState State { get; private set; }
    public bool IsPlaying => State == PlayState.Playing;
    public bool IsPaused => State == PlayState.Paused;
    public double Duration => timeline?.Duration ?? 0;
    public bool IsGraphValid => graph is not null;
    public bool IsGraphDone => graph is not null && WrapMode == WrapMode.None && time >= Duration;

    /// <summary>The speed of this play. It returns to 1 when the graph is destroyed.</summary>
    public double Speed { get; set; } = 1;

    /// <summary>Where a play begins when no time has been set.</summary>
    public double InitialTime
    {
        get;
        set
        {
            field = value;
            if (State == PlayState.Stopped || time == 0)
                Time = value;
        }
    }

    /// <summary>Changing the timeline stops the player.</summary>
    public Timeline? Timeline
    {
        get => timeline;
        set
        {
            if (timeline == value)
                return;
            Stop();
            timeline = value;
        }
    }

    /// <summary>The playhead in seconds. A jump shows on the next frame, or at <see cref="Evaluate"/>.</summary>
    public double Time
    {
        get => time;
        set
        {
            // Rewinding from outside begins a new play; a receiver that jumps back only loops.
            if (value <= 0 && time > 0 && !isNotifying)
                graph?.Markers.Reset();
            else
                graph?.Markers.Jump(time, value);
            hasJumped |= value != time;
            time = Math.Max(value, 0);
        }
    }

    public void Play(Timeline? newTimeline)
    {
        Stop();
        Timeline = newTimeline;
        Play();
    }

    /// <summary>Plays from the playhead and shows that frame at once. Time passes only while the player is active.</summary>
    public void Play()
    {
        if (EnsureGraph() is null)
            return;
        var wasStopped = State == PlayState.Stopped;
        State = PlayState.Playing;
        if (wasStopped && IsActiveAndEnabled)
            Evaluate();
    }

    public void Pause()
    {
        if (State != PlayState.Playing)
            return;
        State = PlayState.Paused;
        graph?.PauseClips();
    }

    /// <summary>Goes on after a pause, or starts a graph that is waiting to play.</summary>
    public void Resume()
    {
        if (IsGraphValid)
            Play();
    }

    public void Stop()
    {
        (State, driver) = (PlayState.Stopped, null);
        DestroyGraph();
        time = InitialTime;
    }

    /// <summary>Shows the frame at the playhead. No marker fires.</summary>
    public void Evaluate() => EnsureGraph()?.Evaluate(Math.Min(time, Duration), playedFrom: null);

    /// <summary>Replaces the graph, keeping the playhead and the state.</summary>
    public void RebuildGraph()
    {
        DestroyGraph();
        EnsureGraph();
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Play();
    }

    protected override void OnUpdate()
    {
        if (IsPlaying && driver is null)
            Advance((UsesRealTime ? Engine.Time.UnscaledDelta : Engine.Time.Delta) * Speed);
    }

    protected override void OnDisabled() => Stop();

    protected override void OnDestroyed() => Stop();

    TimelineGraph? EnsureGraph()
    {
        if (graph is null && timeline is not null && this.Exists())
        {
            graph = new(this, timeline);
            graph.Markers.Jump(0, time);
        }
        return graph;
    }

    void DestroyGraph()
    {
        if (graph is not { } old)
            return;
        (graph, Speed) = (null, 1);
        old.Destroy();
    }
}
