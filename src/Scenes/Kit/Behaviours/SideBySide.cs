namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// A column that puts its children beside each other where the window has room for that, in rows as high as their highest.
/// Only children of a kind share a row, and those that do not fill one stand in its middle. The only one of a kind fills it.
/// </summary>
sealed class SideBySide(Func<ISceneNode, object?>? kindOf) : VerticalLayoutGroup
{
    public int Columns
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = 1;

    float ChildWidth => (InnerSize(Axis.Horizontal) + Spacing) / Columns - Spacing;

    public override void ApplyLayout(Axis axis)
    {
        if (Columns == 1)
        {
            base.ApplyLayout(axis);
            return;
        }

        // What shares a row depends on the heights, so children only get their widths here.
        if (axis == Axis.Horizontal)
        {
            foreach (var child in LayoutChildren)
                child.SetSize(axis, WidthOf(child));
            return;
        }

        var top = Padding.Top;
        foreach (var row in Rows())
        {
            var height = row.Max(HeightOf);
            var left = StartOffset(Axis.Horizontal, row.Sum(child => WidthOf(child) + Spacing) - Spacing);
            foreach (var child in row)
            {
                PlaceChild(child, Axis.Horizontal, left, WidthOf(child));
                PlaceChild(child, Axis.Vertical, top, height);
                left += ChildWidth + Spacing;
            }

            top += height + Spacing;
        }
    }

    protected override LayoutSize MeasureContent(Axis axis)
    {
        if (Columns == 1 || axis == Axis.Horizontal)
            return base.MeasureContent(axis);

        var height = MathF.Max(0, Rows().Sum(row => row.Max(HeightOf) + Spacing) - Spacing);
        return new LayoutSize(height, height, -1);
    }

    float WidthOf(RectTransform child) =>
        kindOf?.Invoke(child) is { } kind && LayoutChildren.Count(other => kind.Equals(kindOf(other))) == 1
            ? InnerSize(Axis.Horizontal)
            : ChildWidth;

    float HeightOf(RectTransform child) => SizeOf(child, Axis.Vertical).Preferred;

    /// <summary>A child without any height, such as an empty shelf, takes no place.</summary>
    List<List<RectTransform>> Rows()
    {
        var rows = new List<List<RectTransform>>();
        foreach (var child in LayoutChildren.Where(child => HeightOf(child) > 0))
            if (rows is [.., var row] && row.Count < Columns && Equals(kindOf?.Invoke(row[0]), kindOf?.Invoke(child)))
                row.Add(child);
            else
                rows.Add([child]);

        return rows;
    }
}
