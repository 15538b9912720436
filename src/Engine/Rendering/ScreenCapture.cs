using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Pictures of the screen as it is now.</summary>
public static class ScreenCapture
{
    /// <summary>Draws the screen into a new texture, which the caller destroys.</summary>
    public static Texture Capture()
    {
        var texture = new RenderTexture(Screen.Width, Screen.Height) { Name = "Screen capture" };
        RenderSystem.Current.DrawScreen(texture.BeginDrawing(), new SKRectI(0, 0, texture.Width, texture.Height));
        return texture;
    }

    public static void SavePng(string path)
    {
        var picture = Capture();
        picture.SavePng(path);
        picture.Destroy();
    }
}
