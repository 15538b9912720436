namespace Games.Quillmoor.Engine.UI;

/// <summary>A handle of some length that slides along a track. With its value at 0, the length alone makes a progress bar.</summary>
public class Scrollbar : TrackControl
{
    float grip;

    /// <summary>The handle's share of the track.</summary>
    public float Size
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            ShowValue();
        }
    } = 0.2f;

    /// <summary>The least that the handle takes of the track, however small its share.</summary>
    public float MinSize { get; init; }

    float Length => Math.Max(Size, MinSize);
    float HandleStart => Value * (1 - Length);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        var alongHandle = FractionAt(pointer) - HandleStart;
        grip = alongHandle >= 0 && alongHandle <= Length ? alongHandle.Value : Length / 2;
        OnDrag(pointer);
    }

    protected override void DragTo(float fraction)
    {
        if (Length < 1)
            Value = (fraction - grip) / (1 - Length);
    }

    protected override float Constrain(float value) => Maths.Clamp01(value);

    protected override void ShowValue() => Span(handle, HandleStart, HandleStart + Length);
}
