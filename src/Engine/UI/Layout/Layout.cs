/*
 * Turns a change on a rect into a queued rebuild of the topmost rect it can affect, and carries
 * rebuilds out. A rebuild makes four passes over the tree: measure and apply widths, then measure
 * and apply heights. Measuring climbs from the children and applying descends from the parent, and
 * both stop at a rect without a controller. Groups and fitters read the wishes through SizeOf,
 * which merges the elements of one object.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>Measures rects and lays them out: widths first, then heights, and only where something changed.</summary>
public static class Layout
{
    /// <summary>Has the layout that this rect takes part in rebuilt before the frame is drawn.</summary>
    public static void MarkDirty(RectTransform? rect)
    {
        if (!rect.Exists())
            return;

        var root = rect;
        // A group's size can depend on its children, so the climb goes on while the direct parent
        // is a group. A plain rect in between ends it.
        while (root.Parent is RectTransform parent && HandlerSearch.On<ILayoutGroup>(parent.SceneObject) is not null)
            root = parent;

        if (HandlerSearch.On<ILayoutController>(root.SceneObject) is not null)
            CanvasSystem.Current.QueueLayout(root);
    }

    /// <summary>Lays out this rect and the groups within it at once.</summary>
    public static void RebuildNow(RectTransform rect)
    {
        Measure(rect, Axis.Horizontal);
        Apply(rect, Axis.Horizontal);
        // Heights are measured only after widths are applied, since a height may follow from a
        // width.
        Measure(rect, Axis.Vertical);
        Apply(rect, Axis.Vertical);
    }

    /// <summary>Settles every canvas and every pending layout at once, as happens anyway before drawing.</summary>
    public static void Flush() => CanvasSystem.Current.Settle();

    public static float MinSize(RectTransform rect, Axis axis) => SizeOf(rect, axis).Min;

    public static float PreferredSize(RectTransform rect, Axis axis) => SizeOf(rect, axis).Preferred;

    /// <summary>The combined wishes of a rect's elements. Only the flexible size can be left unset.</summary>
    public static LayoutSize SizeOf(RectTransform rect, Axis axis)
    {
        // Each figure is settled separately, so the minimum can come from one component and the
        // preferred size from another.
        Wish min = new(),
            preferred = new(),
            flexible = new();
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].Enabled || components[i] is not ILayoutElement element)
                continue;

            var size = element.GetLayoutSize(axis);
            min.Offer(size.Min, element.LayoutPriority);
            preferred.Offer(size.Preferred, element.LayoutPriority);
            flexible.Offer(size.Flexible, element.LayoutPriority);
        }

        // An unset minimum of -1 becomes 0, and a preferred size of 30 under a minimum of 50
        // becomes 50.
        var least = MathF.Max(0, min.Value);
        return new LayoutSize(least, MathF.Max(least, preferred.Value), flexible.Value);
    }

    static void Measure(RectTransform rect, Axis axis)
    {
        if (HandlerSearch.On<ILayoutController>(rect.SceneObject) is null)
            return;

        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform child)
                Measure(child, axis);

        // This comes after the children, because a group adds up what they have just measured.
        HandlerSearch.On<ILayoutGroup>(rect.SceneObject)?.MeasureLayout(axis);
    }

    static void Apply(RectTransform rect, Axis axis)
    {
        if (HandlerSearch.On<ILayoutController>(rect.SceneObject) is null)
            return;

        // A group divides the size its own rect has, so that size must be set first.
        RunControllers(rect, axis, ofSelf: true);
        RunControllers(rect, axis, ofSelf: false);
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform child)
                Apply(child, axis);
    }

    static void RunControllers(RectTransform rect, Axis axis, bool ofSelf)
    {
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (
                components[i] is { IsActiveAndEnabled: true } and ILayoutController controller
                && controller is ILayoutSelfController == ofSelf
            )
                controller.ApplyLayout(axis);
    }

    struct Wish()
    {
        /// <summary>
        /// The lowest possible start lets the first real wish in at any priority.
        /// </summary>
        int priority = int.MinValue;

        public float Value { get; private set; } = -1;

        public void Offer(float value, int offeredPriority)
        {
            // A wish of -1 at priority 1 is passed over, so 120 at priority 0 still counts. At
            // equal priority the larger wins.
            if (value >= 0 && (offeredPriority > priority || (offeredPriority == priority && value > Value)))
                (Value, priority) = (value, offeredPriority);
        }
    }
}
