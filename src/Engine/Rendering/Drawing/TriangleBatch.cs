/*
 * Collects triangle corners in three parallel lists, where one index gives the position, texture
 * coordinate and colour of the same corner. Every way of adding must extend all three alike and
 * drop the cached summary, which is worked out again when next asked for. Clearing keeps the
 * storage, so a batch that is filled again seldom allocates.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Triangles gathered for drawing, in storage that is reused.</summary>
sealed class TriangleBatch
{
    readonly List<SKPoint> positions = [];
    readonly List<SKPoint> uvs = [];
    readonly List<SKColor> colours = [];
    (SKRect, int)? summary;

    /// <summary>The number of corners.</summary>
    public int Count => positions.Count;

    /// <summary>
    /// A view straight into the list's storage. Adding corners may move that storage, so take the
    /// span anew after any change.
    /// </summary>
    public ReadOnlySpan<SKPoint> Positions => CollectionsMarshal.AsSpan(positions);

    /// <summary>The rectangle around the triangles, and a hash of all that they are.</summary>
    public (SKRect Area, int Content) Summary => summary ??= (Enclose(Positions), HashContent());

    ReadOnlySpan<SKPoint> Uvs => CollectionsMarshal.AsSpan(uvs);
    ReadOnlySpan<SKColor> Colours => CollectionsMarshal.AsSpan(colours);

    /// <summary>
    /// The cast relies on both point types being two floats, x then y. Without points the result is
    /// inside out, with its left at positive and its right at negative infinity.
    /// </summary>
    public static SKRect Enclose(ReadOnlySpan<SKPoint> points)
    {
        var (min, max) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
        foreach (var point in MemoryMarshal.Cast<SKPoint, Vector2>(points))
            (min, max) = (Vector2.MinNative(min, point), Vector2.MaxNative(max, point));
        return new SKRect(min.X, min.Y, max.X, max.Y);
    }

    /// <summary>Empties the batch and makes room for a number of corners.</summary>
    public void Clear(int room = 0)
    {
        positions.Clear();
        uvs.Clear();
        colours.Clear();
        positions.EnsureCapacity(room);
        uvs.EnsureCapacity(room);
        colours.EnsureCapacity(room);
        summary = null;
    }

    /// <summary>
    /// A mesh may lack texture coordinates or colours; its corners then get (0, 0) and white.
    /// </summary>
    public void Add(Vector2 position, Mesh mesh, int index) =>
        Add(
            position,
            mesh.Uvs.Length > 0 ? mesh.Uvs[index] : default,
            mesh.Colours.Length > 0 ? mesh.Colours[index].ToSkia() : SKColors.White
        );

    public void Add(Vector2 position, Vector2 uv, SKColor colour)
    {
        positions.Add(new SKPoint(position.X, position.Y));
        uvs.Add(new SKPoint(uv.X, uv.Y));
        colours.Add(colour);
        summary = null;
    }

    public void Add(TriangleBatch other)
    {
        positions.AddRange(other.Positions);
        uvs.AddRange(other.Uvs);
        colours.AddRange(other.Colours);
        summary = null;
    }

    /// <summary>Adds some corners of another batch, moved by a matrix that has no perspective, and tinted.</summary>
    public void Add(TriangleBatch other, (int First, int Count) corners, in SKMatrix matrix, SKColor tint)
    {
        var move = ToAffine(matrix);
        for (var i = corners.First; i < corners.First + corners.Count; i++)
            Add(Vector2.Transform(other.positions[i], move), other.uvs[i], Multiply(other.colours[i], tint));
    }

    public void Draw(SKCanvas canvas, SKPaint paint) =>
        SkiaDirect.DrawTriangles(canvas, Positions, Uvs, Colours, paint);

    /// <summary>
    /// Vector2.Transform multiplies a row by the matrix, so SkewY comes before SkewX here. Dividing
    /// by Persp2 undoes a common scale: at 2, all six values are halved.
    /// </summary>
    static Matrix3x2 ToAffine(in SKMatrix m) =>
        new Matrix3x2(m.ScaleX, m.SkewY, m.SkewX, m.ScaleY, m.TransX, m.TransY) * (1 / m.Persp2);

    /// <summary>
    /// Channels count as fractions of 255, rounded down: 128 by 128 gives 64. White on either side
    /// leaves the other colour as it was.
    /// </summary>
    static SKColor Multiply(SKColor a, SKColor b) =>
        a == SKColors.White
            ? b
            : new(
                (byte)(a.Red * b.Red / 255),
                (byte)(a.Green * b.Green / 255),
                (byte)(a.Blue * b.Blue / 255),
                (byte)(a.Alpha * b.Alpha / 255)
            );

    /// <summary>
    /// HashCode is seeded anew in each process, so compare the result only within one run.
    /// </summary>
    int HashContent()
    {
        var hash = new HashCode();
        hash.AddBytes(MemoryMarshal.AsBytes(Positions));
        hash.AddBytes(MemoryMarshal.AsBytes(Uvs));
        hash.AddBytes(MemoryMarshal.AsBytes(Colours));
        return hash.ToHashCode();
    }
}
