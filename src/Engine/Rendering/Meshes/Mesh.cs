namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Triangles with texture coordinates and colours. Corners run clockwise when seen from the front.</summary>
public sealed class Mesh : IDestroyable
{
    FlatMesh? flat;
    bool analysed;

    public Mesh() { }

    public Mesh(Vector3[] vertices, int[] triangles, Vector2[]? uvs = null, Colour[]? colours = null) =>
        Set(vertices, triangles, uvs, colours);

    /// <summary>A unit square in the XY plane that faces a camera looking along +z.</summary>
    public static Mesh Quad { get; } = Rectangle(1, 1);

    public string Name { get; set; } = "";
    public Vector3[] Vertices { get; private set; } = [];
    public int[] Triangles { get; private set; } = [];

    /// <summary>One for each vertex, or empty.</summary>
    public Vector2[] Uvs { get; private set; } = [];

    /// <summary>One for each vertex, or empty.</summary>
    public Colour[] Colours { get; private set; } = [];

    public Bounds Bounds { get; private set; }
    public bool IsDestroyed { get; private set; }

    internal int Version { get; private set; }

    /// <summary>The mesh as a drawing in one plane; none when it has depth.</summary>
    internal FlatMesh? Flat
    {
        get
        {
            if (!analysed)
                flat = FlatMesh.From(this);
            analysed = true;
            return flat;
        }
    }

    internal MeshProjection Projection => field ??= new MeshProjection();

    /// <summary>A rectangle about the origin in the XY plane, facing a camera that looks along +z.</summary>
    public static Mesh Rectangle(float width, float height) =>
        new MeshBuilder().AddQuad(Vector3.Zero, Vector3.UnitX * width, Vector3.UnitY * height).Build();

    /// <summary>A rectangle about the origin in the XZ plane, facing up, with the top of its texture towards +z.</summary>
    public static Mesh Ground(float width, float depth) =>
        new MeshBuilder().AddQuad(Vector3.Zero, Vector3.UnitX * width, Vector3.UnitZ * depth).Build();

    /// <summary>Replaces the geometry. The mesh keeps the arrays: call this again after changing them.</summary>
    public void Set(Vector3[] vertices, int[] triangles, Vector2[]? uvs = null, Colour[]? colours = null)
    {
        if (
            triangles.Length % 3 != 0
            || triangles.AsSpan().ContainsAnyExceptInRange(0, Math.Max(0, vertices.Length - 1))
            || (vertices.Length == 0 && triangles.Length > 0)
        )
            throw new ArgumentException("Triangles are given as three indices of vertices each.", nameof(triangles));
        if (!FitsVertices(uvs) || !FitsVertices(colours))
            throw new ArgumentException("Texture coordinates and colours are given for every vertex or for none.");

        (Vertices, Triangles, Uvs, Colours) = (vertices, triangles, uvs ?? [], colours ?? []);
        Bounds = Enclose(vertices);
        (flat, analysed) = (null, false);
        Version++;

        bool FitsVertices(Array? values) => values is null || values.Length == 0 || values.Length == vertices.Length;
    }

    public void Clear() => Set([], []);

    public void Destroy()
    {
        Clear();
        IsDestroyed = true;
    }

    internal static Bounds Enclose(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;

        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return Bounds.FromCorners(min, max);
    }
}
