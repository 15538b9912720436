namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A component that cameras draw with a material.</summary>
public abstract class Renderer : Component, IDrawable
{
    Material? ownMaterial;
    PropertyBlock? block;

    public string SortingLayer { get; set; } = SortingLayers.Default;
    public int SortingOrder { get; set; }

    /// <summary>Leaves the drawing to the canvas above it, in hierarchy order among that canvas's graphics.</summary>
    public bool DrawnByCanvas { get; set; }

    /// <summary>The material in use, which other renderers may be using too.</summary>
    public Material? SharedMaterial { get; set; }

    /// <summary>A material for this renderer alone: the first read copies the shared one. The copy ends with the renderer.</summary>
    public Material Material
    {
        get
        {
            if (ownMaterial is null || ownMaterial != SharedMaterial)
                SharedMaterial = ownMaterial = SharedMaterial is null ? new Material() : new Material(SharedMaterial);
            return ownMaterial;
        }
        set => SharedMaterial = value;
    }

    /// <summary>The box around what is drawn, in world space.</summary>
    public virtual Bounds Bounds => ToWorld(LocalBounds);

    public virtual Vector3 SortingPosition => Vector3.Transform(LocalBounds.Centre, Transform.LocalToWorld);

    protected abstract Bounds LocalBounds { get; }

    /// <summary>Copies this renderer's overrides into a block.</summary>
    public void GetPropertyBlock(PropertyBlock destination) => destination.CopyInputs(block);

    /// <summary>Replaces this renderer's overrides with a copy of a block's, or with none.</summary>
    public void SetPropertyBlock(PropertyBlock? source) => (block ??= new PropertyBlock()).CopyInputs(source);

    public virtual bool IsSeenBy(Camera? camera) =>
        !DrawnByCanvas && camera is not null && camera.Sees(SceneObject.Layer) && camera.Reaches(Bounds);

    public abstract void Draw(DrawContext context);

    protected override void OnDestroyed() => ownMaterial?.Destroy();

    private protected Look LookIn(DrawContext context, Colour colour, Texture? texture = null) =>
        new(colour, texture, context.OverrideMaterial ?? SharedMaterial, block);

    Bounds ToWorld(Bounds local)
    {
        var matrix = Transform.LocalToWorld;
        var size =
            Vector3.Abs(matrix.X.AsVector3()) * local.Size.X
            + Vector3.Abs(matrix.Y.AsVector3()) * local.Size.Y
            + Vector3.Abs(matrix.Z.AsVector3()) * local.Size.Z;
        return new Bounds(Vector3.Transform(local.Centre, matrix), size);
    }
}
