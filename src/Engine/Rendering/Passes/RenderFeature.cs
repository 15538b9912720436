namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The usual points in a camera's drawing at which a pass runs.</summary>
public enum RenderPassEvent
{
    AfterOpaques = 300,
    BeforeTransparents = 450,
    AfterTransparents = 500,
    AfterRendering = 1000,
}

/// <summary>An extra step in drawing a camera. Everything that cameras draw counts as transparent.</summary>
public abstract class RenderPass(string name, RenderPassEvent passEvent)
{
    public string Name { get; } = name;
    public RenderPassEvent Event { get; } = passEvent;

    public abstract void Execute(CameraFrame frame);
}

/// <summary>Adds passes to the cameras of its choice, once it is given to <see cref="RenderSystem.AddFeature"/>.</summary>
public abstract class RenderFeature : IDisposable
{
    /// <summary>Makes the passes, once.</summary>
    public abstract void Create();

    /// <summary>Enqueues the passes that this camera needs in this frame.</summary>
    public abstract void AddRenderPasses(CameraFrame frame);

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
