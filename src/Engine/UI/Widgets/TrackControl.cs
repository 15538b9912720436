namespace Games.Quillmoor.Engine.UI;

/// <summary>The direction in which a slider's or scrollbar's value grows.</summary>
public enum TrackDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>A control whose number is dragged along a track. Its parts are moved by their anchors within their parents.</summary>
public abstract class TrackControl() : ValueControl<float>(0), IDragHandler, IPotentialDragHandler
{
    public RectTransform? handle;

    public TrackDirection Direction { get; set; }

    public float Value
    {
        get => Current;
        set => Set(value);
    }

    int AxisIndex => Direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? 0 : 1;

    bool IsReversed => Direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    public void OnPotentialDrag(PointerEvent pointer) => pointer.UseDragThreshold = false;

    public void OnDrag(PointerEvent pointer)
    {
        if (CanUse(pointer) && FractionAt(pointer) is { } fraction)
            DragTo(fraction);
    }

    protected abstract void DragTo(float fraction);

    /// <summary>How far along the track the pointer is; beyond 0 to 1 when it is past an end.</summary>
    protected float? FractionAt(PointerEvent pointer)
    {
        var track = handle?.Parent as RectTransform ?? RectTransform;
        if (
            track.Rect.Size[AxisIndex] <= 0
            || !track.ScreenToLocal(pointer.Position, pointer.PressCamera, out var point)
        )
            return null;

        var fraction = (point - track.Rect.Min)[AxisIndex] / track.Rect.Size[AxisIndex];
        return IsReversed ? 1 - fraction : fraction;
    }

    protected void Span(RectTransform? part, float from, float to)
    {
        if (part is null)
            return;

        part.AnchorMin = part.AnchorMin.WithElement(AxisIndex, IsReversed ? 1 - to : from);
        part.AnchorMax = part.AnchorMax.WithElement(AxisIndex, IsReversed ? 1 - from : to);
    }
}
