namespace Games.Quillmoor.Engine.UI;

/// <summary>A control for a number in a range.</summary>
public class Slider : TrackControl
{
    public RectTransform? fill;

    float requested;

    public float MinValue
    {
        get;
        set => SetRange(ref field, value);
    }
    public float MaxValue
    {
        get;
        set => SetRange(ref field, value);
    } = 1;
    public bool WholeNumbers
    {
        get;
        set => SetRange(ref field, value);
    }

    public float NormalisedValue
    {
        get => Maths.InverseLerp(MinValue, MaxValue, Value);
        set => Value = Maths.Lerp(MinValue, MaxValue, value);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    protected override void DragTo(float fraction) => NormalisedValue = fraction;

    protected override void Set(float value, bool notify = true)
    {
        requested = value;
        base.Set(value, notify);
    }

    protected override float Constrain(float value) =>
        MathF.Max(MinValue, MathF.Min(MaxValue, WholeNumbers ? MathF.Round(value) : value));

    protected override void ShowValue()
    {
        Span(fill, 0, NormalisedValue);
        Span(handle, NormalisedValue, NormalisedValue);
    }

    // A value may be set before the range that it belongs to, so the value asked for is tried again.
    void SetRange<T>(ref T setting, T value)
    {
        setting = value;
        SetWithoutNotify(requested);
        ShowValue();
    }
}
