namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Which item is being dragged, hovered, previewed or dropped, anywhere in the application.</summary>
public interface IItemDragService
{
    IObservable<SceneObject?> DraggedItem { get; }

    /// <summary>The drop target under the pointer; null while nothing is dragged.</summary>
    IObservable<SceneObject?> HoveredItem { get; }
    IObservable<SceneObject?> DroppedItem { get; }
    IObservable<SceneObject?> PreviewedItem { get; }

    /// <summary>What the last item was dropped on. It does not replay.</summary>
    IObservable<SceneObject?> DroppedOnItem { get; }

    void DragStarted(SceneObject item);
    void DragEnded(SceneObject item);
    void HoverStarted(SceneObject item);

    /// <summary>Clears the hover a moment later, so that crossing to a neighbouring target does not flicker.</summary>
    void HoverEndedAsync(SceneObject item);
    void PreviewStarted(SceneObject item);
    void PreviewEnded(SceneObject item);
    void DropItem(SceneObject item);
    void DropItem(SceneObject item, SceneObject? droppedOn);
}

/// <inheritdoc/>
public sealed class ItemDragService : IItemDragService
{
    static readonly TimeSpan HoverLinger = TimeSpan.FromMilliseconds(100);

    readonly BehaviorSubject<SceneObject?> draggedItem = new(null);
    readonly BehaviorSubject<SceneObject?> hoveredItem = new(null);
    readonly BehaviorSubject<SceneObject?> previewedItem = new(null);
    readonly Subject<SceneObject?> droppedOnItem = new();
    readonly SerialDisposable hoverEnd = new();

    /// <summary>Weak, since the last card played would otherwise keep its whole match in memory.</summary>
    readonly BehaviorSubject<WeakReference?> droppedItem = new(null);

    public IObservable<SceneObject?> DraggedItem => Living(draggedItem);
    public IObservable<SceneObject?> DroppedItem => Living(droppedItem.Select(item => (SceneObject?)item?.Target));
    public IObservable<SceneObject?> PreviewedItem => Living(previewedItem);
    public IObservable<SceneObject?> DroppedOnItem => droppedOnItem;
    public IObservable<SceneObject?> HoveredItem =>
        hoveredItem
            .CombineLatest(draggedItem, (hovered, dragged) => dragged.Exists() ? hovered.OrNull() : null)
            .DistinctUntilChanged();

    public void DragStarted(SceneObject item)
    {
        draggedItem.OnNext(item);
        ForgetDrop();
    }

    public void DragEnded(SceneObject item) => Clear(draggedItem, item);

    public void HoverStarted(SceneObject item)
    {
        hoverEnd.Disposable = null;
        hoveredItem.OnNext(item);
        ForgetDrop();
    }

    public void HoverEndedAsync(SceneObject item)
    {
        if (hoveredItem.Value == item)
            hoverEnd.Disposable = Streams.Timer(HoverLinger).Subscribe(_ => hoveredItem.OnNext(null));
    }

    public void PreviewStarted(SceneObject item) => previewedItem.OnNext(item);

    public void PreviewEnded(SceneObject item) => Clear(previewedItem, item);

    public void DropItem(SceneObject item) => droppedItem.OnNext(new(item));

    public void DropItem(SceneObject item, SceneObject? droppedOn)
    {
        DropItem(item);
        droppedOnItem.OnNext(droppedOn);
    }

    static IObservable<SceneObject?> Living(IObservable<SceneObject?> items) => items.Select(item => item.OrNull());

    static void Clear(BehaviorSubject<SceneObject?> holder, SceneObject item)
    {
        if (holder.Value == item)
            holder.OnNext(null);
    }

    void ForgetDrop()
    {
        droppedItem.OnNext(null);
        droppedOnItem.OnNext(null);
    }
}
