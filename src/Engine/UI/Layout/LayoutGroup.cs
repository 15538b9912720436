namespace Games.Quillmoor.Engine.UI;

/// <summary>Sizes and places its active children, and asks for the room they need.</summary>
public abstract class LayoutGroup : LayoutComponent, ILayoutGroup, ILayoutElement
{
    readonly List<RectTransform> children = [];
    readonly LayoutSize[] measured = [LayoutSize.Unset, LayoutSize.Unset];

    public Padding Padding
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public Anchor ChildAlignment
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }

    public int LayoutPriority => 0;

    /// <summary>The children that take part, in order.</summary>
    protected IReadOnlyList<RectTransform> LayoutChildren => children;

    public LayoutSize GetLayoutSize(Axis axis) => measured[(int)axis];

    public void MeasureLayout(Axis axis)
    {
        children.Clear();
        for (var i = 0; i < Transform.Children.Count; i++)
            if (
                Transform.Children[i] is RectTransform { SceneObject.ActiveSelf: true } child
                && OverridesOf(child) is not { IgnoreLayout: true }
            )
                children.Add(child);

        var content = MeasureContent(axis);
        measured[(int)axis] = content with
        {
            Min = content.Min + Padding.Total(axis),
            Preferred = content.Preferred + Padding.Total(axis),
        };
    }

    public abstract void ApplyLayout(Axis axis);

    /// <summary>What the children need together, without the padding.</summary>
    protected abstract LayoutSize MeasureContent(Axis axis);

    protected float InnerSize(Axis axis) => RectTransform.Rect.Size[(int)axis] - Padding.Total(axis);

    /// <summary>Where content of this size starts under the group's alignment, from the left or the top.</summary>
    protected float StartOffset(Axis axis, float contentSize) =>
        Padding.Leading(axis) + (InnerSize(axis) - contentSize) * ChildAlignment.Along(axis);

    /// <summary>Puts a child at a distance from the left or the top.</summary>
    protected static void PlaceChild(RectTransform child, Axis axis, float offset, float size)
    {
        child.AnchorMin = child.AnchorMax = new Vector2(0, 1);
        child.SizeDelta = child.SizeDelta.WithElement((int)axis, size);
        var position = axis == Axis.Horizontal ? offset + size * child.Pivot.X : -offset - size * (1 - child.Pivot.Y);
        child.AnchoredPosition = child.AnchoredPosition.WithElement((int)axis, position);
    }

    protected virtual LayoutSize SizeOf(RectTransform child, Axis axis) => Layout.SizeOf(child, axis);

    /// <summary>What the children need when each may use the whole axis.</summary>
    protected LayoutSize MeasureLargest(Axis axis)
    {
        var largest = new LayoutSize(0, 0, -1);
        foreach (var child in children)
        {
            var size = SizeOf(child, axis);
            largest = new(
                MathF.Max(largest.Min, size.Min),
                MathF.Max(largest.Preferred, size.Preferred),
                size.Flexible > 0 ? 1 : largest.Flexible
            );
        }

        return largest;
    }

    /// <summary>Places each child on its own within the whole axis.</summary>
    protected void PlaceEachAcross(Axis axis, bool stretch)
    {
        var room = InnerSize(axis);
        foreach (var child in children)
        {
            var wish = SizeOf(child, axis);
            var ownAlignment = OverridesOf(child)?.Alignment;
            var fills = wish.Flexible > 0 || (stretch && wish.Flexible < 0 && ownAlignment is null);
            var size = MathF.Max(wish.Min, fills ? room : MathF.Min(room, wish.Preferred));
            PlaceChild(
                child,
                axis,
                Padding.Leading(axis) + (room - size) * (ownAlignment ?? ChildAlignment).Along(axis),
                size
            );
        }
    }

    protected override void OnChildrenChanged() => MarkDirty();

    protected override void OnRectSizeChanged() => MarkDirty();

    static LayoutElement? OverridesOf(RectTransform child) =>
        child.GetComponent<LayoutElement>() is { Enabled: true } element ? element : null;
}
