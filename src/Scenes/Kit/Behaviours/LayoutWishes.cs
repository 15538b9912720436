namespace QuillmoorGames.Velk.Scenes;

/// <summary>Asks for a share of the spare room along whichever way the parent lines its children up.</summary>
sealed class GrowingElement(float share) : LayoutComponent, ILayoutElement
{
    public int LayoutPriority => 2;

    public LayoutSize GetLayoutSize(Axis axis)
    {
        if (Transform.Parent?.GetComponent<LinearLayoutGroup>() is { } line && line.MainAxis != axis)
            return LayoutSize.Unset;

        // Starting every width from nothing makes equal shares equal, and lets long text wrap instead of pushing.
        return new LayoutSize(-1, axis == Axis.Horizontal ? 0 : -1, share);
    }
}

/// <summary>Holds a rect to the width that its text or its children prefer.</summary>
sealed class HuggingElement : LayoutComponent, ILayoutElement
{
    public int LayoutPriority => 0;

    public LayoutSize GetLayoutSize(Axis axis)
    {
        var content = this.GetComponent<LayoutGroup>() ?? (ILayoutElement?)this.GetComponent<Label>();
        return axis == Axis.Horizontal && content?.GetLayoutSize(axis).Preferred is { } width
            ? new LayoutSize(width, width, 0)
            : LayoutSize.Unset;
    }
}

/// <summary>Scales a child of fixed size to fit this rect.</summary>
sealed class ScalingFitter(RectTransform content) : LayoutComponent, ILayoutSelfController
{
    public void ApplyLayout(Axis axis)
    {
        var ratio = RectTransform.Rect.Size / content.Rect.Size;
        content.LocalScale = new Vector3(MathF.Max(0, MathF.Min(ratio.X, ratio.Y)));
    }

    protected override void OnRectSizeChanged() => MarkDirty();
}
