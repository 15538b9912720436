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

        if (!TryTint(new Look(colour, blurred), smoothEdges: false, out var ink))
            return;

        PushClip(rect);
        if (shape is not null)
        {
            AddAllOver(DrawCallKind.BeginLayer, new Ink(SKColors.White));
            DrawShape(shape, rect, Colour.White);
            ink = ink with { Blend = SKBlendMode.SrcIn };
        }

        AddImage(blurred.LevelFor(null, IsExact)!, Rect.Unit, Viewport, SKMatrix.Identity, ink);
        if (shape is not null)
            AddAllOver(DrawCallKind.EndLayer);
        PopClip();
    }

    void DrawShape(Sprite? shape, Rect rect, Colour colour)
    {
        if (shape is { HasBorder: true })
            DrawSliced(shape, rect, colour);
        else
            DrawSprite(shape, rect, colour);
    }
}
