using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The night sky and rooftops on either side of the column in a wide window.</summary>
sealed class Backdrop : IDisposable
{
    const int Seed = 7;
    const float ReferenceHeight = 960;

    static readonly SKColor Zenith = new(0x06, 0x09, 0x14);
    static readonly SKColor Horizon = new(0x16, 0x1E, 0x36);
    static readonly SKColor FarRoofs = new(0x0B, 0x10, 0x20);
    static readonly SKColor Brass = new(0xC9, 0xA2, 0x5A);

    readonly SKPaint opaque = new() { BlendMode = SKBlendMode.Src };
    SKImage? picture;

    public void Draw(SKCanvas canvas, SKSizeI window, SKRectI column)
    {
        if (picture is null || picture.Width != window.Width || picture.Height != window.Height)
        {
            picture?.Dispose();
            picture = Paint(window, column);
        }

        canvas.ResetMatrix();
        foreach (
            var side in (ReadOnlySpan<SKRect>)
                [new(0, 0, column.Left, window.Height), new(column.Right, 0, window.Width, window.Height)]
        )
            canvas.DrawImage(picture, side, side, SKSamplingOptions.Default, opaque);
    }

    public void Dispose()
    {
        opaque.Dispose();
        picture?.Dispose();
    }

    static SKImage Paint(SKSizeI window, SKRectI column)
    {
        using var surface = SKSurface.Create(new SKImageInfo(window.Width, window.Height));
        using var sky = SKShader.CreateLinearGradient(
            default,
            new SKPoint(0, window.Height),
            [Zenith, Horizon],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint
        {
            Shader = sky,
            IsDither = true,
            IsAntialias = true,
        };
        var canvas = surface.Canvas;
        canvas.DrawPaint(paint);
        paint.Shader = null;

        var scale = window.Height / ReferenceHeight;
        canvas.Save();
        canvas.Scale(scale);
        PaintRoofs(canvas, paint, window.Width / scale, FarRoofs, tallest: 300);
        PaintRoofs(canvas, paint, window.Width / scale, Zenith, tallest: 170);
        canvas.Restore();

        paint.Color = Brass.WithAlpha(90);
        canvas.DrawRect(column.Left - 1, 0, column.Width + 2, window.Height, paint);
        return surface.Snapshot();
    }

    static void PaintRoofs(SKCanvas canvas, SKPaint paint, float width, SKColor colour, int tallest)
    {
        var random = new Random(Seed + tallest);
        for (var x = -20; x < width; )
        {
            var (span, eaves) = (random.Next(40, 90), ReferenceHeight - random.Next(tallest / 2, tallest));
            using var outline = new SKPathBuilder();
            outline.AddPoly([
                new(x, ReferenceHeight),
                new(x, eaves),
                new(x + span / 2f, eaves - random.Next(12, 48)),
                new(x + span + 1, eaves),
                new(x + span + 1, ReferenceHeight),
            ]);
            using var house = outline.Detach();
            paint.Color = colour;
            canvas.DrawPath(house, paint);

            paint.Color = Brass.WithAlpha((byte)random.Next(20, 110));
            canvas.DrawRoundRect(x + random.Next(8, span - 14), eaves + random.Next(10, 50), 6, 10, 2, 2, paint);
            x += span;
        }
    }
}
