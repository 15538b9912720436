/*
 * Makes paints from the game's colours and draws shapes with them on a Skia canvas. A call starts
 * with Solid or a gradient, may pass the paint through Stroked or Blurred, which change and return
 * the same object, and ends in Path, Box or Disc, which dispose of it. A paint therefore serves
 * one of those calls only.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Short ways to paint the theme's sprites. Points are in the sprite's units, with y pointing down.</summary>
public static class Brush
{
    public static SKPaint Solid(Colour colour) => new() { Color = colour.ToSkia(), IsAntialias = true };

    /// <summary>
    /// With no positions given, the colours are spread evenly: three colours from 2 to 22 put the
    /// middle one at 12.
    /// </summary>
    public static SKPaint Vertical(float top, float bottom, params Colour[] colours) =>
        Linear(new SKPoint(0, top), new SKPoint(0, bottom), colours);

    /// <summary>
    /// Clamp carries the end colours on beyond the two points.
    /// </summary>
    public static SKPaint Linear(SKPoint from, SKPoint to, params Colour[] colours) =>
        Shaded(SKShader.CreateLinearGradient(from, to, ToSkia(colours), SKShaderTileMode.Clamp));

    public static SKPaint Radial(float x, float y, float radius, params Colour[] colours) =>
        Shaded(SKShader.CreateRadialGradient(new SKPoint(x, y), radius, ToSkia(colours), SKShaderTileMode.Clamp));

    public static SKPaint Stroked(this SKPaint paint, float width)
    {
        (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (
            SKPaintStyle.Stroke,
            width,
            SKStrokeCap.Round,
            SKStrokeJoin.Round
        );
        return paint;
    }

    /// <summary>
    /// Sigma is the blur's standard deviation, so the softness reaches further than its number.
    /// </summary>
    public static SKPaint Blurred(this SKPaint paint, float sigma)
    {
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma);
        return paint;
    }

    /// <summary>Draws a path written as SVG path data. Like the two below, it uses the paint up.</summary>
    public static void Path(this SKCanvas canvas, string data, SKPaint paint)
    {
        // The paint is taken first, so it is released even when the data can't be parsed and the
        // exception leaves the method.
        using (paint)
        using (var path = SKPath.ParseSvgPathData(data) ?? throw new FormatException($"'{data}' is not a path."))
            canvas.DrawPath(path, paint);
    }

    public static void Box(this SKCanvas canvas, SKRect rect, float radius, SKPaint paint)
    {
        using (paint)
            canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    public static void Disc(this SKCanvas canvas, float x, float y, float radius, SKPaint paint)
    {
        using (paint)
            canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>
    /// A negative inset makes the rectangle larger.
    /// </summary>
    public static SKRect Inset(this SKRect rect, float by) => SKRect.Inflate(rect, -by, -by);

    static SKPaint Shaded(SKShader shader) =>
        new()
        {
            Shader = shader,
            IsAntialias = true,
            IsDither = true,
        };

    static SKColor[] ToSkia(Colour[] colours) => Array.ConvertAll(colours, colour => colour.ToSkia());
}
