namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class DrawContext
{
    /// <summary>Draws a text in its rectangle. The colour is that of untagged characters; its alpha fades them all.</summary>
    public void DrawText(TextLayout text, Colour colour)
    {
        if (colour.A * Opacity > 0 && text.Painter is { } painter && IsVisible(painter.Extent))
            painter.Draw(this, colour);
    }
}
