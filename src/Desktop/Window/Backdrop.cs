using System.Diagnostics;
using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>
/// What lies on either side of the screen's column in a wide window: the mirror image of the column's edge, blurred, which
/// sinks into the dark with the distance. Whatever runs to the column's edge fades out over it, and so never ends there.
/// </summary>
sealed class Backdrop : IDisposable
{
    /// <summary>A screen is a new one when so much of it is drawn again at once.</summary>
    const float MostOfIt = 0.5f;

    /// <summary>The seconds that a screen has to move in before it is copied, and that its copy takes to appear.</summary>
    const float Arrival = 0.5f;

    /// <summary>How much of the column is spread over a side. What lies farther in would only be guessed at.</summary>
    const float Edge = 0.25f;

    const float Softness = 9;

    /// <summary>
    /// The outermost strip of the column, and how far out it is drawn to fade: both as shares of the column's width. In a
    /// wider strip there would be the frames of boards and dialogs, which would be seen twice.
    /// </summary>
    const float Rim = 0.008f;
    const float Fringe = 0.08f;

    /// <summary>The sizes of the small copy, and of the picture that is made of it: both sides, which meet at the column.</summary>
    static readonly SKImageInfo Copy = new(108, 192);
    static readonly SKImageInfo Sides = new(128, 192);

    /// <summary>The size of the picture in which a strip is made to fade. It is small, as this is done for every frame.</summary>
    static readonly SKImageInfo Strip = new(8, 512, SKColorType.Rgba8888);

    static readonly SKColor Dark = new(0x05, 0x08, 0x14);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly SKPaint paint = new() { IsDither = true };
    readonly SKPaint fade = new() { BlendMode = SKBlendMode.DstIn, Shader = FadeOut() };
    readonly SKSurface strip = Graphics.Device is { } device
        ? SKSurface.Create(device, budgeted: true, Strip)
        : SKSurface.Create(Strip);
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

        var (fringe, spread) = (Fringe * column.Width, Strip.Width / Rim);
        Fray(column.Left, -fringe, new(0, 0, spread, Strip.Height));
        Fray(column.Right, fringe, new(spread, 0, 0, Strip.Height));

        void Stretch(SKImage image, float opacity)
        {
            var seam = Sides.Width / 2f;
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            surface.Canvas.DrawImage(
                image,
                new SKRect(0, 0, seam, Sides.Height),
                new SKRect(0, 0, column.Left, window.Height),
                Smooth,
                paint
            );
            surface.Canvas.DrawImage(
                image,
                new SKRect(seam, 0, Sides.Width, Sides.Height),
                new SKRect(column.Right, 0, window.Width, window.Height),
                Smooth,
                paint
            );
        }

        void Fray(float edge, float reach, SKRect screen)
        {
            RenderSystem.Current.RepeatWindow(strip.Canvas, screen);
            strip.Canvas.DrawPaint(fade);

            var canvas = surface.Canvas;
            canvas.Save();
            canvas.Translate(edge, 0);
            canvas.Scale(reach / Strip.Width, (float)window.Height / Strip.Height);
            strip.Draw(canvas, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), null);
            canvas.Restore();
        }
    }

    public void Dispose()
    {
        strip.Dispose();
        fade.Dispose();
        paint.Dispose();
        picture.Dispose();
        former.Dispose();
    }

    static SKShader FadeOut() =>
        SKShader.CreateLinearGradient(
            new(0, 0),
            new(Strip.Width, 0),
            [.. new byte[] { 255, 90, 0 }.Select(SKColors.White.WithAlpha)],
            SKShaderTileMode.Clamp
        );

    static SKImage Night()
    {
        using var night = new SKBitmap(Sides);
        night.Erase(new SKColor(0x0B, 0x10, 0x20));
        return SKImage.FromBitmap(night);
    }

    static SKImage Take(SKSurface surface, SKRectI column)
    {
        using var screen = surface.Snapshot(column);
        using var small = new SKBitmap(Copy);
        using (var pixels = small.PeekPixels())
            screen.ScalePixels(pixels, Smooth);

        using var blur = SKImageFilter.CreateBlur(Softness, Softness, SKShaderTileMode.Clamp);
        using var soft = new SKPaint { ImageFilter = blur };
        using var result = SKSurface.Create(Sides);
        var (canvas, seam) = (result.Canvas, Sides.Width / 2f);
        Mirror(new(0, 0, seam, Sides.Height), edge: 0);
        Mirror(new(seam, 0, Sides.Width, Sides.Height), edge: Copy.Width);

        using var dusk = SKShader.CreateLinearGradient(
            new(0, 0),
            new(Sides.Width, 0),
            [.. new byte[] { 245, 170, 40, 170, 245 }.Select(Dark.WithAlpha)],
            SKShaderTileMode.Clamp
        );
        using var shade = new SKPaint { Shader = dusk };
        canvas.DrawPaint(shade);
        return result.Snapshot();

        void Mirror(SKRect side, float edge)
        {
            canvas.Save();
            canvas.ClipRect(side);
            canvas.Translate(seam, 0);
            canvas.Scale(-seam / (Edge * Copy.Width), 1);
            canvas.DrawBitmap(small, -edge, 0, Smooth, soft);
            canvas.Restore();
        }
    }
}
