namespace Games.Quillmoor.Engine.Animation;

/// <summary>How a tween repeats.</summary>
public enum LoopMode
{
    Restart,
    PingPong,
}

/// <summary>
/// An animation with a playhead. It plays from the frame it is made, unless it is paused or put in a
/// <see cref="TweenSequence"/>, and dies when it completes or its <see cref="Target"/> is destroyed.
/// </summary>
public abstract partial class Tween
{
    /// <summary>The loop count of a tween that never completes.</summary>
    public const int Forever = -1;

    Action? completed;
    bool hasBegun;

    protected Tween() => Play();

    /// <summary>Seconds that one loop takes.</summary>
    public abstract float Duration { get; }

    public float Delay { get; set; }
    public int Loops { get; set; } = 1;
    public LoopMode LoopMode { get; set; }
    public float TimeScale { get; set; } = 1;
    public bool UsesRealTime { get; set; }
    public bool AutoKill { get; set; } = true;

    /// <summary>What the tween animates, for <see cref="KillAll"/>.</summary>
    public object? Target { get; set; }

    public string? Id { get; set; }

    /// <summary>Seconds since the start, the delay and earlier loops included.</summary>
    public float Position { get; private set; }

    public float FullDuration => Loops == Forever ? float.PositiveInfinity : Delay + Duration * Loops;
    public bool IsAlive { get; private set; } = true;
    public bool IsPlaying { get; private set; }
    public bool IsBackwards { get; private set; }
    public bool IsComplete => hasBegun && Position >= FullDuration;

    internal bool IsScheduled { get; set; }
    internal bool IsNested { get; private set; }

    /// <summary>Whether the first pose is known in advance, and so can be shown during the delay.</summary>
    protected virtual bool HasFixedStart => false;

    // An endless tween has no end to jump to, so its first loop stands in.
    float End => Loops == Forever ? Delay + Duration : FullDuration;

    /// <summary>Goes on from the playhead in the current direction.</summary>
    public void Play()
    {
        if (!IsAlive || IsNested)
            return;
        IsPlaying = true;
        TweenSystem.Current.Schedule(this);
    }

    public void Pause() => IsPlaying = false;

    public void PlayForwards()
    {
        IsBackwards = false;
        Play();
    }

    public void PlayBackwards()
    {
        IsBackwards = true;
        Play();
    }

    public void Restart(bool includeDelay = true)
    {
        GoTo(includeDelay ? 0 : Delay);
        PlayForwards();
    }

    /// <summary>Shows the first pose and pauses.</summary>
    public void Rewind() => GoTo(0);

    /// <summary>Moves the playhead without running callbacks.</summary>
    public void GoTo(float position, bool play = false)
    {
        if (!IsAlive)
            return;
        Seek(position, notify: false);
        Pause();
        if (play)
            PlayForwards();
    }

    /// <summary>Shows the last pose and pauses, without running callbacks.</summary>
    public void GoToEnd() => GoTo(End);

    /// <summary>Jumps to the end and runs the callbacks on the way.</summary>
    public void Complete()
    {
        if (!IsAlive || IsComplete)
            return;
        Seek(End, notify: true);
        Finish();
    }

    public void Kill(bool complete = false)
    {
        if (complete && !HasLostTarget)
            Complete();
        IsAlive = IsPlaying = false;
    }

    /// <summary>Completes when the tween stops playing, for whatever reason.</summary>
    public Task WaitForEnd(CancellationToken token = default) =>
        IsPlaying ? Wait.While(() => IsPlaying, token) : Task.CompletedTask;

    /// <summary>Shows the pose at a time within one loop.</summary>
    protected abstract void Apply(float time, bool notify);

    internal bool HasLostTarget => Target is ISceneNode node && !node.Exists();

    internal void AddCompleted(Action action) => completed += action;

    internal void Nest()
    {
        IsNested = true;
        IsPlaying = false;
    }

    internal void Advance(float seconds)
    {
        var step = seconds * TimeScale;
        Seek(IsBackwards ? Position - step : Position + step, notify: !IsBackwards);
        if (IsBackwards && Position <= Delay)
            Pause();
        else if (!IsBackwards && IsComplete)
            Finish();
    }

    internal void SeekNested(float position, bool notify)
    {
        var wasComplete = IsComplete;
        if (!IsAlive || HasLostTarget || (wasComplete && position >= FullDuration))
            return;
        if (position < 0 && (!hasBegun || Position <= 0))
            return;

        Seek(position, notify);
        if (notify && IsComplete && !wasComplete)
            completed?.Invoke();
    }

    void Finish()
    {
        IsPlaying = false;
        if (!IsAlive)
            return;
        IsAlive = !AutoKill;
        completed?.Invoke();
    }

    void Seek(float position, bool notify)
    {
        var previousLoop = LoopAt(Position);
        Position = Math.Clamp(position, 0, FullDuration);
        if (Position < Delay && !hasBegun && !HasFixedStart)
            return;

        hasBegun = true;
        var loop = LoopAt(Position);
        if (loop > previousLoop && LoopMode == LoopMode.Restart)
        {
            Apply(Duration, notify);
            Apply(0, notify: false);
        }

        var time = Position >= FullDuration ? Duration : Math.Clamp(Position - Delay - loop * Duration, 0, Duration);
        Apply(LoopMode == LoopMode.PingPong && loop % 2 == 1 ? Duration - time : time, notify);
    }

    int LoopAt(float position)
    {
        if (Duration <= 0 || position <= Delay)
            return 0;
        var loop = (int)((position - Delay) / Duration);
        return Loops == Forever ? loop : Math.Min(loop, Loops - 1);
    }
}
