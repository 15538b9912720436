using System.Runtime.CompilerServices;

namespace Games.Quillmoor.Engine.Timelines;

/// <summary>One value that a tween clip moves from a start to an end.</summary>
public class TweenParameter<T>
    where T : struct
{
    readonly ConditionalWeakTable<object, StrongBox<T>> initialValues = [];

    public virtual bool Active { get; set; }
    public T Start { get; set; }
    public T End { get; set; }
    public Ease Ease { get; set; } = Ease.Linear;

    /// <summary>Whether the start and end are offsets from the bound object's initial value.</summary>
    public bool Relative { get; set; }

    /// <summary>Activates the parameter with its values.</summary>
    public void Set(T start, T end, Ease? ease = null, bool relative = false) =>
        (Active, Start, End, Ease, Relative) = (true, start, end, ease ?? Ease.Linear, relative);

    public void SetInitialValue(object binding, T value) => initialValues.AddOrUpdate(binding, new(value));

    public T GetInitialValue(object binding) => initialValues.TryGetValue(binding, out var box) ? box.Value : default;

    public virtual T Evaluate(object binding, float progress)
    {
        var (start, end) = GetRange(binding);
        return Interpolator<T>.Shared.Lerp(start, end, Ease.Evaluate(progress));
    }

    public virtual T GetRelativeValue(object binding, T value) =>
        Interpolator<T>.Shared.Add(GetInitialValue(binding), value);

    public virtual T GetStartValue() => Start;

    public virtual T GetEndValue() => End;

    /// <summary>The start and end, offset when the parameter is relative.</summary>
    protected (T Start, T End) GetRange(object binding) =>
        Relative
            ? (GetRelativeValue(binding, GetStartValue()), GetRelativeValue(binding, GetEndValue()))
            : (GetStartValue(), GetEndValue());
}

/// <summary>Gathers one frame's weighted sum of a parameter over overlapping clips.</summary>
public class ValueMixer<T>
    where T : struct
{
    T sum;
    int count;

    public void Blend(TweenParameter<T> parameter, object binding, float progress, float weight)
    {
        if (!parameter.Active)
            return;
        sum = Accumulate(sum, parameter.Evaluate(binding, progress), weight);
        count++;
    }

    /// <summary>Takes the frame's value; false when no active parameter was blended.</summary>
    public bool TryTake(out T value)
    {
        var any = count > 0;
        (value, sum, count) = (sum, default, 0);
        return any;
    }

    protected virtual T Accumulate(T accumulated, T value, float weight) =>
        Interpolator<T>.Shared.Add(accumulated, Interpolator<T>.Shared.Lerp(default, value, weight));
}
