namespace Games.Quillmoor.Engine.Text;

// Skia draws receding glyphs as paths, and makes new images of glyphs that turn or grow, in every frame. A picture of the
// whole text is far faster, though a little softer.
sealed partial class TextPainter
{
    const float LargestBakedEm = 72;
    const float LargestBakedSide = 1024;

    /// <summary>Pixels baked to each one shown, so that a growing text is not baked again at once.</summary>
    const float Headroom = 1.75f;

    /// <summary>A change in scale or angle, as a share of the scale, that is more than a rounding error.</summary>
    const float LeastTurn = 1e-5f;

    Texture? baked;
    (Colour Colour, float Em) bakedAs;
    (int Frame, Vector4 Shape, Colour Colour) lastShown = (int.MinValue, default, default);
    bool isTurning;

    /// <summary>The picture to draw in place of the glyphs, if any.</summary>
    Texture? PictureFor(DrawContext context, Colour colour)
    {
        Watch(context.PlaneShape, context.PixelScale, colour);
        var em = context.PixelScale * toLocal * EmSize;
        if (context.HasPerspective)
            em = MathF.Min(em, LargestBakedEm);
        else if (!isTurning || em > LargestBakedEm)
            return null;

        return baked is not null && bakedAs.Colour == colour && bakedAs.Em >= em
            ? baked
            : Bake(colour, MathF.Min(em * Headroom, LargestBakedEm));
    }

    /// <summary>A text whose colour is changing too does not count, as it would have to be baked in every frame.</summary>
    void Watch(Vector4 shape, float scale, Colour colour)
    {
        if (lastShown.Frame == Time.Frame)
            return;

        isTurning =
            lastShown.Frame == Time.Frame - 1
            && lastShown.Colour == colour
            && Vector4.Distance(lastShown.Shape, shape) > LeastTurn * scale;
        lastShown = (Time.Frame, shape, colour);
    }

    Texture Bake(Colour colour, float em)
    {
        var scale = MathF.Min(em / EmSize / toLocal, LargestBakedSide / MathF.Max(Extent.Width, Extent.Height));
        var (width, height) = ((int)MathF.Ceiling(Extent.Width * scale), (int)MathF.Ceiling(Extent.Height * scale));
        baked?.Destroy();
        bakedAs = (colour, em);
        return baked = Texture.Paint(
            Math.Max(width, 1),
            Math.Max(height, 1),
            canvas =>
            {
                canvas.Scale(width / Extent.Width, height / Extent.Height);
                canvas.Translate(-Extent.X, Extent.Y + Extent.Height);
                DrawGlyphs(canvas, colour);
            }
        );
    }
}
