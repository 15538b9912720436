/*
 * Crops parts of the screen, saves each crop at once as a file of its own, and lays the crops out
 * in rows on pages. Add keeps the pictures until a page is full, and SavePage then draws them
 * under their names, disposes them and starts afresh. The last page is written only by Dispose, so
 * a sheet has to be disposed once its pictures are in.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Saves the pictures of one feature, each on its own and all side by side under their names.</summary>
sealed class ContactSheet(string feature) : IDisposable
{
    const int Width = 1680;
    const int TallestPage = 1500;
    const int Gutter = 12;
    const int CaptionHeight = 22;
    const int NarrowestCell = 200;

    readonly List<(string Name, SKImage Picture, SKPointI Place)> page = [];
    /// <summary>
    /// The corner of the next cell, with its caption on top; the field below it holds where a new
    /// row would start, under the tallest cell so far.
    /// </summary>
    SKPointI next = new(Gutter, Gutter);
    int bottom;
    int pages;

    /// <summary>Takes a part of the screen as it is now.</summary>
    public void Add(string name, Rect area)
    {
        var screen = ScreenCapture.Capture();
        // Screen areas are measured up from the bottom edge, but images down from the top: on a
        // screen 800 high, an area that ends at 700 starts 100 down.
        var crop = SKRectI.Round(SKRect.Create(area.X, screen.Height - area.YMax, area.Width, area.Height));
        // An empty area still gives one pixel, since no surface can be made without a size.
        // Shifting the whole screen by the crop's corner leaves just the wanted part on the
        // canvas.
        var picture = Paint(
            Math.Max(1, crop.Width),
            Math.Max(1, crop.Height),
            canvas => canvas.DrawImage(screen.Image, -crop.Left, -crop.Top, SKSamplingOptions.Default)
        );
        screen.Destroy();
        // Whatever is not a letter or digit becomes a dash: "Turned by -30" is saved as
        // "Turned-by--30.png".
        Save(
            picture,
            feature,
            $"{string.Concat(name.Select(letter => char.IsLetterOrDigit(letter) ? letter : '-'))}.png"
        );

        if (next.X + picture.Width + Gutter > Width)
            next = new SKPointI(Gutter, bottom);
        // Starting a page also resets the place, so this comes before the picture is added. A
        // picture too tall for any page finds nothing to save and gets a page of its own height.
        if (next.Y + picture.Height > TallestPage)
            SavePage();

        page.Add((name, picture, next));
        bottom = Math.Max(bottom, next.Y + CaptionHeight + picture.Height + Gutter);
        // Narrow pictures still take a cell of 200, to leave room for the name: one 150 wide moves
        // the next by 212.
        next.X += Math.Max(NarrowestCell, picture.Width) + Gutter;
    }

    public void Dispose() => SavePage();

    static SKImage Paint(int width, int height, Action<SKCanvas> paint)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        paint(surface.Canvas);
        return surface.Snapshot();
    }

    static void Save(SKImage image, params string[] path)
    {
        var file = Artifacts.PathOf(["gallery", .. path]);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var data = image.Encode();
        File.WriteAllBytes(file, data.ToArray());
    }

    void SavePage()
    {
        if (page.Count == 0)
            return;

        using var font = new SKFont(Font.Regular.Typeface, 13);
        using var ink = new SKPaint { Color = SKColors.White };
        using var sheet = Paint(
            Width,
            bottom,
            canvas =>
            {
                canvas.Clear(new SKColor(48, 48, 52));
                foreach (var (name, picture, place) in page)
                {
                    canvas.DrawText(name, place.X, place.Y + 14, SKTextAlign.Left, font, ink);
                    canvas.DrawImage(picture, place.X, place.Y + CaptionHeight, SKSamplingOptions.Default);
                    picture.Dispose();
                }
            }
        );
        Save(sheet, $"{feature}-{++pages}.png");
        page.Clear();
        (next, bottom) = (new SKPointI(Gutter, Gutter), 0);
    }
}
