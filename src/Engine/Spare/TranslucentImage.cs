namespace Games.Quillmoor.Engine.UI;

/// <summary>An image that shows what is behind it, blurred and tinted.</summary>
public class TranslucentImage : Image
{
    public BlurSource? Source { get; set; }

    /// <summary>Takes the last source in the loaded scenes, enabled or not.</summary>
    public void FindSource() => Source = Application.Current.Scenes.FindAll<BlurSource>().LastOrDefault();

    protected override void DrawWhole(DrawContext context, Rect area) =>
        context.DrawBlurred(Source.Exists() ? Source : null, Sprite, area, Colour);
}
