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

    public ReadOnlySpan<SKPoint> Positions => CollectionsMarshal.AsSpan(positions);

    /// <summary>The rectangle around the triangles, and a hash of all that they are.</summary>
    public (SKRect Area, int Content) Summary => summary ??= (Enclose(Positions), HashContent());

    ReadOnlySpan<SKPoint> Uvs => CollectionsMarshal.AsSpan(uvs);
    ReadOnlySpan<SKColor> Colours => CollectionsMarshal.AsSpan(colours);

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

    public void Draw(SKCanvas canvas, int first, int count, SKPaint paint) =>
        SkiaDirect.DrawTriangles(
            canvas,
            Positions.Slice(first, count),
            Uvs.Slice(first, count),
            Colours.Slice(first, count),
            paint
        );

    int HashContent()
    {
        var hash = new HashCode();
        hash.AddBytes(MemoryMarshal.AsBytes(Positions));
        hash.AddBytes(MemoryMarshal.AsBytes(Uvs));
        hash.AddBytes(MemoryMarshal.AsBytes(Colours));
        return hash.ToHashCode();
    }
}
