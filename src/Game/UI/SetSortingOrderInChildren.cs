/*
 * Passes a sorting order down from one source to many targets. A target finds the nearest source
 * above it when enabled, registers there and is given the present order at once, and it leaves
 * again when disabled. After that each change of the source's order is pushed to the registered
 * targets, which write it to the components they collected on being enabled.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Hands one sorting order to the targets below it, each of which adds an offset of its own.</summary>
public sealed class SetSortingOrderInChildren : Component
{
    /// <summary>Empty keeps each target's layer.</summary>
    public string sortingLayerName = "";

    readonly List<SetSortingOrderInChildrenTarget> targets = [];

    public int OrderInLayer
    {
        get;
        set
        {
            // Setting the same order again pushes nothing, so a change of the layer name alone
            // does not reach the targets through here.
            if (field == value)
                return;

            field = value;
            ApplyToAll();
        }
    }

    public void AddTarget(SetSortingOrderInChildrenTarget target)
    {
        // A repeated call does not register the target twice, but it does apply the order again.
        if (!targets.Contains(target))
            targets.Add(target);
        target.SetLayer(OrderInLayer, sortingLayerName);
    }

    public void RemoveTarget(SetSortingOrderInChildrenTarget target) => targets.Remove(target);

    protected override void OnStart() => ApplyToAll();

    void ApplyToAll()
    {
        if (!Enabled)
            return;

        foreach (var target in targets)
            target.SetLayer(OrderInLayer, sortingLayerName);
    }
}

/// <summary>Takes the sorting order of its renderers, canvases and sorting group from the nearest <see cref="SetSortingOrderInChildren"/>.</summary>
public sealed class SetSortingOrderInChildrenTarget : Component
{
    /// <summary>
    /// Added to the source's order: 100 with an offset of 5 sorts at 105.
    /// </summary>
    public int offset;
    public bool includeChildren;
    public bool overrideSortingIfNeeded;

    /// <summary>
    /// Collected when the target is enabled. A renderer or canvas added later is not reached until
    /// the target is enabled again.
    /// </summary>
    List<Renderer> renderers = [];
    List<Canvas> canvases = [];
    SetSortingOrderInChildren? source;

    public void SetLayer(int order, string? layerName)
    {
        if (!Enabled)
            return;

        foreach (var renderer in renderers)
            (renderer.SortingLayer, renderer.SortingOrder) = (LayerOr(renderer.SortingLayer), order + offset);
        // Looked up on each call and only on this object, even when children are included.
        if (this.GetComponent<SortingGroup>() is { } group)
            (group.SortingLayer, group.SortingOrder) = (LayerOr(group.SortingLayer), order + offset);
        foreach (var canvas in canvases)
        {
            // This can turn overriding on but never off. A canvas that still does not override is
            // left as it is.
            canvas.OverrideSorting |= overrideSortingIfNeeded;
            if (canvas.OverrideSorting)
                (canvas.SortingLayer, canvas.SortingOrder) = (LayerOr(canvas.SortingLayer), order + offset);
        }

        string LayerOr(string own) => string.IsNullOrEmpty(layerName) ? own : layerName;
    }

    protected override void OnEnabled()
    {
        (renderers, canvases) = (Collect<Renderer>(), Collect<Canvas>());
        // The collecting above has to come first, since AddTarget calls SetLayer straight away and
        // that walks both lists.
        source = this.GetComponentInParent<SetSortingOrderInChildren>();
        source?.AddTarget(this);
    }

    protected override void OnDisabled() => source?.RemoveTarget(this);

    List<T> Collect<T>()
        where T : class => includeChildren ? this.GetComponentsInChildren<T>() : this.GetComponents<T>();
}
