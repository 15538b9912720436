namespace Games.Quillmoor.Engine.UI;

/// <summary>Cuts its descendants to its rect, for drawing and for the pointer.</summary>
public sealed class RectMask : Component, IDrawMask
{
    /// <summary>Moves the cut inwards; negative padding leaves room for shadows.</summary>
    public Padding Padding { get; set; }

    public Rect ClipRect => Padding.Shrink(RectTransform.Rect);
}
