namespace Games.Quillmoor.UIFramework;

/// <summary>An animation between named states.</summary>
public abstract class BaseDictionaryTween : Component
{
    public abstract Task Play(string start, string end);

    /// <summary>Animates from the current value, unless the state is already the current one.</summary>
    public abstract Task SetState(string key);

    public abstract void Snap(string key);
}

/// <summary>A tween of one value between named states. A superseded run ends as cancelled.</summary>
public abstract class TypedDictionaryTween<T> : BaseDictionaryTween
    where T : struct
{
    public KeyFrame[] values = [];

    readonly LatestRun run = new();
    string? state;

    public IReadOnlyList<KeyFrame> Values => values;

    public override async Task Play(string start, string end)
    {
        if (Find(start) is { } from && Find(end) is { } to)
            await Animate(from.Value, to);
        else
            GameLogger.ErrorFormat("Missing keyframe for {0} or {1}", start, end);
    }

    public override async Task SetState(string key)
    {
        if (state != key && FindOrReport(key) is { } frame)
            await Animate(GetValue(), frame);
    }

    public override void Snap(string key)
    {
        if (FindOrReport(key) is not { } frame)
            return;
        run.Cancel();
        state = key;
        SetValue(frame.Value);
    }

    /// <summary>Stores the value that the object shows now under a key.</summary>
    public void RecordValue(string key)
    {
        if (Find(key) is { } frame)
            frame.Value = GetValue();
        else
            values = [.. values, new(key, GetValue())];
    }

    protected abstract void SetValue(T value);

    protected abstract T GetValue();

    protected abstract T Lerp(T a, T b, float t);

    protected override void OnDestroyed() => run.Cancel();

    KeyFrame? Find(string key) => Array.Find(values, frame => frame.Key == key);

    KeyFrame? FindOrReport(string key)
    {
        var frame = Find(key);
        if (frame is null)
            GameLogger.ErrorFormat("Missing keyframe for {0}", key);
        return frame;
    }

    Task Animate(T from, KeyFrame frame)
    {
        state = frame.Key;
        var to = frame.Value;
        return EasingUtils.Ease(frame.Curve, t => SetValue(Lerp(from, to, t)), run.Begin());
    }

    /// <summary>A named state, with the curve of an animation into it.</summary>
    public sealed class KeyFrame(string key, T value, EasingUtils.CurveParams? curve = null)
    {
        public string Key => key;
        public T Value { get; set; } = value;
        public EasingUtils.CurveParams Curve { get; set; } = curve ?? new();
    }
}
