namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Composes a mesh from simple shapes.</summary>
public sealed class MeshBuilder
{
    readonly List<Vector3> vertices = [];
    readonly List<Vector2> uvs = [];
    readonly List<Colour> colours = [];
    readonly List<int> triangles = [];

    /// <summary>Adds a vertex and returns its index.</summary>
    public int AddVertex(Vector3 position, Vector2 uv = default, Colour? colour = null)
    {
        vertices.Add(position);
        uvs.Add(uv);
        colours.Add(colour ?? Colour.White);
        return vertices.Count - 1;
    }

    public MeshBuilder AddTriangle(int a, int b, int c)
    {
        triangles.AddRange(a, b, c);
        return this;
    }

    /// <summary>Adds a parallelogram that shows its front when its edges point right and up.</summary>
    public MeshBuilder AddQuad(Vector3 centre, Vector3 right, Vector3 up, Colour? colour = null)
    {
        var corner = centre - (right + up) / 2;
        var first = AddVertex(corner, new(0, 0), colour);
        AddVertex(corner + up, new(0, 1), colour);
        AddVertex(corner + up + right, new(1, 1), colour);
        AddVertex(corner + right, new(1, 0), colour);
        return JoinQuad(first, first + 1, first + 2, first + 3);
    }

    /// <summary>Adds a box. Nothing is lit, so its faces take their shading from these colours.</summary>
    public MeshBuilder AddBox(Vector3 centre, Vector3 size, Colour top, Colour front, Colour sides)
    {
        var (x, y, z) = (Vector3.UnitX * size.X, Vector3.UnitY * size.Y, Vector3.UnitZ * size.Z);
        return AddQuad(centre + y / 2, x, z, top)
            .AddQuad(centre - y / 2, x, -z, sides)
            .AddQuad(centre - z / 2, x, y, front)
            .AddQuad(centre + z / 2, -x, y, front)
            .AddQuad(centre + x / 2, z, y, sides)
            .AddQuad(centre - x / 2, -z, y, sides);
    }

    /// <summary>Adds a band along a path, facing along a normal, with u running along it and v across.</summary>
    public MeshBuilder AddRibbon(IReadOnlyList<Vector3> path, float width, Vector3 normal, Colour? colour = null)
    {
        var length = path.Zip(path.Skip(1), Vector3.Distance).Sum();
        var travelled = 0f;
        for (var i = 0; i < path.Count && length > 0; i++)
        {
            var (before, after) = (path[Math.Max(i - 1, 0)], path[Math.Min(i + 1, path.Count - 1)]);
            var left = Vector3.Cross(after - before, normal).Normalised * (width / 2);
            travelled += Vector3.Distance(before, path[i]);
            var first = AddVertex(path[i] - left, new(travelled / length, 0), colour);
            AddVertex(path[i] + left, new(travelled / length, 1), colour);
            if (i > 0)
                JoinQuad(first - 2, first - 1, first + 1, first);
        }
        return this;
    }

    public Mesh Build() =>
        new(
            [.. vertices],
            [.. triangles],
            [.. uvs],
            colours.TrueForAll(colour => colour == Colour.White) ? null : [.. colours]
        );

    MeshBuilder JoinQuad(int a, int b, int c, int d) => AddTriangle(a, b, c).AddTriangle(a, c, d);
}
