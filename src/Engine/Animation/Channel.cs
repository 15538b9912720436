namespace Games.Quillmoor.Engine.Animation;

/// <summary>One property's course over time. Tween players, clips and timelines are all made of channels.</summary>
public abstract class Channel
{
    public abstract float Duration { get; }

    /// <summary>Makes the function that shows the channel at a time, for the object that plays it.</summary>
    public abstract Action<float> Bind(SceneObject player);
}

/// <summary>
/// A channel written as a chain: <c>Animate.Scale.From(0).To(1.1f, 0.2f).To(1, 0.1f).Of(badge)</c>.
/// It holds its first and last values outside its keys; without <see cref="From"/> it starts from
/// the value that it first finds.
/// </summary>
public sealed class Channel<T>(AnimatedProperty<T> property) : Channel
    where T : struct
{
    readonly List<Segment> segments = [];
    Func<SceneObject, SceneObject?> findTarget = player => player;
    T? first;
    float cursor;
    bool isRelative;
    public override float Duration => cursor;

    /// <summary>Animates this node, not the object that plays the channel.</summary>
    public Channel<T> Of(ISceneNode target)
    {
        findTarget = _ => target.SceneObject;
        return this;
    }

    /// <summary>Animates the first descendant with this name, so that many objects can share the channel.</summary>
    public Channel<T> Of(string descendant)
    {
        findTarget = player => player.FindDescendant(descendant);
        return this;
    }

    public Channel<T> From(T value)
    {
        first = value;
        return this;
    }

    /// <summary>Moves on to a value, eased out quadratically unless told otherwise.</summary>
    public Channel<T> To(T value, float seconds, Ease? ease = null)
    {
        segments.Add(new(cursor, cursor += seconds, value, ease ?? Ease.OutQuad));
        return this;
    }

    /// <summary>Keeps the value for a while.</summary>
    public Channel<T> Hold(float seconds) => HoldUntil(cursor + seconds);

    public Channel<T> HoldUntil(float time)
    {
        cursor = Math.Max(cursor, time);
        return this;
    }

    /// <summary>Jumps to a value at a time.</summary>
    public Channel<T> SetAt(float time, T value) => HoldUntil(time).To(value, 0);

    /// <summary>Reads every value as an offset from the one that the channel first finds.</summary>
    public Channel<T> Relative()
    {
        isRelative = true;
        return this;
    }

    public override Action<float> Bind(SceneObject player)
    {
        SceneObject? target = null;
        T? found = null;
        return time =>
        {
            target ??= findTarget(player);
            if (target is null || !target.Exists())
                return;
            found ??= first is null || isRelative ? property.Get(target) : default;
            property.Set(target, Evaluate(time, found.Value));
        };
    }

    T Evaluate(float time, T found)
    {
        var maths = Interpolator<T>.Shared;
        var value = first is { } given ? Placed(given) : found;
        foreach (var (start, end, next, ease) in segments)
        {
            if (time < end)
                return time <= start
                    ? value
                    : maths.Lerp(value, Placed(next), ease.Evaluate((time - start) / (end - start)));
            value = Placed(next);
        }
        return value;

        T Placed(T key) => isRelative ? maths.Add(found, key) : key;
    }

    readonly record struct Segment(float Start, float End, T Value, Ease Ease);
}
