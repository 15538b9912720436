namespace Games.Quillmoor.Engine.UI;

/// <summary>Which of its layout sizes a rect is given.</summary>
public enum FitMode
{
    Unconstrained,
    MinSize,
    PreferredSize,
}

/// <summary>Sizes its rect to what its text or its children ask for.</summary>
public class ContentSizeFitter : LayoutComponent, ILayoutSelfController
{
    public FitMode HorizontalFit
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }
    public FitMode VerticalFit
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }

    public virtual void ApplyLayout(Axis axis)
    {
        var fit = axis == Axis.Horizontal ? HorizontalFit : VerticalFit;
        if (fit == FitMode.Unconstrained)
            return;

        var size = Layout.SizeOf(RectTransform, axis);
        RectTransform.SetSize(axis, Limit(axis, fit == FitMode.MinSize ? size.Min : size.Preferred));
    }

    /// <summary>Lets a subclass bound the fitted size.</summary>
    protected virtual float Limit(Axis axis, float size) => size;

    protected override void OnRectSizeChanged() => MarkDirty();
}
