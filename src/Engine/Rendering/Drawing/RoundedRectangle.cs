using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// A picture with rounded corners, as triangles that fan out from its middle. A clip would do the same, but the device
/// would need a program of its own for everything that is drawn through it.
/// </summary>
static class RoundedRectangle
{
    const int PointsToACorner = 7;
    const int Points = 4 * PointsToACorner;

    /// <param name="batch">Takes the triangles, with y pointing down.</param>
    /// <param name="rect">The rectangle, with y pointing up.</param>
    /// <param name="uv">The part of the texture that covers it.</param>
    /// <param name="cornerRadius">How much of each side a corner takes, at most half.</param>
    public static void AddTo(TriangleBatch batch, Rect rect, Rect uv, float cornerRadius)
    {
        var radii = Vector2.Min(new(cornerRadius), rect.Size / 2);
        for (var i = 0; i < Points; i++)
        {
            Add(rect.Centre);
            Add(OnRim(i));
            Add(OnRim((i + 1) % Points));
        }

        Vector2 OnRim(int index)
        {
            var (corner, point) = Math.DivRem(index, PointsToACorner);
            var (sin, cos) = MathF.SinCos((corner + point / (PointsToACorner - 1f)) * MathF.PI / 2);
            var side = new Vector2(corner is 0 or 3 ? 1 : -1, corner is 0 or 1 ? 1 : -1);
            return rect.Centre + side * (rect.Size / 2 - radii) + new Vector2(cos, sin) * radii;
        }

        void Add(Vector2 point) =>
            batch.Add(
                new Vector2(point.X, -point.Y),
                uv.Min + uv.Size * (point - rect.Min) / rect.Size,
                SKColors.White
            );
    }
}
