using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>A way of getting a drawn frame into the window.</summary>
interface IPresenter : IDisposable
{
    /// <summary>
    /// The surface to draw the next frame on, which still shows the last one unless the size is new; none when the window
    /// cannot be drawn on just now.
    /// </summary>
    SKSurface? BeginFrame(SKSizeI size);

    void Present();
}
