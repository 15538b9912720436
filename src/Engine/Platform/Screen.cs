namespace Games.Quillmoor.Engine.Platform;

/// <summary>The running application's display, in pixels from its lower left corner.</summary>
public static class Screen
{
    public static Vector2 Size => Display.Size;
    public static int Width => Display.Size.X;
    public static int Height => Display.Size.Y;
    public static Rect SafeArea => Display.SafeArea;
    public static IReadOnlyList<Rect> Cutouts => Display.Cutouts;
    public static float Dpi => Display.Dpi;

    static IDisplay Display => Application.Current.Platform.Display;
}
