using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class DrawContext
{
    /// <summary>Shows a source's blurred picture through a rectangle, or through a sprite's shape, tinted.</summary>
    public void DrawBlurred(BlurSource? source, Sprite? shape, Rect rect, Colour colour)
    {
        if (source?.Blurred is not { IsDestroyed: false } blurred)
        {
            DrawShape(shape, rect, colour);
            return;
        }

        if (!NeedsAfresh())
            return;

        Canvas.Save();
        Canvas.ClipRect(Flip(rect));
        if (shape is not null)
        {
            Canvas.SaveLayer();
            DrawShape(shape, rect, Colour.White);
        }

        if (Prepare(new Look(colour, blurred), asImage: true, smoothEdges: false) && Dip(0))
        {
            paint.BlendMode = shape is null ? SKBlendMode.SrcOver : SKBlendMode.SrcIn;
            Canvas.ResetMatrix();
            Canvas.DrawImage(blurred.Image, Viewport, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
        else if (shape is not null)
        {
            Canvas.Clear();
        }

        if (shape is not null)
            Canvas.Restore();
        Canvas.Restore();
    }

    void DrawShape(Sprite? shape, Rect rect, Colour colour)
    {
        if (shape is { HasBorder: true })
            DrawSliced(shape, rect, colour);
        else
            DrawSprite(shape, rect, colour);
    }
}
