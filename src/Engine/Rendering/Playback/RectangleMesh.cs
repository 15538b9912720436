using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// A rectangle as a grid of triangles in pixels. A smooth one has a rim of cells that fade out across its edges, and one
/// that recedes is cut finely enough for its picture to seem in true perspective.
/// </summary>
static class RectangleMesh
{
    const int MostCells = 8;

    /// <summary>How far, in pixels, a point of the picture may be from its true place.</summary>
    const float Tolerance = 0.3f;

    /// <summary>False when the rectangle recedes too steeply, or reaches behind the camera.</summary>
    public static bool CanCut(SKRect area, in SKMatrix matrix) => CellsFor(area, matrix) <= MostCells;

    /// <summary>The texture coordinates belong to the area's corners, each to each.</summary>
    public static void AddTo(TriangleBatch batch, SKRect area, SKRect uv, in SKMatrix matrix, in Ink ink)
    {
        var (cells, size) = ((int)CellsFor(area, matrix), PixelSize(area, matrix));
        var count = cells + (ink.SmoothEdges ? 3 : 1);
        Span<Cut> columns = stackalloc Cut[count];
        Span<Cut> rows = stackalloc Cut[count];
        Divide(columns, size.X, ink.SmoothEdges);
        Divide(rows, size.Y, ink.SmoothEdges);

        Span<(Vector2 Position, Vector2 Uv, SKColor Colour)> points =
            stackalloc (Vector2, Vector2, SKColor)[count * count];
        for (var i = 0; i < points.Length; i++)
        {
            var (column, row) = (columns[i % count], rows[i / count]);
            var share = new Vector2(column.Share, row.Share);
            var alpha = (byte)(ink.Colour.Alpha * column.Cover * row.Cover);
            points[i] = (Project(area, share, matrix), Within(uv, share), ink.Colour.WithAlpha(alpha));
        }

        for (var row = 0; row < count - 1; row++)
        for (var column = 0; column < count - 1; column++)
        {
            foreach (var step in (ReadOnlySpan<int>)[0, 1, count, count, 1, count + 1])
            {
                var (position, coordinates, colour) = points[row * count + column + step];
                batch.Add(position, coordinates, colour);
            }
        }
    }

    static void Divide(Span<Cut> cuts, float pixels, bool isSmooth)
    {
        var (inset, cover) = (0f, 1f);
        if (isSmooth)
        {
            // What is thinner than a pixel is drawn a pixel wide, and fainter.
            var pixel = 1 / MathF.Max(pixels, Tolerance * Tolerance);
            (inset, cover) = (MathF.Min(pixel / 2, 0.5f), MathF.Min(pixels, 1));
            (cuts[0], cuts[^1]) = (new(inset - pixel, 0), new(1 - inset + pixel, 0));
            cuts = cuts[1..^1];
        }

        for (var i = 0; i < cuts.Length; i++)
            cuts[i] = new(float.Lerp(inset, 1 - inset, (float)i / (cuts.Length - 1)), cover);
    }

    /// <summary>A cell misplaces its middle by a quarter of its size times the share by which its depth varies.</summary>
    static float CellsFor(SKRect area, in SKMatrix matrix)
    {
        if (matrix is { Persp0: 0, Persp1: 0, Persp2: > 0 })
            return 1;

        var spread = MathF.Abs(matrix.Persp0 * area.Width) + MathF.Abs(matrix.Persp1 * area.Height);
        var nearest = matrix.Persp0 * area.MidX + matrix.Persp1 * area.MidY + matrix.Persp2 - spread / 2;
        if (nearest < DrawContext.NearestW)
            return float.PositiveInfinity;

        var error = PixelSize(area, matrix).Length() * spread / nearest / 4;
        return MathF.Max(1, MathF.Ceiling(MathF.Sqrt(error / Tolerance)));
    }

    static Vector2 PixelSize(SKRect area, in SKMatrix matrix) =>
        new(
            Vector2.Distance(Project(area, new(0, 0.5f), matrix), Project(area, new(1, 0.5f), matrix)),
            Vector2.Distance(Project(area, new(0.5f, 0), matrix), Project(area, new(0.5f, 1), matrix))
        );

    static Vector2 Project(SKRect area, Vector2 share, in SKMatrix m)
    {
        var point = Within(area, share);
        return new Vector2(
                m.ScaleX * point.X + m.SkewX * point.Y + m.TransX,
                m.SkewY * point.X + m.ScaleY * point.Y + m.TransY
            ) / (m.Persp0 * point.X + m.Persp1 * point.Y + m.Persp2);
    }

    // Exact at the edges, so that the slices of a sprite meet without a gap.
    static Vector2 Within(SKRect rect, Vector2 share) =>
        new Vector2(rect.Left, rect.Top) * (Vector2.One - share) + new Vector2(rect.Right, rect.Bottom) * share;

    /// <summary>A line of the grid: how far across the rectangle it lies, and how much of the colour it has.</summary>
    readonly record struct Cut(float Share, float Cover);
}
