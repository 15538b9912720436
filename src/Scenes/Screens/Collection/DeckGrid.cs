namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>
/// The places of the edited deck, in two rows, or in four with cards of twice the size. The last cell is free.
/// A deck with too many cards gets more rows of smaller cells in the same room.
/// </summary>
sealed class DeckGrid : GridLayoutGroup
{
    const int Cells = 16;

    int rows = 2;

    public DeckGrid()
    {
        (Constraint, ChildAlignment) = (GridConstraint.FixedColumnCount, Anchor.Top);
        Arrange(Columns);
    }

    public bool IsLarge
    {
        set
        {
            rows = value ? 4 : 2;
            Arrange(Columns);
        }
    }

    /// <summary>The size of its cards, compared with those in two rows.</summary>
    public float Scale => rows / 2;

    /// <summary>From the first row to the last.</summary>
    public float ToLastRow => (rows - 1) * Scale * (CollectionTiles.DeckCardHeight + Space.Small);
    public float Height => ToLastRow + Scale * CollectionTiles.DeckCardHeight;

    int Columns => Cells / rows;

    public override void ApplyLayout(Axis axis)
    {
        var columns = Columns;
        while (Capacity(columns) < LayoutChildren.Count)
            columns += Columns / rows;
        Arrange(columns);
        base.ApplyLayout(axis);
    }

    /// <summary>The cells before the first that reaches into the free corner, which keeps its size.</summary>
    int Capacity(int columns)
    {
        var corner = (columns - 1) / Columns + 1;
        return (columns * rows / Columns - corner) * columns + columns - corner;
    }

    void Arrange(int columns)
    {
        var scale = Scale * Columns / columns;
        ConstraintCount = columns;
        CellSize = new Vector2(CollectionTiles.DeckCardWidth, CollectionTiles.DeckCardHeight) * scale;
        Spacing = new Vector2(Space.Small) * scale;
    }
}
