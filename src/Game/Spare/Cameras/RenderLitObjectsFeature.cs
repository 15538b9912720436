namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>Draws the objects of some layers once more, all with one material.</summary>
public sealed class RenderLitObjectsFeature : RenderFeature
{
    public Settings settings = new();

    LitObjectsPass? pass;

    public override void Create() =>
        pass = settings.sharedMaterial.Exists()
            ? new LitObjectsPass(settings.renderLayer, settings.sharedMaterial)
            : null;

    public override void AddRenderPasses(CameraFrame frame)
    {
        if (pass is not null)
            frame.Enqueue(pass);
    }

    /// <summary>The mask of the layers to draw, and the material to draw them with.</summary>
    public sealed class Settings
    {
        public int renderLayer;
        public Material? sharedMaterial;
    }

    sealed class LitObjectsPass(int layerMask, Material overrideMaterial)
        : RenderPass("Render Lit Objects", RenderPassEvent.AfterOpaques)
    {
        public override void Execute(CameraFrame frame) => frame.DrawRenderers(layerMask, overrideMaterial);
    }
}
