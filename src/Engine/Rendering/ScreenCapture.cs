using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Pictures of the screen as it is now.</summary>
public static class ScreenCapture
{
    /// <summary>Draws the screen into a new texture, which the caller destroys.</summary>
    /// <param name="belowLayer">The sorting layer to leave out with all above it, or null to draw them all.</param>
    public static Texture Capture(string? belowLayer = null)
    {
        var texture = new RenderTexture(Screen.Width, Screen.Height) { Name = "Screen capture" };
        var area = new SKRectI(0, 0, texture.Width, texture.Height);
        RenderSystem.Current.DrawScreen(texture.BeginDrawing(), area, belowLayer);
        return texture;
    }

    public static void SavePng(string path)
    {
        var picture = Capture();
        picture.SavePng(path);
        picture.Destroy();
    }
}
