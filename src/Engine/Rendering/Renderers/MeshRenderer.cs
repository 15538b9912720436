/*
 * Places the mesh by its own transform and leaves the projecting and culling to the context.
 */
namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Draws a mesh. Without a mesh or a material it draws nothing.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>
    /// Made at the first draw of a mesh whose Flat is null, then reused for later ones.
    /// </summary>
    MeshProjection? projection;

    public Mesh? Mesh { get; set; }

    protected override Bounds LocalBounds => Mesh?.Bounds ?? default;

    public override void Draw(DrawContext context)
    {
        var look = LookIn(context, Colour.White);
        if (Mesh is null || look.Material is null)
            return;

        context.SetTransform(Transform.LocalToWorld);
        context.DrawMesh(Mesh, look, look.Cull, Mesh.Flat is null ? projection ??= new MeshProjection() : null);
    }
}
