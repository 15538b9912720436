namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// A column of a subject and its list, which stand beside each other in a wide window. There each fills a rect that is smaller
/// by its scale, and is enlarged to its room.
/// </summary>
sealed class SpreadGroup(RectTransform subject, float narrow, float wide) : VerticalLayoutGroup
{
    public int Columns
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = 1;

    public override void ApplyLayout(Axis axis)
    {
        foreach (var child in LayoutChildren)
            child.LocalScale = new Vector3(ScaleOf(child));

        if (Columns == 1)
        {
            base.ApplyLayout(axis);
            return;
        }

        foreach (var child in LayoutChildren)
        {
            var (start, room) = (0f, InnerSize(axis));
            if (axis == Axis.Horizontal && child == subject)
                room = Sizes.ContentWidth;
            else if (axis == Axis.Horizontal)
                room -= start = Sizes.ContentWidth + Spacing;

            var size = room / ScaleOf(child);
            PlaceChild(child, axis, start + (room - size) / 2, size);
        }
    }

    /// <summary>In a wide window it takes the room that there is.</summary>
    protected override LayoutSize MeasureContent(Axis axis) =>
        Columns == 1 ? base.MeasureContent(axis) : new LayoutSize(0, 0, -1);

    /// <summary>In a tall one, only the list takes what is left.</summary>
    protected override LayoutSize SizeOf(RectTransform child, Axis axis) =>
        child == subject ? base.SizeOf(child, axis) with { Flexible = -1 } : base.SizeOf(child, axis);

    float ScaleOf(RectTransform child) =>
        Columns == 1 ? 1
        : child == subject ? Kit.LargePrint
        : Columns == 2 ? narrow
        : wide;
}
