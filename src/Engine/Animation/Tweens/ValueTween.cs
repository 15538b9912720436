namespace Games.Quillmoor.Engine.Animation;

/// <summary>A tween of one value, eased out quadratically unless told otherwise.</summary>
public sealed class ValueTween<T>(Func<T> get, Action<T> set, T end, float seconds) : Tween
    where T : struct
{
    T? start;
    Ease ease = Ease.OutQuad;

    public override float Duration => seconds;

    protected override bool HasFixedStart => start is not null;

    public ValueTween<T> WithEase(Ease value)
    {
        ease = value;
        return this;
    }

    /// <summary>Starts from a given value, which is shown at once.</summary>
    public ValueTween<T> From(T value)
    {
        start = value;
        set(value);
        return this;
    }

    /// <summary>Reads the duration as a speed in units a second, over the distance still to go.</summary>
    public ValueTween<T> SpeedBased()
    {
        seconds = seconds > 0 ? Interpolator<T>.Shared.Distance(start ?? get(), end) / seconds : 0;
        return this;
    }

    protected override void Apply(float time, bool notify)
    {
        start ??= get();
        var progress = ease.Evaluate(seconds > 0 ? time / seconds : 1);
        set(progress == 1 ? end : Interpolator<T>.Shared.Lerp(start.Value, end, progress));
    }
}
