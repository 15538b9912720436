using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Where the four corners of a rectangle fall, in pixels.</summary>
readonly struct Footprint
{
    /// <summary>Less movement than one of these cannot be seen, and rounding errors are smaller still.</summary>
    const float StepsInAPixel = 32;

    readonly Vector4 xs;
    readonly Vector4 ys;
    readonly Vector4 ws;

    public Footprint(SKRect rect, in SKMatrix m)
    {
        var across = new Vector4(rect.Left, rect.Right, rect.Left, rect.Right);
        var down = new Vector4(rect.Top, rect.Top, rect.Bottom, rect.Bottom);
        ws = across * m.Persp0 + down * m.Persp1 + new Vector4(m.Persp2);
        xs = (across * m.ScaleX + down * m.SkewX + new Vector4(m.TransX)) / ws;
        ys = (across * m.SkewY + down * m.ScaleY + new Vector4(m.TransY)) / ws;
    }

    /// <summary>The same for footprints that cannot be told apart on screen.</summary>
    public int Signature => HashCode.Combine(Vector4.Round(xs * StepsInAPixel), Vector4.Round(ys * StepsInAPixel));

    /// <summary>The pixels of an area that a shape with these bounds may touch, its smooth edges included.</summary>
    public static SKRectI Cover(SKRect shape, SKRectI area)
    {
        var cover = new SKRectI(
            (int)MathF.Max(shape.Left - 1, area.Left),
            (int)MathF.Max(shape.Top - 1, area.Top),
            (int)MathF.Min(shape.Right + 2, area.Right),
            (int)MathF.Min(shape.Bottom + 2, area.Bottom)
        );
        return cover.Left < cover.Right && cover.Top < cover.Bottom ? cover : SKRectI.Empty;
    }

    /// <summary>The pixels of an area that the rectangle may touch: any of them, if it reaches behind the camera.</summary>
    public SKRectI Within(SKRectI area)
    {
        if (Vector4.GreaterThanAll(ws, Vector4.Zero))
            return Cover(new SKRect(Least(xs), Least(ys), -Least(-xs), -Least(-ys)), area);
        return Vector4.GreaterThanAny(ws, Vector4.Zero) ? area : SKRectI.Empty;
    }

    static float Least(Vector4 v) => float.MinNative(float.MinNative(v.X, v.Y), float.MinNative(v.Z, v.W));
}
