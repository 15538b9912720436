using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Triangles gathered for one draw call, in arrays that are reused.</summary>
sealed class TriangleBatch
{
    SKPoint[] positions = [];
    SKPoint[] uvs = [];
    SKColor[] colours = [];
    SKVertices? vertices;
    int count;

    public SKVertices? Vertices
    {
        get
        {
            if (vertices is not null || count == 0)
                return vertices;

            // Skia takes whole arrays, so the unused end is filled with triangles that have no area.
            positions.AsSpan(count).Fill(positions[0]);
            return vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, positions, uvs, colours);
        }
    }

    /// <summary>Empties the batch and makes room for a number of corners.</summary>
    public void Begin(int corners, bool exact = false)
    {
        vertices?.Dispose();
        (vertices, count) = (null, 0);
        if (corners <= positions.Length && corners * 8 >= positions.Length)
            return;

        var room = exact ? corners : 3 * (int)BitOperations.RoundUpToPowerOf2((uint)corners / 3);
        (positions, uvs, colours) = (new SKPoint[room], new SKPoint[room], new SKColor[room]);
    }

    public void Add(Vector2 position, Mesh mesh, int index) =>
        Add(
            position,
            mesh.Uvs.Length > 0 ? mesh.Uvs[index] : default,
            mesh.Colours.Length > 0 ? mesh.Colours[index].ToSkia() : SKColors.White
        );

    public void Add(Vector2 position, Vector2 uv, SKColor colour)
    {
        positions[count] = new SKPoint(position.X, position.Y);
        uvs[count] = new SKPoint(uv.X, uv.Y);
        colours[count++] = colour;
    }
}
