namespace Games.Quillmoor.Engine.UI;

/// <summary>What a rect asks of a layout along one axis. A negative figure is no wish at all.</summary>
/// <param name="Min">The size below which it is never squeezed.</param>
/// <param name="Preferred">The size it takes when there is room.</param>
/// <param name="Flexible">Its share of the room left over. Zero also refuses to be stretched.</param>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible)
{
    public static LayoutSize Unset { get; } = new(-1, -1, -1);
}

/// <summary>A component that has a say in the size of its rect.</summary>
public interface ILayoutElement
{
    /// <summary>Of several elements on one object, the highest priority that has a wish wins.</summary>
    int LayoutPriority { get; }

    LayoutSize GetLayoutSize(Axis axis);
}

/// <summary>A component that sizes or places rects. All widths are settled before any height.</summary>
public interface ILayoutController
{
    void ApplyLayout(Axis axis);
}

/// <summary>A controller of its own rect. It runs before a group on the same object.</summary>
public interface ILayoutSelfController : ILayoutController;

/// <summary>A controller of its children's rects.</summary>
public interface ILayoutGroup : ILayoutController
{
    /// <summary>Works out what the children need, once they have done the same.</summary>
    void MeasureLayout(Axis axis);
}
