using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Lets a running drag pass from one draggable element to the next, as when a finger slides along the hand.</summary>
public sealed class DragInputModule : PointerInputModule
{
    SceneObject? lastDragSource;
    SceneObject? lastDragTarget;
    bool stealEnabled;

    // The last card dragged would otherwise keep its whole match in memory.
    protected override void OnUpdate() =>
        (lastDragSource, lastDragTarget) = (lastDragSource.OrNull(), lastDragTarget.OrNull());

    protected override void ProcessDrag(PointerEvent pointer)
    {
        if (pointer.IsDragging)
            OfferDrag(pointer);
        if (pointer.HitObject is null)
            lastDragTarget = null;
        base.ProcessDrag(pointer);
    }

    static DraggableElement? ElementAt(SceneObject? target) =>
        target.OrNull()?.GetComponentInParent<DraggableElement>();

    void OfferDrag(PointerEvent pointer)
    {
        var (source, target) = (pointer.DragObject, pointer.HitObject);
        if (source != lastDragSource)
            (lastDragSource, stealEnabled) = (source, ElementAt(source)?.CanStealDrag == true);
        if (!stealEnabled || target == lastDragTarget || ElementAt(lastDragTarget) is { CanAllowSteal: false })
            return;

        lastDragTarget = target;
        if (ElementAt(target) is not { Enabled: true, CanStealDrag: true } thief || thief.SceneObject == source)
            return;

        PointerMessages.EndDrag.Send(source, pointer);
        PointerMessages.BeginDrag.Send(thief.SceneObject, pointer);
        pointer.DragObject = thief.SceneObject;
    }
}
