namespace Games.Quillmoor.Engine.UI;

/// <summary>Shows a texture, or a part of one, stretched over its rect. Without a texture it shows nothing.</summary>
public class RawImage : Graphic
{
    public Texture? Texture { get; set; }
    public Rect Uv { get; set; } = Rect.Unit;

    protected internal override void Draw(DrawContext context)
    {
        if (Texture is not null || Material is not null)
            context.DrawTexture(Texture, RectTransform.Rect, Uv, Colour, Material, CornerRadius);
    }
}
