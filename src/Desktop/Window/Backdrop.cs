using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>
/// What lies on either side of the screen's column in a wide window: the colours of the column's margins, which sink into the
/// dark with the distance. It laps a little over the column, so that what runs to the edge fades out there.
/// </summary>
sealed class Backdrop : IDisposable
{
    /// <summary>How far the sides lap over the column, as a share of its width. Nothing is to be read or clicked there.</summary>
    const float Lap = 0.035f;

    /// <summary>How much of the column is spread over a side, as a share of its width. Farther in shine frames and buttons.</summary>
    const float Margin = 0.0075f;

    /// <summary>The few colours that are taken from the margins, one below the other.</summary>
    static readonly SKRect Colours = SKRect.Create(1, 8);

    /// <summary>The left side, of which the right is the mirror image.</summary>
    static readonly SKRect Side = SKRect.Create(192, 320);

    static readonly SKColor Dark = new(0x05, 0x08, 0x14);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly SKSamplingOptions Smoother = new(SKCubicResampler.Mitchell);

    readonly SKSurface colours = CreateSurface(Colours);
    readonly SKSurface side = CreateSurface(Side);
    SKRectI paintedFor;

    /// <param name="changed">The part of the surface to which all changes since the last frame are confined.</param>
    public void Draw(SKSurface surface, SKSizeI window, SKRectI column, SKRect changed)
    {
        var (lap, margin) = (Lap * column.Width, (int)MathF.Ceiling(Margin * column.Width));
        var inner = column.Left + 3 * margin;
        var isCalm = changed.Left >= inner + margin && changed.Right <= column.Right - margin;
        if (column != paintedFor || (changed.Width > 0 && !isCalm))
        {
            Take(column.Left, SKBlendMode.Src);

            // Neither a sheet's bright rim nor something that just flies past one margin must shine on.
            Take(inner, SKBlendMode.Darken);
            Take(column.Right - margin, SKBlendMode.Darken);
            Paint(lap / (column.Left + lap));
            paintedFor = column;
        }
        Place(0, column.Left + lap);
        Place(window.Width, column.Right - lap);

        void Take(int from, SKBlendMode mode)
        {
            using var strip = surface.Snapshot(SKRectI.Create(from, column.Top, margin, column.Height));
            using var paint = new SKPaint { BlendMode = mode };
            colours.Canvas.DrawImage(strip, Colours, Smooth, paint);
        }

        void Place(float far, float near)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(far, 0);
            surface.Canvas.Scale((near - far) / Side.Width, window.Height / Side.Height);
            side.Draw(surface.Canvas, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), null);
            surface.Canvas.Restore();
        }
    }

    public void Dispose()
    {
        colours.Dispose();
        side.Dispose();
    }

    static SKSurface CreateSurface(SKRect bounds)
    {
        var format = new SKImageInfo((int)bounds.Width, (int)bounds.Height, SKColorType.Rgba8888);
        var onDevice = Graphics.Device is { } device ? SKSurface.Create(device, true, format) : null;
        return onDevice ?? SKSurface.Create(format);
    }

    /// <param name="lap">How much of the side lies over the column, as a share of its width.</param>
    void Paint(float lap)
    {
        var stretch = SKMatrix.CreateScale(Side.Width / Colours.Width, Side.Height / Colours.Height);
        using var taken = colours.Snapshot();
        using var picture = taken.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smoother, stretch);
        using var dark = Fade(Dark, 1, 250, 205, 40);
        using var end = Fade(SKColors.White, lap, 255, 90, 0);
        using var darkened = SKShader.CreateCompose(picture, dark, SKBlendMode.SrcOver);
        using var whole = SKShader.CreateCompose(darkened, end, SKBlendMode.DstIn);

        // So dark a picture shows stripes unless it is dithered.
        using var paint = new SKPaint
        {
            Shader = whole,
            BlendMode = SKBlendMode.Src,
            IsDither = true,
        };
        side.Canvas.DrawPaint(paint);

        // Goes through some degrees of opacity on the last stretch before the column.
        static SKShader Fade(SKColor colour, float reach, params byte[] alphas) =>
            SKShader.CreateLinearGradient(
                new(Side.Width * (1 - reach), 0),
                new(Side.Width, 0),
                [.. alphas.Select(colour.WithAlpha)],
                SKShaderTileMode.Clamp
            );
    }
}
