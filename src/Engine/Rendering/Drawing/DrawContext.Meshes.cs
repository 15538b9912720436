using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class DrawContext
{
    /// <summary>Draws both sides of a mesh. Keep the mesh from frame to frame: it holds what was prepared for it.</summary>
    public void DrawMesh(Mesh mesh, Colour colour, Material? material = null, Texture? texture = null) =>
        DrawMesh(mesh, new Look(colour, texture, material), CullMode.Off, null);

    internal void DrawMesh(Mesh mesh, in Look look, CullMode cull, MeshProjection? projection)
    {
        if (cull != CullMode.Off && IsMirrored)
            cull = cull == CullMode.Back ? CullMode.Front : CullMode.Back;

        if (mesh.Flat is { } flat)
            DrawFlat(flat, look, cull);
        else
            DrawInPixels((projection ?? mesh.Projection).Project(mesh, localToPixels, cull), look);
    }

    /// <summary>Where a world point falls on the surface; false when it is behind the camera.</summary>
    internal bool TryProject(Vector3 world, out Vector2 pixel)
    {
        var point = Vector4.Transform(world, WorldToPixels);
        pixel = point.AsVector2() / point.W;
        return point.W >= NearestW;
    }

    /// <summary>Draws triangles that are already projected. Scattered ones leave most of the space between them alone.</summary>
    internal void DrawInPixels(TriangleBatch batch, in Look look, bool isScattered = false)
    {
        if (batch.Count > 0 && TryTint(look, smoothEdges: false, out var ink))
            List.AddTriangles(batch, SKMatrix.Identity, Shade(ink, look, null), isScattered);
    }

    static Vector2 ShownSize(FlatMesh flat, in SKMatrix matrix) =>
        flat.TextureSpan * ShownSize(Rect.Unit, Rect.Unit, matrix).X;

    void DrawFlat(FlatMesh flat, in Look look, CullMode cull)
    {
        var matrix = Flatten(flat.PlaneToMesh * localToPixels);
        if (cull == (ShowsUpright(matrix) == flat.IsUpright ? CullMode.Front : CullMode.Back))
            return;

        if (flat.Triangles is null)
            DrawRect(Rect.Unit, flat.Uv, look, matrix);
        else if (
            List.BoundsOf(flat.Triangles.Summary.Area, matrix).Width > 0
            && TryTint(look, smoothEdges: false, out var ink)
        )
            List.AddTriangles(flat.Triangles, matrix, Shade(ink, look, ShownSize(flat, matrix)), isScattered: false);
    }
}
