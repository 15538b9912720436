using System.Diagnostics;
using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>
/// What lies on either side of the screen's column in a wide window: the colours of the column's margin, which sink into the
/// dark with the distance. It laps a little over the column, so that what runs to the edge fades out there.
/// </summary>
sealed class Backdrop : IDisposable
{
    /// <summary>A screen is a new one when so much of it is drawn again at once.</summary>
    const float MostOfIt = 0.5f;

    /// <summary>The seconds that a screen has to move in before it is copied, and that its copy takes to appear.</summary>
    const float Arrival = 0.25f;

    /// <summary>The seconds from one copy to the next while all of the column keeps moving, as a copy takes a moment to make.</summary>
    const float Pause = 0.5f;

    /// <summary>How far the sides lap over the column, as a share of its width. Nothing is to be read or clicked there.</summary>
    const float Lap = 0.035f;

    /// <summary>How much of the column is spread over a side, as a share of its width. Farther in shine frames and buttons.</summary>
    const float Margin = 0.0075f;

    /// <summary>The few colours that are taken from a margin, one below the other.</summary>
    static readonly SKImageInfo Colours = new(1, 8);

    /// <summary>Both sides, which meet at the column. So dark a picture shows stripes unless its colours are finer than the screen's.</summary>
    static readonly SKImageInfo Sides = new(256, 96, SKColorType.RgbaF16);

    static readonly SKColor Dark = new(0x05, 0x08, 0x14);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly SKSamplingOptions Smoother = new(SKCubicResampler.Mitchell);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly SKPaint paint = new() { IsDither = true };
    SKShader former = Night();
    SKShader picture = Night();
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

        void Stretch(SKShader sides, float opacity)
        {
            paint.Shader = sides;
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            Side(0, 0, column.Left + lap);
            Side(Sides.Width / 2f, column.Right - lap, window.Width);
        }

        void Side(float half, float left, float right)
        {
            var part = SKRect.Create(half, 0, Sides.Width / 2f, Sides.Height);
            surface.Canvas.Save();
            surface.Canvas.Translate(left, 0);
            surface.Canvas.Scale((right - left) / part.Width, window.Height / part.Height);
            surface.Canvas.Translate(-half, 0);
            surface.Canvas.DrawRect(part, paint);
            surface.Canvas.Restore();
        }
    }

    public void Dispose()
    {
        paint.Dispose();
        picture.Dispose();
        former.Dispose();
    }

    static SKShader Night() => SKShader.CreateColor(new SKColor(0x0B, 0x10, 0x20));

    static SKShader Take(SKSurface surface, SKRectI column, float lap)
    {
        using var result = SKSurface.Create(Sides);
        var (canvas, seam) = (result.Canvas, Sides.Width / 2f);
        var margin = (int)MathF.Ceiling(Margin * column.Width);
        Spread(column.Left, 0);
        Spread(column.Right - margin, seam);

        using var dusk = Across(Dark, seam, 245, 170, 40, 170, 245);
        using var shade = new SKPaint { Shader = dusk };
        canvas.DrawPaint(shade);
        Fade(lap * seam / (column.Left + lap), 255, 90, 0, 90, 255);
        using var sides = result.Snapshot();
        return sides.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);

        void Spread(int from, float to)
        {
            using var strip = surface.Snapshot(SKRectI.Create(from, column.Top, margin, column.Height));
            using var colours = new SKBitmap(Colours);
            using (var pixels = colours.PeekPixels())
                strip.ScalePixels(pixels, Smooth);
            using var image = SKImage.FromBitmap(colours);
            canvas.DrawImage(image, SKRect.Create(to, 0, seam, Sides.Height), Smoother);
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
