/*
 * Turns a mesh into pixel triangles in drawing order. When an input changes, ProjectVertices fills
 * the projected points, SortVisibleTriangles derives the order from them, and Project rebuilds the
 * batch from both. The caller gets the same batch each time, so a later change overwrites it.
 */
namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A solid mesh as one camera sees it: projected, culled and sorted far to near, and kept while nothing moves.</summary>
sealed class MeshProjection
{
    readonly TriangleBatch batch = new();
    (Mesh, int, Matrix4x4, CullMode) inputs;
    Vector4[] projected = [];
    float[] depths = [];
    int[] order = [];

    public TriangleBatch Project(Mesh mesh, in Matrix4x4 toPixels, CullMode cull)
    {
        // Arrays edited in place go unnoticed until Mesh.Set raises the version.
        var current = (mesh, mesh.Version, toPixels, cull);
        if (current == inputs)
            return batch;

        inputs = current;
        ProjectVertices(mesh.Vertices, toPixels);
        var count = SortVisibleTriangles(mesh.Triangles, cull);

        batch.Clear(mesh.Triangles.Length);
        foreach (var first in order.AsSpan(0, count))
        foreach (var index in mesh.Triangles.AsSpan(first, 3))
            batch.Add(projected[index].AsVector2(), mesh, index);
        return batch;
    }

    void ProjectVertices(Vector3[] vertices, in Matrix4x4 toPixels)
    {
        if (projected.Length < vertices.Length)
            projected = new Vector4[vertices.Length];

        for (var i = 0; i < vertices.Length; i++)
        {
            var point = Vector4.Transform(vertices[i], toPixels);
            // Z and W stay undivided: W tells whether a corner is too near, and Z gives the sort
            // key.
            projected[i] = point with { X = point.X / point.W, Y = point.Y / point.W };
        }
    }

    int SortVisibleTriangles(int[] indices, CullMode cull)
    {
        if (order.Length < indices.Length / 3)
            (order, depths) = (new int[indices.Length / 3], new float[indices.Length / 3]);

        var count = 0;
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (projected[indices[i]], projected[indices[i + 1]], projected[indices[i + 2]]);
            if (MathF.Min(a.W, MathF.Min(b.W, c.W)) < DrawContext.NearestW)
                continue;

            // Positive means clockwise where y runs down: (0, 0), (10, 0), (10, 10) gives 100.
            var isFront = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) > 0;
            if (cull == (isFront ? CullMode.Front : CullMode.Back))
                continue;

            // Negated so that the ascending sort puts the farthest first: sums of 3 and 6 become
            // -3 and -6, and 6 is drawn first.
            depths[count] = -(a.Z + b.Z + c.Z);
            order[count++] = i;
        }

        // Both arrays may be longer than count, with leftovers from an earlier projection beyond
        // it.
        Array.Sort(depths, order, 0, count);
        return count;
    }
}
