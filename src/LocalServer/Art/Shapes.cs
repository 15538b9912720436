using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Makes outlines. An operation on an outline uses it up.</summary>
static class Shapes
{
    public static SKPath Svg(FormattableString data) => SKPath.ParseSvgPathData(FormattableString.Invariant(data));

    public static SKPath Oval(float x, float y, float rx, float ry) =>
        Build(path => path.AddOval(new(x - rx, y - ry, x + rx, y + ry)));

    public static SKPath Disc(float x, float y, float radius) => Oval(x, y, radius, radius);

    public static SKPath Box(SKRect rect, float cornerRadius = 0) =>
        Build(path => path.AddRoundRect(rect, cornerRadius, cornerRadius));

    public static SKPath Diamond(float x, float y, float rx, float ry) =>
        Svg($"M{x} {y - ry} l{rx} {ry} l{-rx} {ry} l{-rx} {-ry} Z");

    public static SKPath Build(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return builder.Detach();
    }

    public static SKPath Stroked(this SKPath line, float width)
    {
        using var pen = new SKPaint
        {
            IsStroke = true,
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using (line)
            return pen.GetFillPath(line, resScale: 4);
    }

    public static SKPath WithMirrorImage(this SKPath half) =>
        half.Combined(SKPathOp.Union, half.Transformed(SKMatrix.CreateScale(-1, 1)));

    public static SKPath Combined(this SKPath first, SKPathOp operation, SKPath second)
    {
        using (first)
        using (second)
            return first.Op(second, operation);
    }

    /// <summary>A changed copy; this alone leaves the outline as it was.</summary>
    public static SKPath Transformed(this SKPath path, SKMatrix matrix) => Build(copy => copy.AddPath(path, matrix));
}
