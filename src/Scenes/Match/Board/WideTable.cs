using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// A match in a window with room for its controls beside the board: they stand in a column on either side, as high as the
/// board, which is seen from nearer, with both hands. The player's own then has the whole width below it.
/// </summary>
static class WideTable
{
    /// <summary>How much larger the board and both hands are seen.</summary>
    public const float Closeness = 1.2f;

    public const float ColumnWidth = 408;

    /// <summary>How far the columns reach out of that of <see cref="Portrait"/>.</summary>
    public const float Beyond =
        MatchWorld.TableWidth * PixelsPerUnit * Closeness / 2 + Space.Large + ColumnWidth - Sizes.ScreenWidth / 2;

    /// <summary>From the window's upper edge to the board's, and from the lower to the board's.</summary>
    public const float Top = Sizes.ScreenHeight / 2 - SeatHeight * Closeness - HalfDepth;
    public const float Bottom = Sizes.ScreenHeight / 2 + SeatHeight * Closeness - HalfDepth;

    /// <summary>Half of the board's.</summary>
    public const float HalfDepth = MatchWorld.TableDepth * PixelsPerUnit * Closeness / 2;

    public static bool IsLaid => Fits(SideRoom.Now);

    public static bool Fits(float room) => room >= Beyond + Space.Small;

    /// <summary>Gives a part one place in a tall window and another in a wide one.</summary>
    public static T Stands<T>(this T node, Action<T> tall, Action<T> wide)
        where T : ISceneNode => node.ByRoom((part, room) => (Fits(room) ? wide : tall)(part));

    /// <param name="tall">Inwards from the edge of its parent.</param>
    /// <param name="beside">As for <see cref="BesideTable"/>.</param>
    public static T Stands<T>(this T node, Place tall, Place beside)
        where T : ISceneNode =>
        node.Stands(
            part => part.At(tall.Anchor, tall.X, tall.Y),
            part => part.BesideTable(beside.Anchor, beside.X, beside.Y)
        );

    /// <summary>Pins a part inwards from an outer corner of the columns beside the wide table.</summary>
    public static T BesideTable<T>(this T part, Anchor corner, float x = 0, float y = 0)
        where T : ISceneNode => part.At(corner, x - Beyond, y + (corner.ToPoint().Y == 1 ? Top : Bottom));

    /// <summary>Arranges what belongs to the board by how much larger that is seen than in a tall window.</summary>
    public static T ByCloseness<T>(this T node, Action<T, float> arrange)
        where T : ISceneNode => node.ByRoom((part, room) => arrange(part, Fits(room) ? Closeness : 1));

    /// <summary>Puts a part over the Prince's seat.</summary>
    public static T OverSeat<T>(this T node)
        where T : ISceneNode =>
        node.ByCloseness((part, closeness) => part.At(Anchor.Centre, y: SeatHeight * closeness));

    public readonly record struct Place(Anchor Anchor, float X = 0, float Y = 0);
}

/// <summary>Sees the table from nearer where it is a wide one.</summary>
sealed class TableLens : PortraitLens
{
    protected override float ViewAt(float aspect) =>
        WideTable.Fits(SideRoom.At(aspect)) ? 1 / WideTable.Closeness : base.ViewAt(aspect);
}
