using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Pictures of cut paper: each piece casts a shadow on those beneath, and catches the light on its upper right edge.</summary>
static class CutPaper
{
    /// <summary>Lays a piece, written as SVG path data, that darkens a little towards its foot.</summary>
    public static void Lay(this SKCanvas canvas, string outline, Colour colour, float rim = 0.5f)
    {
        using var piece = SKPath.ParseSvgPathData(outline);
        var bounds = piece.Bounds;
        canvas.Lay(
            piece,
            Brush.Vertical(bounds.Top, bounds.Bottom, colour.Lighter(0.06f), colour.Darker(0.16f)),
            Palette.BrassLight.WithAlpha(rim)
        );
    }

    public static void Lay(this SKCanvas canvas, SKPath piece, SKPaint paint, Colour rim)
    {
        // The light stays on the right when a piece is mirrored.
        var right = Math.Sign(canvas.TotalMatrix.ScaleX);
        using (var shadow = Brush.Solid(Palette.Deep.WithAlpha(0.5f)).Blurred(5))
            DrawMoved(canvas, piece, -3 * right, 5, shadow);
        using (paint)
            canvas.DrawPath(piece, paint);

        canvas.Save();
        canvas.ClipPath(piece, antialias: true);
        DrawEdge(canvas, piece, 5 * right, -3, Palette.Deep.WithAlpha(0.28f));
        DrawEdge(canvas, piece, -2.4f * right, 2.2f, rim);
        canvas.Restore();
    }

    /// <summary>Paints something, and its mirror image on the other side of the origin.</summary>
    public static void OnBothSides(this SKCanvas canvas, Action paint)
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side, 1);
            paint();
            canvas.Restore();
        }
    }

    /// <summary>Sheds light on what has been painted so far.</summary>
    public static void Shine(this SKCanvas canvas, float x, float y, float radius, Colour colour, float strength)
    {
        var light = Brush.Radial(
            x,
            y,
            radius,
            colour.WithAlpha(strength),
            colour.WithAlpha(strength * 0.35f),
            colour.WithAlpha(strength * 0.1f),
            colour.WithAlpha(0)
        );
        light.BlendMode = SKBlendMode.Plus;
        canvas.Disc(x, y, radius, light);
    }

    /// <summary>Colours the sliver of a piece that a moved copy of it leaves bare.</summary>
    static void DrawEdge(SKCanvas canvas, SKPath piece, float x, float y, Colour colour)
    {
        using var builder = new SKPathBuilder();
        builder.AddPath(piece, SKMatrix.CreateTranslation(x, y));
        using var moved = builder.Detach();
        canvas.Save();
        canvas.ClipPath(moved, SKClipOperation.Difference, antialias: true);
        using var paint = Brush.Solid(colour);
        canvas.DrawPath(piece, paint);
        canvas.Restore();
    }

    static void DrawMoved(SKCanvas canvas, SKPath piece, float x, float y, SKPaint paint)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.DrawPath(piece, paint);
        canvas.Restore();
    }
}
