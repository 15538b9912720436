using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A texture that cameras and passes draw into. It takes no memory until it is used.</summary>
public sealed class RenderTexture : Texture
{
    SKSurface? surface;
    SKImage? snapshot;

    public RenderTexture(int width, int height)
        : base(width, height) => Mipmaps = false;

    public override SKImage? Image => IsDestroyed ? null : snapshot ??= Surface.Snapshot();

    SKSurface Surface => surface ??= Graphics.CreateSurface(this);

    public override void Destroy()
    {
        base.Destroy();
        snapshot?.Dispose();
        surface?.Dispose();
        snapshot = null;
        surface = null;
    }

    /// <summary>Empties the texture and returns the surface to draw its new content on.</summary>
    internal SKSurface BeginDrawing()
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        DropSnapshot();
        Surface.Canvas.ResetMatrix();
        Surface.Canvas.Clear();
        return Surface;
    }

    /// <summary>A snapshot that outlives a change makes the surface copy itself, and shows the old content.</summary>
    internal void DropSnapshot()
    {
        Changed();
        snapshot?.Dispose();
        snapshot = null;
    }
}
