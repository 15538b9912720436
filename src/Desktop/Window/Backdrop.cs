using System.Diagnostics;
using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>
/// What lies on either side of the screen's column in a wide window: the mirror image of the column's edge, blurred, which
/// sinks into the dark with the distance. It laps a little over the column, so that what runs to the edge fades out there.
/// </summary>
sealed class Backdrop : IDisposable
{
    /// <summary>A screen is a new one when so much of it is drawn again at once.</summary>
    const float MostOfIt = 0.5f;

    /// <summary>The seconds that a screen has to move in before it is copied, and that its copy takes to appear.</summary>
    const float Arrival = 0.25f;

    /// <summary>The seconds from one copy to the next while all of the column keeps moving, as a copy takes a moment to make.</summary>
    const float Pause = 0.5f;

    /// <summary>How much of the column is spread over a side. What lies farther in would only be guessed at.</summary>
    const float Edge = 0.25f;

    /// <summary>How far the sides lap over the column, as a share of its width. Nothing is to be read or clicked there.</summary>
    const float Lap = 0.035f;

    /// <summary>Buttons and other lights of the screen must not shine beside it, so the blur is a tall one.</summary>
    static readonly SKSize Softness = new(9, 30);

    /// <summary>How far the column's margin, where no button shines, is spread beside it, as shares of the column's width, and how softly.</summary>
    const float Margin = 0.045f;
    const float Reach = 0.2f;
    static readonly SKSize Haze = new(1, 12);

    /// <summary>The sizes of the small copy, and of the picture that is made of it: both sides, which meet at the column.</summary>
    static readonly SKImageInfo Copy = new(108, 192);
    static readonly SKImageInfo Sides = new(256, 192);

    static readonly SKColor Dark = new(0x05, 0x08, 0x14);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly SKPaint paint = new() { IsDither = true };
    SKImage former = Night();
    SKImage picture = Night();
    float takenAt;
    float? dueAt;

    /// <param name="changed">How much of the column was drawn again in this frame, as a share.</param>
    public void Draw(SKSurface surface, SKSizeI window, SKRectI column, float changed)
    {
        var (now, lap) = ((float)clock.Elapsed.TotalSeconds, Lap * column.Width);
        if (changed > MostOfIt)
            dueAt ??= Math.Max(now + Arrival, takenAt + Pause);
        if (now >= dueAt)
        {
            former.Dispose();
            (former, picture) = (picture, Take(surface, column, lap));
            (takenAt, dueAt) = (now, null);
        }

        var arrived = Math.Min((now - takenAt) / Arrival, 1);
        if (arrived < 1)
            Stretch(former, 1);
        Stretch(picture, arrived);

        void Stretch(SKImage image, float opacity)
        {
            var seam = Sides.Width / 2f;
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            surface.Canvas.DrawImage(
                image,
                new SKRect(0, 0, seam, Sides.Height),
                new SKRect(0, 0, column.Left + lap, window.Height),
                Smooth,
                paint
            );
            surface.Canvas.DrawImage(
                image,
                new SKRect(seam, 0, Sides.Width, Sides.Height),
                new SKRect(column.Right - lap, 0, window.Width, window.Height),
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
        using var night = new SKBitmap(Sides);
        night.Erase(new SKColor(0x0B, 0x10, 0x20));
        return SKImage.FromBitmap(night);
    }

    static SKImage Take(SKSurface surface, SKRectI column, float lap)
    {
        using var screen = surface.Snapshot(column);
        using var small = new SKBitmap(Copy);
        using (var pixels = small.PeekPixels())
            screen.ScalePixels(pixels, Smooth);

        using var result = SKSurface.Create(Sides);
        var (canvas, seam) = (result.Canvas, Sides.Width / 2f);
        Mirror(stretch: seam / (Edge * Copy.Width), Softness);

        // The margin goes on for a while before it is lost in that.
        var scale = seam / (column.Left + lap);
        canvas.SaveLayer();
        Mirror(stretch: Reach / Margin * scale * column.Width / Copy.Width, Haze);
        Fade(Reach * column.Width * scale, 0, 90, 255, 90, 0);
        canvas.Restore();

        using var dusk = Across(Dark, seam, 245, 170, 40, 170, 245);
        using var shade = new SKPaint { Shader = dusk };
        canvas.DrawPaint(shade);
        Fade(lap * scale, 255, 90, 0, 90, 255);
        return result.Snapshot();

        void Mirror(float stretch, SKSize softness)
        {
            using var blur = SKImageFilter.CreateBlur(softness.Width, softness.Height, SKShaderTileMode.Clamp);
            using var soft = new SKPaint { ImageFilter = blur };
            foreach (var (left, edge) in new[] { (0f, 0f), (seam, Copy.Width) })
            {
                canvas.Save();
                canvas.ClipRect(SKRect.Create(left, 0, seam, Sides.Height));
                canvas.Translate(seam, 0);
                canvas.Scale(-stretch, 1);
                canvas.DrawBitmap(small, -edge, 0, Smooth, soft);
                canvas.Restore();
            }
        }

        void Fade(float reach, params byte[] alphas)
        {
            using var shader = Across(SKColors.White, reach, alphas);
            using var fade = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstIn };
            canvas.DrawPaint(fade);
        }
    }

    /// <summary>Goes through some degrees of opacity, from so far left of the seam to as far right of it.</summary>
    static SKShader Across(SKColor colour, float reach, params byte[] alphas) =>
        SKShader.CreateLinearGradient(
            new(Sides.Width / 2f - reach, 0),
            new(Sides.Width / 2f + reach, 0),
            [.. alphas.Select(colour.WithAlpha)],
            SKShaderTileMode.Clamp
        );
}
