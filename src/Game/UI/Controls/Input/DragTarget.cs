namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Something that accepts a drop, and tells the item drag service while the pointer is over it.</summary>
public sealed class DragTarget : Component, IDropHandler, IPointerEnterHandler, IPointerExitHandler
{
    readonly Subject<SceneObject?> droppedItem = new();

    [Inject]
    IItemDragService itemDragService = null!;

    public IObservable<SceneObject?> DroppedItem => droppedItem;

    public void OnDrop(PointerEvent pointer) => droppedItem.OnNext(pointer.DragObject);

    public void OnPointerEnter(PointerEvent pointer) => itemDragService.HoverStarted(SceneObject);

    public void OnPointerExit(PointerEvent pointer) => itemDragService.HoverEndedAsync(SceneObject);

    protected override void OnDisabled() => itemDragService.HoverEndedAsync(SceneObject);
}
