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

    /// <summary>The left side, of which the right is the mirror image.</summary>
    static readonly SKImageInfo Side = new(192, 320);

    static readonly SKColor Dark = new(0x05, 0x08, 0x14);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly SKSamplingOptions Smoother = new(SKCubicResampler.Mitchell);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly SKPaint paint = new();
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

        void Stretch(SKImage side, float opacity)
        {
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            Place(side, 0, column.Left + lap);
            Place(side, window.Width, column.Right - lap);
        }

        void Place(SKImage side, float far, float near)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(far, 0);
            surface.Canvas.Scale((near - far) / Side.Width, (float)window.Height / Side.Height);
            surface.Canvas.DrawImage(side, SKRect.Create(Side.Width, Side.Height), Smooth, paint);
            surface.Canvas.Restore();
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
        using var night = new SKBitmap(Side);
        night.Erase(new SKColor(0x0B, 0x10, 0x20));
        return SKImage.FromBitmap(night);
    }

    static SKImage Take(SKSurface surface, SKRectI column, float lap)
    {
        // So dark a picture shows stripes, unless it is made of finer colours and then dithered.
        using var fine = SKSurface.Create(Side.WithColorType(SKColorType.RgbaF16));
        var canvas = fine.Canvas;
        var margin = (int)MathF.Ceiling(Margin * column.Width);
        Spread(column.Left, SKBlendMode.Src);

        // Neither a sheet's bright rim nor something that just flies past one margin must shine on.
        Spread(column.Left + 3 * margin, SKBlendMode.Darken);
        Spread(column.Right - margin, SKBlendMode.Darken);

        Shade(Dark, Side.Width, SKBlendMode.SrcOver, 250, 200, 100);
        Shade(SKColors.White, lap * Side.Width / (column.Left + lap), SKBlendMode.DstIn, 255, 90, 0);
        using var side = fine.Snapshot();
        using var shader = side.ToShader();
        using var dither = new SKPaint { Shader = shader, IsDither = true };
        using var result = SKSurface.Create(Side);
        result.Canvas.DrawPaint(dither);
        return result.Snapshot();

        void Spread(int from, SKBlendMode mode)
        {
            using var strip = surface.Snapshot(SKRectI.Create(from, column.Top, margin, column.Height));
            using var colours = new SKBitmap(Colours);
            using (var pixels = colours.PeekPixels())
                strip.ScalePixels(pixels, Smooth);
            using var image = SKImage.FromBitmap(colours);
            using var brush = new SKPaint { BlendMode = mode };
            canvas.DrawImage(image, SKRect.Create(Side.Width, Side.Height), Smoother, brush);
        }

        // Goes through some degrees of opacity on the last stretch before the column.
        void Shade(SKColor colour, float reach, SKBlendMode mode, params byte[] alphas)
        {
            using var gradient = SKShader.CreateLinearGradient(
                new(Side.Width - reach, 0),
                new(Side.Width, 0),
                [.. alphas.Select(colour.WithAlpha)],
                SKShaderTileMode.Clamp
            );
            using var brush = new SKPaint { Shader = gradient, BlendMode = mode };
            canvas.DrawPaint(brush);
        }
    }
}
