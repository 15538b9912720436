using System.Diagnostics;
using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>
/// The light that the screen sheds on either side of its column in a wide window: a small, blurred copy of it, stretched
/// over the whole width.
/// </summary>
sealed class Backdrop : IDisposable
{
    /// <summary>A screen is a new one when so much of it is drawn again at once.</summary>
    const float MostOfIt = 0.5f;

    /// <summary>The seconds that a screen has to move in before it is copied, and that its copy takes to appear.</summary>
    const float Arrival = 0.5f;

    /// <summary>Wider than tall, or a bright thing at the column's edge would seem cut off by it.</summary>
    static readonly SKSize Softness = new(16, 4);

    static readonly SKImageInfo Size = new(54, 96);
    static readonly SKColor Dimness = new(0x80, 0x88, 0xB8);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly SKPaint paint = new();
    SKImage former = Night();
    SKImage picture = Night();
    float takenAt;
    float? dueAt;

    /// <param name="changed">How much of the column was drawn again in this frame, as a share.</param>
    public void Draw(SKSurface surface, SKSizeI window, SKRectI column, float changed)
    {
        var now = (float)clock.Elapsed.TotalSeconds;
        if (changed > MostOfIt)
            dueAt ??= now + Arrival;
        if (now >= dueAt)
        {
            former.Dispose();
            (former, picture) = (picture, Take(surface, column));
            (takenAt, dueAt) = (now, null);
        }

        var arrived = Math.Min((now - takenAt) / Arrival, 1);
        if (arrived < 1)
            Stretch(former, 1);
        Stretch(picture, arrived);

        void Stretch(SKImage image, float opacity)
        {
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            var share = (float)column.Left / window.Width * Size.Width;
            var (left, right) = (
                new SKRect(0, 0, share, Size.Height),
                new SKRect(Size.Width - share, 0, Size.Width, Size.Height)
            );
            surface.Canvas.DrawImage(image, left, new SKRect(0, 0, column.Left, window.Height), Smooth, paint);
            surface.Canvas.DrawImage(
                image,
                right,
                new SKRect(column.Right, 0, window.Width, window.Height),
                Smooth,
                paint
            );
        }
    }

    public void Dispose()
    {
        paint.Dispose();
        picture.Dispose();
        former.Dispose();
    }

    static SKImage Night()
    {
        using var night = new SKBitmap(Size);
        night.Erase(new SKColor(0x0B, 0x10, 0x20));
        return SKImage.FromBitmap(night);
    }

    static SKImage Take(SKSurface surface, SKRectI column)
    {
        using var screen = surface.Snapshot(column);
        using var small = new SKBitmap(Size);
        using (var pixels = small.PeekPixels())
            screen.ScalePixels(pixels, Smooth);

        using var blur = SKImageFilter.CreateBlur(Softness.Width, Softness.Height, SKShaderTileMode.Clamp);
        using var dim = SKColorFilter.CreateBlendMode(Dimness, SKBlendMode.Modulate);
        using var soft = new SKPaint { ImageFilter = blur, ColorFilter = dim };
        using var result = SKSurface.Create(Size);
        result.Canvas.DrawBitmap(small, 0, 0, Smooth, soft);
        return result.Snapshot();
    }
}
