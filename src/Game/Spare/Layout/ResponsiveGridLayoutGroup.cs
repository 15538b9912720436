/*
 * Sets cell size and spacing for the orientation, lets the base grid place the children, then
 * moves the columns after the first and aligns the whole grid. The size must be set before the
 * base call, which works with it, and the columns moved after it, or the base would place them
 * again.
 */
using Games.Quillmoor.UIFramework.Responsive;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>A grid whose cell size and spacing follow the orientation, and whose columns can be aligned one by one.</summary>
public sealed class ResponsiveGridLayoutGroup : GridLayoutGroup
{
    public List<Anchor> alignmentPerRow = [];
    public List<Anchor> alignmentPerColumn = [];
    public Vector2 overridenCellSizeLandscape;
    public Vector2 overridenCellSizePortrait;
    public Vector2 overridenSpacingLandscape;
    public Vector2 overridenSpacingPortrait;
    public bool usePercentageWidth;
    public bool usePercentageHeight;

    ScreenType previous = ScreenType.Any;

    /// <summary>
    /// Screen types other than Landscape take the portrait values, here and in GetSpacingSize.
    /// </summary>
    public Vector2 GetCellSize() =>
        ScreenDetector.Current == ScreenType.Landscape ? overridenCellSizeLandscape : overridenCellSizePortrait;

    public Vector2 GetSpacingSize() =>
        ScreenDetector.Current == ScreenType.Landscape ? overridenSpacingLandscape : overridenSpacingPortrait;

    public override void ApplyLayout(Axis axis)
    {
        // With a percentage flag set, the values are shares of the rect: 0.25 of a width of 400
        // gives 100. Otherwise they are plain lengths.
        var unit = new Vector2(
            usePercentageWidth ? RectTransform.Rect.Width : 1,
            usePercentageHeight ? RectTransform.Rect.Height : 1
        );
        (CellSize, Spacing) = (GetCellSize() * unit, GetSpacingSize() * unit);
        base.ApplyLayout(axis);
        if (axis == Axis.Horizontal)
            return;

        var used = UsedCells();
        AlignColumns(used);
        // One anchor serves the whole grid: the entry for the last used row.
        if (alignmentPerRow.Count > 0 && LayoutChildren.Count > 0)
            AlignAllTo(EntryOrLast(alignmentPerRow, used.Y - 1));
    }

    protected override void OnUpdate() => SetAndMarkDirty(ref previous, ScreenDetector.Current);

    /// <summary>
    /// A short list repeats its last entry: with two entries, column 4 uses entry 1. The list must
    /// not be empty, which both callers check.
    /// </summary>
    static Anchor EntryOrLast(List<Anchor> anchors, int index) => anchors[Math.Min(index, anchors.Count - 1)];

    void AlignColumns(Vector2Int used)
    {
        // The width that the used columns leave over. With 60 left and an anchor share of 0.5, a
        // column moves 30 to the right.
        var slack = InnerSize(Axis.Horizontal) - Extent(Axis.Horizontal, used.X);
        for (var i = 0; i < LayoutChildren.Count && alignmentPerColumn.Count > 0; i++)
        {
            // Column 0 is skipped and stays where the base grid put it.
            if (CellOf(i, used).X is not (> 0 and var column))
                continue;

            var start = Padding.Left + slack * EntryOrLast(alignmentPerColumn, column).Along(Axis.Horizontal);
            PlaceChild(LayoutChildren[i], Axis.Horizontal, start + (CellSize.X + Spacing.X) * column, CellSize.X);
        }
    }

    void AlignAllTo(Anchor anchor)
    {
        ChildAlignment = anchor;
        foreach (var child in LayoutChildren)
            child.GetComponent<Label>()?.Alignment = (TextAlignment)anchor;
    }
}
