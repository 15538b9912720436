namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class DrawContext
{
    /// <summary>Draws a text in its rectangle. The colour is that of untagged characters; its alpha fades them all.</summary>
    public void DrawText(TextLayout text, Colour colour)
    {
        if (colour.A * Opacity > 0 && text.Painter is { } painter && IsVisible(painter.Extent))
            painter.Draw(this, colour);
    }

    /// <summary>The content is to change whenever the painter's glyphs do.</summary>
    internal void DrawGlyphs(TextPainter painter, Colour colour, int content) =>
        List.Add(
            new DrawCall
            {
                Kind = DrawCallKind.Glyphs,
                Matrix = plane,
                Ink = new Ink(colour.WithAlpha(colour.A * Opacity).ToSkia()),
                Area = Flip(painter.Extent),
                Text = painter,
            },
            content
        );
}
