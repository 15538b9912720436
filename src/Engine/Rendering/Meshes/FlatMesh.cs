/*
 * Finds out whether a mesh is flat, and if so describes it in plane coordinates with a matrix back
 * to the mesh's space. From takes the shared normal from CommonNormal, then tries AsSquare, which
 * needs just a matrix and a texture rectangle, and falls back on AsTriangles, which flattens each
 * corner into a batch. Null means that the mesh has depth, faces two ways or has no triangle with
 * area.
 */
namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A mesh that lies in one plane and faces one way, so that a single matrix draws it in true perspective.</summary>
sealed class FlatMesh
{
    const float Tolerance = 1e-4f;

    /// <summary>From the plane's own x and y to the mesh's space.</summary>
    public Matrix4x4 PlaneToMesh { get; private init; }

    /// <summary>Whether the front is the side from which the plane's x points right and its y up.</summary>
    public bool IsUpright { get; private init; }

    /// <summary>The geometry; none when the mesh is the plane's unit square, which is drawn with smooth edges.</summary>
    public TriangleBatch? Triangles { get; private init; }

    /// <summary>The texture coordinates of the unit square.</summary>
    public Rect Uv { get; private init; }

    /// <summary>How far in the plane, on average, each texture coordinate runs from 0 to 1; infinite if it never changes.</summary>
    public Vector2 TextureSpan { get; private init; }

    public static FlatMesh? From(Mesh mesh)
    {
        if (CommonNormal(mesh) is not { } normal)
            return null;

        return AsSquare(mesh, normal) ?? AsTriangles(mesh, normal);
    }

    static Vector3? CommonNormal(Mesh mesh)
    {
        var (points, indices) = (mesh.Vertices, mesh.Triangles);
        Vector3? common = null;
        for (var i = 0; i < indices.Length; i += 3)
        {
            var corner = points[indices[i]];
            var cross = Vector3.Cross(points[indices[i + 1]] - corner, points[indices[i + 2]] - corner);
            // Slivers have no usable direction, so they neither set the normal nor rule the mesh
            // out.
            if (cross.LengthSquared() < 1e-16f)
                continue;

            common ??= Vector3.Normalize(cross);
            // This rejects only triangles that face the other way; tilted ones are left to the
            // thickness test below.
            if (Vector3.Dot(common.Value, cross) < 0)
                return null;
        }

        if (common is not { } normal)
            return null;

        // The allowance grows with the mesh: a Bounds.Size of (3, 4, 0) has length 5, so a vertex
        // may stand 0.0005 off the plane through the first one.
        var thickness = Tolerance * mesh.Bounds.Size.Length();
        return Array.TrueForAll(points, point => MathF.Abs(Vector3.Dot(point - points[0], normal)) <= thickness)
            ? normal
            : null;
    }

    static FlatMesh? AsSquare(Mesh mesh, Vector3 normal)
    {
        if (mesh is not { Uvs.Length: 4, Triangles.Length: 6, Colours.Length: 0 })
            return null;

        var (min, max) = (mesh.Uvs.Aggregate(Vector2.Min), mesh.Uvs.Aggregate(Vector2.Max));
        if (min.X == max.X || min.Y == max.Y)
            return null;
        if (
            At(min.X, min.Y) is not { } origin
            || At(max.X, min.Y) is not { } right
            || At(min.X, max.Y) is not { } top
            || At(max.X, max.Y) is not { } far
        )
            return null;
        // The fourth corner must complete the parallelogram, because the matrix is made from the
        // other three alone.
        if (Vector3.Distance(right + top - origin, far) > Tolerance * mesh.Bounds.Size.Length())
            return null;

        return new FlatMesh
        {
            PlaneToMesh = Basis(origin, right - origin, top - origin),
            IsUpright = Vector3.Dot(Vector3.Cross(top - origin, right - origin), normal) > 0,
            Uv = new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y),
        };

        // Exact comparison can succeed because u and v are taken from this same array; a corner
        // that no vertex has gives null.
        Vector3? At(float u, float v) =>
            Array.IndexOf(mesh.Uvs, new Vector2(u, v)) is >= 0 and var index ? mesh.Vertices[index] : null;
    }

    static FlatMesh AsTriangles(Mesh mesh, Vector3 normal)
    {
        var origin = mesh.Vertices[0];
        // A normal close to the y axis would make the cross product nearly zero, so z is the
        // reference there.
        var right = Vector3.Normalize(
            Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ)
        );
        var up = Vector3.Cross(right, normal);

        var batch = new TriangleBatch();
        batch.Clear(mesh.Triangles.Length);
        foreach (var index in mesh.Triangles)
        {
            var offset = mesh.Vertices[index] - origin;
            // Here y is negated, while the y axis of PlaneToMesh points up: a vertex 2 units along
            // up is stored at y = -2.
            batch.Add(new Vector2(Vector3.Dot(offset, right), -Vector3.Dot(offset, up)), mesh, index);
        }

        return new FlatMesh
        {
            PlaneToMesh = Basis(origin, right, up),
            IsUpright = true,
            Triangles = batch,
            TextureSpan = MeasureTexture(mesh),
        };
    }

    /// <summary>
    /// Each triangle adds twice its area, and the steepness of each texture coordinate times the
    /// same weight. A 2 by 1 rectangle that shows its texture once has area 4 and slope (2, 4),
    /// which gives (2, 1). A coordinate that never changes divides by zero and so comes out
    /// infinite.
    /// </summary>
    static Vector2 MeasureTexture(Mesh mesh)
    {
        var (points, uvs, indices) = (mesh.Vertices, mesh.Uvs, mesh.Triangles);
        var (area, slope) = (0f, Vector2.Zero);
        for (var i = 0; i < indices.Length && uvs.Length > 0; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            var (toB, toC, uvToB, uvToC) = (
                points[b] - points[a],
                points[c] - points[a],
                uvs[b] - uvs[a],
                uvs[c] - uvs[a]
            );
            area += Vector3.Cross(toB, toC).Length();
            slope += new Vector2((toB * uvToC.X - toC * uvToB.X).Length(), (toB * uvToC.Y - toC * uvToB.Y).Length());
        }
        return area > 0 ? new Vector2(area) / slope : Vector2.PositiveInfinity;
    }

    /// <summary>
    /// The rows are where the plane's axes and origin land, so (1, 0) goes to origin + x. The unit
    /// normal in the third row keeps the matrix invertible.
    /// </summary>
    static Matrix4x4 Basis(Vector3 origin, Vector3 x, Vector3 y) =>
        Matrix4x4.Create(
            new Vector4(x, 0),
            new Vector4(y, 0),
            new Vector4(Vector3.Normalize(Vector3.Cross(x, y)), 0),
            new Vector4(origin, 1)
        );
}
