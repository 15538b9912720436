namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Keeps something sorted relative to the canvas that it sits in, on whichever screen that is.</summary>
public abstract class InheritedSorting : Component
{
    /// <summary>Picks the layer "Canvas's layer/this", where there is one.</summary>
    public string layerNameInnerPath = "";
    public bool takeSortingOrder;
    public int addSortingOrder;

    readonly SerialDisposable watch = new();

    /// <summary>Where the search for the canvas starts.</summary>
    protected abstract Transform? SearchStart { get; }

    protected abstract void Apply(string layer, int? order);

    protected override void OnEnabled() => Follow();

    protected override void OnParentChanged() => Follow();

    protected override void OnDisabled() => watch.Disposable = null;

    static Canvas? SortingCanvas(Transform? node) =>
        node?.GetComponentInParent<Canvas>() is not { } canvas ? null
        : canvas.OverrideSorting || canvas.IsRoot ? canvas
        : SortingCanvas(canvas.Transform.Parent);

    void Follow()
    {
        watch.Disposable = null;
        if (IsActiveAndEnabled && SortingCanvas(SearchStart) is { } canvas)
            watch.Disposable = Streams.Watch(() => (canvas.SortingLayer, canvas.SortingOrder)).Subscribe(Inherit);
    }

    void Inherit((string Layer, int Order) outer)
    {
        var inner = $"{outer.Layer}/{layerNameInnerPath}";
        Apply(
            layerNameInnerPath != "" && SortingLayers.Contains(inner) ? inner : outer.Layer,
            takeSortingOrder ? outer.Order + addSortingOrder : null
        );
    }
}

/// <summary>Gives the canvas on its object a sorting of its own that follows the enclosing canvas.</summary>
public sealed class CanvasOverrideButInheritSorting : InheritedSorting
{
    protected override Transform? SearchStart => Transform.Parent;

    protected override void Apply(string layer, int? order)
    {
        if (this.TryGetComponent(out Canvas? canvas))
            (canvas.OverrideSorting, canvas.SortingLayer, canvas.SortingOrder) = (
                true,
                layer,
                order ?? canvas.SortingOrder
            );
    }
}

/// <summary>Makes the sorting group on its object follow the enclosing canvas.</summary>
public sealed class SortingGroupInheritFromCanvas : InheritedSorting
{
    protected override Transform SearchStart => Transform;

    protected override void Apply(string layer, int? order)
    {
        if (this.TryGetComponent(out SortingGroup? group))
            (group.SortingLayer, group.SortingOrder) = (layer, order ?? group.SortingOrder);
    }
}
