namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>One of the world's three axes.</summary>
public enum WorldAxis
{
    X,
    Y,
    Z,
}

/// <summary>How the developers' tools show an axis.</summary>
public static class AxisExtensions
{
    public static Colour GetColour(this WorldAxis axis) =>
        axis switch
        {
            WorldAxis.X => new(0.98046875f, 0.296875f, 0.296875f, 1),
            WorldAxis.Y => new(0.1953125f, 0.99609375f, 0.265625f, 1),
            WorldAxis.Z => new(0.1953125f, 0.453125f, 0.99609375f, 1),
            _ => throw new ArgumentOutOfRangeException(nameof(axis)),
        };
}
