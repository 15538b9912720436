/*
 * Gathers vertices and indices in lists until Build copies them into a mesh, so a builder can go
 * on growing without touching the meshes already built.
 */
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

    /// <summary>
    /// Indices are not checked here; Build throws, through Mesh.Set, if one names no vertex.
    /// </summary>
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

    /// <summary>
    /// Colours that are all white are left out, which lets FlatMesh.AsSquare accept a plain quad.
    /// </summary>
    public Mesh Build() =>
        new(
            [.. vertices],
            [.. triangles],
            [.. uvs],
            colours.TrueForAll(colour => colour == Colour.White) ? null : [.. colours]
        );

    /// <summary>
    /// The corners go round the quad in order: 0, 1, 2, 3 becomes 0, 1, 2 and 0, 2, 3, both wound
    /// the same way.
    /// </summary>
    MeshBuilder JoinQuad(int a, int b, int c, int d) => AddTriangle(a, b, c).AddTriangle(a, c, d);
}
