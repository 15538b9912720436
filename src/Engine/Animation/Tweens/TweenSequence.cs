namespace Games.Quillmoor.Engine.Animation;

/// <summary>Tweens, pauses and callbacks laid out in time and played as one.</summary>
public sealed class TweenSequence : Tween
{
    readonly List<(float Start, Tween Tween)> parts = [];
    readonly List<(float Time, Action Action)> callbacks = [];
    float duration;
    float lastAppended;
    float shownTime;
    float notifiedUpTo = -1;

    public override float Duration => duration;

    /// <summary>Plays a tween after everything added so far.</summary>
    public TweenSequence Append(Tween tween) => Insert(lastAppended = duration, tween);

    /// <summary>Plays a tween together with the one appended last.</summary>
    public TweenSequence Join(Tween tween) => Insert(lastAppended, tween);

    public TweenSequence Insert(float time, Tween tween)
    {
        tween.Nest();
        parts.Insert(parts.FindLastIndex(part => part.Start <= time) + 1, (time, tween));
        duration = Math.Max(duration, time + tween.FullDuration);
        return this;
    }

    public TweenSequence AppendPause(float seconds)
    {
        lastAppended = duration;
        duration += seconds;
        return this;
    }

    public TweenSequence AppendCallback(Action action) => InsertCallback(duration, action);

    public TweenSequence InsertCallback(float time, Action action)
    {
        callbacks.Insert(callbacks.FindLastIndex(callback => callback.Time <= time) + 1, (time, action));
        duration = Math.Max(duration, time);
        return this;
    }

    protected override void Apply(float time, bool notify)
    {
        for (var i = 0; notify && i < callbacks.Count; i++)
        {
            var (at, action) = callbacks[i];
            if (at <= notifiedUpTo || at > time)
                continue;
            Show(at, notify);
            action();
            if (!IsAlive)
                return;
        }

        Show(time, notify);
        notifiedUpTo = time > 0 || notify ? time : -1;
    }

    void Show(float time, bool notify)
    {
        // Going back, later parts are undone first, so that the earliest has the last word.
        var backwards = time < shownTime;
        shownTime = time;
        for (var i = 0; i < parts.Count; i++)
        {
            var (start, tween) = parts[backwards ? parts.Count - 1 - i : i];
            tween.SeekNested(time >= duration ? tween.FullDuration : time - start, notify);
        }
    }
}
