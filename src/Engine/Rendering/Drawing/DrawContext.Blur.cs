using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class DrawContext
{
    /// <summary>
    /// Draws a rectangle, or a sprite's shape, over a source's blurred picture of what is behind it. Without a picture it
    /// has its plain colour.
    /// </summary>
    public void DrawBlurred(BlurSource? source, Sprite? shape, Rect rect, Colour colour, Colour plain)
    {
        var blurred = source?.PictureBehind(this);
        if (blurred is not null)
            DrawBehind(blurred, shape, rect, colour.A);
        DrawShape(shape, rect, blurred is null ? plain : colour);
    }

    /// <summary>Blurs what has been drawn so far into a texture.</summary>
    internal void BlurInto(RenderTexture destination, Blur blur)
    {
        Flush();
        using var drawn = Surface.Snapshot(Viewport);
        blur.Apply(drawn, destination);
    }

    /// <summary>The picture shows as much as it would if it and the colour that will cover it were faded as one.</summary>
    void DrawBehind(RenderTexture blurred, Sprite? shape, Rect rect, float cover)
    {
        var share = cover < 1 ? (1 - cover) / (1 - cover * Opacity) : 0;
        if (!TryTint(new Look(Colour.White.WithAlpha(share), blurred), smoothEdges: false, out var ink))
            return;

        var hidesAll = shape is null && ink.Colour.Alpha == byte.MaxValue && FillsScreen(rect);
        PushClip(rect);
        if (shape is not null)
        {
            AddAllOver(DrawCallKind.BeginLayer, new Ink(SKColors.White));
            DrawShape(shape, rect, Colour.White);
            ink = ink with { Blend = SKBlendMode.SrcIn };
        }

        AddImage(blurred.LevelFor(null, IsExact)!, Rect.Unit, Viewport, SKMatrix.Identity, ink, hidesAll);
        if (shape is not null)
            AddAllOver(DrawCallKind.EndLayer);
        PopClip();
    }

    bool FillsScreen(Rect rect) =>
        !List.IsClipped
        && plane is { SkewX: 0, SkewY: 0, Persp0: 0, Persp1: 0 }
        && plane.MapRect(Flip(rect)).Contains(Viewport);

    void DrawShape(Sprite? shape, Rect rect, Colour colour)
    {
        if (shape is { HasBorder: true })
            DrawSliced(shape, rect, colour);
        else
            DrawSprite(shape, rect, colour);
    }
}
