namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Adjusts its own rect in the layout pass, and asks for another pass whenever its surroundings change.</summary>
public abstract class RectController : LayoutComponent, ILayoutSelfController, ICanvasGroupListener
{
    protected RectTransform? ParentRect => Transform.Parent as RectTransform;

    public abstract void ApplyLayout(Axis axis);

    public void OnCanvasGroupChanged() => MarkDirty();

    protected override void OnRectSizeChanged() => MarkDirty();
}
