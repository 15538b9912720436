namespace Games.Quillmoor.Engine.Rendering;

/// <summary>One camera's turn at drawing, as features and passes see it.</summary>
public sealed class CameraFrame
{
    readonly List<RenderPass> passes = [];
    readonly DrawContext context;
    readonly DrawList drawables;

    internal CameraFrame(DrawContext context, DrawList drawables) =>
        (this.context, this.drawables) = (context, drawables);

    public Camera Camera => context.Camera!;

    /// <summary>The camera whose stack this one is drawn in; none for a base camera.</summary>
    public Camera? BaseCamera { get; private set; }

    public void Enqueue(RenderPass pass)
    {
        var index = passes.Count;
        while (index > 0 && passes[index - 1].Event > pass.Event)
            index--;
        passes.Insert(index, pass);
    }

    /// <summary>Draws the camera's renderers on some object layers, in their usual order, with another material.</summary>
    public void DrawRenderers(int layerMask, Material material)
    {
        context.OverrideMaterial = material;
        drawables.Draw(context, layerMask);
        context.OverrideMaterial = null;
    }

    /// <summary>Blurs what has been drawn so far into a texture.</summary>
    public void BlurInto(RenderTexture destination, Blur blur) => context.BlurInto(destination, blur);

    internal void Draw(Camera? baseCamera, List<RenderFeature> features)
    {
        BaseCamera = baseCamera;
        passes.Clear();
        foreach (var feature in features)
            feature.AddRenderPasses(this);

        drawables.Sort(Camera);
        var next = 0;
        for (; next < passes.Count && passes[next].Event <= RenderPassEvent.BeforeTransparents; next++)
            passes[next].Execute(this);
        drawables.Draw(context);
        for (; next < passes.Count; next++)
            passes[next].Execute(this);
    }
}
