/*
 * Lifts a UI element by rebuilding its ancestors under the overlay's canvas and moving the element
 * beneath the copies. A placeholder takes its old slot, both to hold the layout and to mark where
 * to return. While lifted, OnUpdate keeps copies, placeholder and element aligned.
 * DisableRendering puts the element back and destroys what was generated; a non-null placeholder
 * means that the element is lifted.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Lifts an element by moving it under the overlay's canvas, while a placeholder keeps its place in the layout.</summary>
public sealed class FtueDarkenMoveInHierarchy : BaseFtueDarkenShowAbove
{
    /// <summary>Shown only while the element is lifted.</summary>
    public RawImage? rawImage;

    /// <summary>Copies of the element's ancestors, farthest first, which give it the same place under the overlay.</summary>
    readonly List<(RectTransform Original, RectTransform Copy)> parents = [];
    RectTransform? placeholder;
    bool isInsideLayoutGroup;
    bool defaultOverrideSorting;

    protected override void EnableRendering(IFtueDarkenOverlay overlay)
    {
        // Remembered before the move, as Transform.Parent then points into the overlay.
        var home = Transform.Parent ?? throw new InvalidOperationException($"{SceneObject.Name} has no parent");
        var newParent = CopyAncestors(home, overlay.OverlayCanvas.Transform);
        isInsideLayoutGroup = home.GetComponent<LayoutGroup>() is not null;
        // Made while the element is still at home, so its rectangle and sibling index can be
        // copied from there.
        placeholder = CopyOf(RectTransform, "Generated Placeholder for ", home);
        placeholder.SiblingIndex = Transform.SiblingIndex;
        CopyLayout(placeholder);
        Transform.SetParent(newParent, keepWorldPose: false);

        // With its own sorting left on, the element's canvas would not follow the order of the
        // overlay's canvas. The old setting is kept for DisableRendering.
        if (this.GetComponent<Canvas>() is { } canvas)
            (defaultOverrideSorting, canvas.OverrideSorting) = (canvas.OverrideSorting, false);
        ShowImage(true);
    }

    protected override void DisableRendering()
    {
        ShowImage(false);
        if (placeholder is null)
            return;

        // The first copy is the farthest ancestor and contains the others, so destroying it
        // removes them all. With no ancestors copied it is null.
        var (standIn, copies) = (placeholder, parents.FirstOrDefault().Copy);
        placeholder = null;
        parents.Clear();
        // The element must leave the copies before they are destroyed, or it would go with them.
        // If the placeholder or the element is already gone, there is nothing to move back.
        if (standIn.Exists() && !SceneObject.IsDestroyed)
            TakePlaceOf(standIn);
        standIn.OrNull()?.SceneObject.Destroy();
        copies.OrNull()?.SceneObject.Destroy();
        this.GetComponent<Canvas>()?.OverrideSorting = defaultOverrideSorting;
    }

    protected override void OnUpdate()
    {
        if (placeholder is null)
            return;

        // The element's screen has been unloaded, and must not leave it behind in the overlay.
        if (!placeholder.Exists())
        {
            SceneObject.Destroy();
            return;
        }

        // In a layout group the group positions the placeholder, so the element copies its
        // rectangle from there. Elsewhere the element's own movement leads and the placeholder
        // follows, which lets TakePlaceOf return it to its latest position.
        if (isInsideLayoutGroup)
        {
            CopyLayout(placeholder);
            CopyRect(placeholder, RectTransform);
        }
        else
            CopyRect(RectTransform, placeholder);
        foreach (var (original, copy) in parents)
            CopyRect(original, copy);
    }

    static RectTransform CopyOf(RectTransform original, string prefix, Transform parent)
    {
        var copy = SceneObject.CreateRect(prefix + original.SceneObject.Name).RectTransform;
        copy.SetParent(parent, keepWorldPose: false);
        CopyRect(original, copy);
        return copy;
    }

    static void CopyRect(RectTransform from, RectTransform to)
    {
        (to.AnchorMin, to.AnchorMax, to.Pivot) = (from.AnchorMin, from.AnchorMax, from.Pivot);
        (to.SizeDelta, to.AnchoredPosition) = (from.SizeDelta, from.AnchoredPosition);
        (to.LocalRotation, to.LocalScale) = (from.LocalRotation, from.LocalScale);
    }

    Transform CopyAncestors(Transform nearest, Transform parent)
    {
        // The walk goes upwards and the stack reverses it. For root canvas, Panel, Row, element,
        // it pushes Row and Panel and then yields Panel and Row, so each copy goes inside the one
        // before. The root canvas is not copied, as the overlay's canvas stands in for it. An
        // ancestor without a RectTransform throws here, before a copy has been created.
        var ancestors = new Stack<RectTransform>();
        for (
            var node = nearest;
            node is not null && node.GetComponent<Canvas>() is not { IsRoot: true };
            node = node.Parent
        )
            ancestors.Push(
                node as RectTransform
                    ?? throw new InvalidOperationException(
                        $"Failed to generate temp parent tree because a {node.SceneObject.Name} does not have a RectTransform"
                    )
            );

        foreach (var ancestor in ancestors)
        {
            parents.Add((ancestor, CopyOf(ancestor, "Generated Parent from ", parent)));
            parent = parents[^1].Copy;
        }
        // The nearest ancestor's copy, or the overlay's canvas itself when the element sits
        // directly under its root canvas.
        return parent;
    }

    /// <summary>
    /// The placeholder has none of the element's content, so the measured sizes are written to it
    /// as explicit layout values. They are refreshed each update inside a layout group, since the
    /// content may change while lifted.
    /// </summary>
    void CopyLayout(RectTransform standIn)
    {
        var (from, to) = (this.GetComponent<LayoutElement>(), standIn.GetOrAdd<LayoutElement>());
        var (width, height) = (
            Layout.SizeOf(RectTransform, Axis.Horizontal),
            Layout.SizeOf(RectTransform, Axis.Vertical)
        );
        (to.IgnoreLayout, to.Alignment) = (from?.IgnoreLayout == true, from?.Alignment);
        (to.MinWidth, to.PreferredWidth, to.FlexibleWidth) = width;
        (to.MinHeight, to.PreferredHeight, to.FlexibleHeight) = height;
    }

    void TakePlaceOf(RectTransform standIn)
    {
        Transform.SetParent(standIn.Parent, keepWorldPose: false);
        Transform.SiblingIndex = standIn.SiblingIndex;
        // The placeholder's rectangle is used because the element's own belongs to its time under
        // the overlay.
        CopyRect(standIn, RectTransform);
    }

    void ShowImage(bool show)
    {
        rawImage?.Enabled = show;
        rawImage?.SceneObject.Layer = ShowAboveLayer;
    }
}
