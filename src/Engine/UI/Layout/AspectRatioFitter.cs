/*
 * Derives one side of a rect from the other, or both from the parent's size. In the two
 * side-driven modes the derived side is offered to the layout as a wish and then set from that
 * same figure. In the two parent modes no wish is made, and each axis pass sets the whole rect.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>How a rect is held to its proportions.</summary>
public enum AspectMode
{
    WidthControlsHeight,
    HeightControlsWidth,
    FitInParent,
    EnvelopeParent,
}

/// <summary>Keeps its rect's width and height in proportion.</summary>
public class AspectRatioFitter : LayoutComponent, ILayoutSelfController, ILayoutElement
{
    public AspectMode Mode
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = AspectMode.FitInParent;

    /// <summary>Width over height.</summary>
    public float AspectRatio
    {
        get;
        // Zero becomes 0.001, so the divisions by the ratio stay finite.
        set => SetAndMarkDirty(ref field, Math.Clamp(value, 0.001f, 1000));
    } = 1;

    public int LayoutPriority => 1;

    Vector2 ParentSize => Transform.Parent is RectTransform parent ? parent.Rect.Size : Vector2.Zero;

    public LayoutSize GetLayoutSize(Axis axis) =>
        (Mode, axis) switch
        {
            (AspectMode.WidthControlsHeight, Axis.Vertical) => Exactly(RectTransform.Rect.Width / AspectRatio),
            (AspectMode.HeightControlsWidth, Axis.Horizontal) => Exactly(RectTransform.Rect.Height * AspectRatio),
            _ => LayoutSize.Unset,
        };

    public void ApplyLayout(Axis axis)
    {
        if (Mode is AspectMode.FitInParent or AspectMode.EnvelopeParent)
            FitToParent();
        else if (GetLayoutSize(axis).Preferred is >= 0 and var size)
            RectTransform.SetSize(axis, size);
    }

    protected override void OnRectSizeChanged() => MarkDirty();

    static LayoutSize Exactly(float size) => new(size, size, 0);

    void FitToParent()
    {
        var room = ParentSize;
        // In a room of 200 by 100 at ratio 1, 100 > 200 is false: fitting takes the height and
        // gives 100 by 100, enveloping takes the width and gives 200 by 200.
        var byWidth = (room.Y * AspectRatio > room.X) == (Mode == AspectMode.FitInParent);
        var size = byWidth ? new Vector2(room.X, room.X / AspectRatio) : new Vector2(room.Y * AspectRatio, room.Y);
        RectTransform.AnchorMin = Vector2.Zero;
        RectTransform.AnchorMax = Vector2.One;
        RectTransform.AnchoredPosition = Vector2.Zero;
        // With the anchors on the parent's corners, this is the difference from its size.
        RectTransform.SizeDelta = size - room;
    }
}
