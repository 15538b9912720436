namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The places of the edited deck, in two rows that leave the last cell free. A deck with too many cards gets more rows of smaller cells in the same room.</summary>
sealed class DeckGrid : GridLayoutGroup
{
    public const float Height = 2 * CollectionTiles.DeckCardHeight + Space.Small;

    const int Columns = 8;
    const int ColumnsPerRow = Columns / 2;

    public DeckGrid()
    {
        (Constraint, ChildAlignment) = (GridConstraint.FixedColumnCount, Anchor.Top);
        (StartAxis, KeepsEmptyCells) = (Axis.Horizontal, true);
        Arrange(Columns);
    }

    public override void ApplyLayout(Axis axis)
    {
        var columns = Columns;
        while (Capacity(columns) < LayoutChildren.Count)
            columns += ColumnsPerRow;
        Arrange(columns);
        base.ApplyLayout(axis);
    }

    /// <summary>The cells before the first that reaches into the free corner, which keeps its size.</summary>
    static int Capacity(int columns)
    {
        var corner = (columns - 1) / Columns + 1;
        return (columns / ColumnsPerRow - corner) * columns + columns - corner;
    }

    void Arrange(int columns)
    {
        var scale = (float)Columns / columns;
        ConstraintCount = columns;
        CellSize = new Vector2(CollectionTiles.DeckCardWidth, CollectionTiles.DeckCardHeight) * scale;
        Spacing = new Vector2(Space.Small) * scale;
    }
}
