namespace QuillmoorGames.Velk.Game.UI;

/// <summary>A scroll view whose content pans faster or slower than the pointer. The wheel and the scrollbars are unaffected.</summary>
public class ScrollRectDragMultiplied : ScrollView
{
    public Vector2 ScrollFactor { get; set; } = Vector2.One;

    protected override Vector2 DragFactor => ScrollFactor;
}
