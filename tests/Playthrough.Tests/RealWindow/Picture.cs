/*
 * Reduces a screen to the mean colours of 27 by 48 cells, so that a rehearsal's screenshot can be
 * compared with a real window. Screenshots are decoded by SkiaSharp and window contents are read
 * through Xlib; both are brought to the same pixel format and go through one constructor.
 * Comparison then looks for the worst cell within an area.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>A screen as the mean colours of a coarse grid, which hides how two renderers differ and what glints or sways.</summary>
sealed class Picture
{
    const int Cell = 20;
    const float Tolerance = 26;

    readonly Vector3[,] cells = new Vector3[GameWindow.Width / Cell, GameWindow.Height / Cell];

    /// <summary>Takes rows from the top down, of four bytes a pixel with the colour first.</summary>
    Picture(byte[] pixels)
    {
        for (var y = 0; y < GameWindow.Height; y++)
        for (var x = 0; x < GameWindow.Width; x++)
        {
            var at = (y * GameWindow.Width + x) * 4;
            // Rows come from the top but cells count from the bottom, as points do: pixel row 0
            // gives (960 - 1 - 0) / 20 = 47, the topmost cell. Dividing by the 400 pixels of a
            // cell makes the sum a mean.
            cells[x / Cell, (GameWindow.Height - 1 - y) / Cell] +=
                new Vector3(pixels[at], pixels[at + 1], pixels[at + 2]) / (Cell * Cell);
        }
    }

    public static Picture Of(TestGame game, string name)
    {
        using var decoded = SKBitmap.Decode(game.Screenshot($"real-window/{name}"));
        using var image = decoded.Copy(Format.ColorType);
        return new(image.Bytes);
    }

    public static Picture OfWindow(nuint window) => new(Grab(window));

    public static string SaveWindow(nuint window)
    {
        var path = Artifacts.PathOf("screenshots", "real-window", $"stuck-{window}.png");
        using var image = SKImage.FromPixelCopy(Format, Grab(window));
        File.WriteAllBytes(path, image.Encode().ToArray());
        return path;
    }

    static SKImageInfo Format => new(GameWindow.Width, GameWindow.Height, SKColorType.Bgra8888, SKAlphaType.Opaque);

    /// <summary>
    /// One cell that is off by more than 26 in one colour is enough to fail. A cell counts if its
    /// centre lies in the area, which must hold at least one centre, as Max throws on nothing.
    /// </summary>
    public bool Resembles(Picture other, Rect area) => Distance(other, area) <= Tolerance;

    /// <summary>The greatest difference of one colour in one cell of the area.</summary>
    public float Distance(Picture other, Rect area) =>
        (
            from x in Enumerable.Range(0, cells.GetLength(0))
            from y in Enumerable.Range(0, cells.GetLength(1))
            where area.Contains(new Vector2(x + 0.5f, y + 0.5f) * Cell)
            let difference = Vector3.Abs(cells[x, y] - other.cells[x, y])
            select Math.Max(difference.X, Math.Max(difference.Y, difference.Z))
        ).Max();

    static byte[] Grab(nuint window)
    {
        const int wholePixels = 2;
        // In Xlib's XImage four ints, 16 bytes, come before the pointer to the pixels.
        const int dataOffset = 16;

        var pixels = new byte[Format.BytesSize];
        var display = XOpenDisplay(0);
        var image = XGetImage(display, window, 0, 0, GameWindow.Width, GameWindow.Height, nuint.MaxValue, wholePixels);
        Marshal.Copy(Marshal.ReadIntPtr(image, dataOffset), pixels, 0, pixels.Length);
        // Frees the pixels too, so they are copied out first.
        _ = XDestroyImage(image);
        _ = XCloseDisplay(display);
        return pixels;
    }

    [DllImport("libX11.so.6")]
    static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    static extern nint XGetImage(
        nint display,
        nuint window,
        int x,
        int y,
        int width,
        int height,
        nuint planes,
        int format
    );

    [DllImport("libX11.so.6")]
    static extern int XDestroyImage(nint image);

    [DllImport("libX11.so.6")]
    static extern int XCloseDisplay(nint display);
}
