namespace Games.Quillmoor.Engine.UI;

/// <summary>Overrides what its rect asks of a layout. A size of -1 leaves that wish to the other components.</summary>
public class LayoutElement : LayoutComponent, ILayoutElement
{
    /// <summary>Keeps the rect out of its parent's layout, to be placed by its own anchors.</summary>
    public bool IgnoreLayout
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }

    /// <summary>Where the rect sits in the room its group gives it, in place of the group's alignment and stretching.</summary>
    public Anchor? Alignment
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    }

    public virtual float MinWidth
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = -1;
    public virtual float MinHeight
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = -1;
    public virtual float PreferredWidth
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = -1;
    public virtual float PreferredHeight
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = -1;
    public virtual float FlexibleWidth
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = -1;
    public virtual float FlexibleHeight
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = -1;
    public int LayoutPriority
    {
        get;
        set => SetAndMarkDirty(ref field, value);
    } = 1;

    public LayoutSize GetLayoutSize(Axis axis) =>
        axis == Axis.Horizontal
            ? new(MinWidth, PreferredWidth, FlexibleWidth)
            : new(MinHeight, PreferredHeight, FlexibleHeight);
}
