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

    /// <summary>The left side, of which the right is the mirror image. So dark a picture shows stripes unless its colours are finer than the screen's.</summary>
    static readonly SKImageInfo Side = new(128, 96, SKColorType.RgbaF16);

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

        void Stretch(SKShader side, float opacity)
        {
            paint.Shader = side;
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            Place(0, column.Left + lap);
            Place(window.Width, column.Right - lap);
        }

        void Place(float far, float near)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(far, 0);
            surface.Canvas.Scale((near - far) / Side.Width, (float)window.Height / Side.Height);
            surface.Canvas.DrawRect(0, 0, Side.Width, Side.Height, paint);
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
        using var result = SKSurface.Create(Side);
        var canvas = result.Canvas;
        var margin = (int)MathF.Ceiling(Margin * column.Width);
        Spread(column.Left, SKBlendMode.Src);

        // Something bright that just flies past one margin must not shine on.
        Spread(column.Right - margin, SKBlendMode.Darken);

        Shade(Dark, Side.Width, SKBlendMode.SrcOver, 245, 170, 40);
        Shade(SKColors.White, lap * Side.Width / (column.Left + lap), SKBlendMode.DstIn, 255, 90, 0);
        using var side = result.Snapshot();
        return side.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);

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
            using var shader = SKShader.CreateLinearGradient(
                new(Side.Width - reach, 0),
                new(Side.Width, 0),
                [.. alphas.Select(colour.WithAlpha)],
                SKShaderTileMode.Clamp
            );
            using var brush = new SKPaint { Shader = shader, BlendMode = mode };
            canvas.DrawPaint(brush);
        }
    }
}
