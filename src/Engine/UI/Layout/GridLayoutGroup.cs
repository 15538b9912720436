namespace Games.Quillmoor.Engine.UI;

/// <summary>What settles the number of a grid's columns and rows.</summary>
public enum GridConstraint
{
    Flexible,
    FixedColumnCount,
    FixedRowCount,
}

/// <summary>The corner that holds a grid's first cell.</summary>
public enum GridCorner
{
    TopLeft,
    TopRight,
    BottomLeft,
    BottomRight,
}

/// <summary>Puts its children into cells of one size.</summary>
public class GridLayoutGroup : LayoutGroup
{
    public Vector2 CellSize
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = new(100, 100);
    public Vector2 Spacing
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public GridCorner StartCorner
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public Axis StartAxis
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public GridConstraint Constraint
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public int ConstraintCount
    {
        get;
        set => SetAndMarkDirty(ref field, Math.Max(1, value));
    } = 2;

    public override void ApplyLayout(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            // Columns can depend on the height, so cells only get their widths here.
            for (var i = 0; i < LayoutChildren.Count; i++)
                LayoutChildren[i].SetSize(axis, CellSize.X);
            return;
        }

        var used = UsedCells();
        var step = CellSize + Spacing;
        var left = StartOffset(Axis.Horizontal, Extent(Axis.Horizontal, used.X));
        var top = StartOffset(Axis.Vertical, Extent(Axis.Vertical, used.Y));
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var cell = CellOf(i, used);
            PlaceChild(LayoutChildren[i], Axis.Horizontal, left + step.X * cell.X, CellSize.X);
            PlaceChild(LayoutChildren[i], Axis.Vertical, top + step.Y * cell.Y, CellSize.Y);
        }
    }

    protected override LayoutSize MeasureContent(Axis axis)
    {
        var count = LayoutChildren.Count;
        var fixedHere =
            Constraint == (axis == Axis.Horizontal ? GridConstraint.FixedColumnCount : GridConstraint.FixedRowCount);
        if (Constraint == GridConstraint.Flexible && axis == Axis.Horizontal)
            return new LayoutSize(CellSize.X, Extent(axis, count), -1);

        var perLine = Constraint == GridConstraint.Flexible ? CellsThatFit(Axis.Horizontal) : ConstraintCount;
        var extent = Extent(axis, fixedHere ? ConstraintCount : LinesFor(count, perLine));
        return new LayoutSize(extent, extent, -1);
    }

    /// <summary>
    /// The columns and rows that the children occupy. A single, short line counts as full, so that its cells stay where they will be
    /// once it is.
    /// </summary>
    protected Vector2Int UsedCells()
    {
        var count = Math.Max(Constraint == GridConstraint.Flexible ? 1 : ConstraintCount, LayoutChildren.Count);
        var (columns, rows) = Constraint switch
        {
            GridConstraint.FixedColumnCount => (ConstraintCount, LinesFor(count, ConstraintCount)),
            GridConstraint.FixedRowCount => (LinesFor(count, ConstraintCount), ConstraintCount),
            _ => (CellsThatFit(Axis.Horizontal), CellsThatFit(Axis.Vertical)),
        };
        return StartAxis == Axis.Horizontal
            ? new Vector2Int(Math.Min(columns, count), LinesFor(count, columns))
            : new Vector2Int(LinesFor(count, rows), Math.Min(rows, count));
    }

    /// <summary>The column and row of a child, counted from the top left.</summary>
    protected Vector2Int CellOf(int index, Vector2Int used)
    {
        var (column, row) =
            StartAxis == Axis.Horizontal ? (index % used.X, index / used.X) : (index / used.Y, index % used.Y);
        return new Vector2Int(
            StartCorner is GridCorner.TopRight or GridCorner.BottomRight ? used.X - 1 - column : column,
            StartCorner is GridCorner.BottomLeft or GridCorner.BottomRight ? used.Y - 1 - row : row
        );
    }

    /// <summary>The length of a number of cells with the spacing between them.</summary>
    protected float Extent(Axis axis, int cells) =>
        cells == 0 ? 0 : cells * CellSize[(int)axis] + (cells - 1) * Spacing[(int)axis];

    int CellsThatFit(Axis axis)
    {
        var step = CellSize[(int)axis] + Spacing[(int)axis];
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)((InnerSize(axis) + Spacing[(int)axis] + 0.001f) / step));
    }

    static int LinesFor(int count, int perLine) => count == 0 ? 0 : (count - 1) / perLine + 1;
}
