namespace Games.Quillmoor.Engine.UI;

/// <summary>An image that lies on a blurred picture of what is behind it.</summary>
public class TranslucentImage : Image
{
    public BlurSource? Source { get; set; }

    /// <summary>Takes the place of its colour while the source has no picture.</summary>
    public Colour? PlainColour { get; set; }

    /// <summary>Takes the last source in the loaded scenes, enabled or not.</summary>
    public void FindSource() => Source = Application.Current.Scenes.FindAll<BlurSource>().LastOrDefault();

    protected override void DrawWhole(DrawContext context, Rect area) =>
        context.DrawBlurred(Source.Exists() ? Source : null, Sprite, area, Colour, PlainColour ?? Colour);
}
