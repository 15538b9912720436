namespace Games.Quillmoor.Engine.Input;

/// <summary>The kinds of pointer message, for code that sends or passes one on itself.</summary>
public static class PointerMessages
{
    public static PointerMessage<IPointerEnterHandler> Enter { get; } =
        new((handler, pointer) => handler.OnPointerEnter(pointer));
    public static PointerMessage<IPointerExitHandler> Exit { get; } =
        new((handler, pointer) => handler.OnPointerExit(pointer));
    public static PointerMessage<IPointerDownHandler> Down { get; } =
        new((handler, pointer) => handler.OnPointerDown(pointer));
    public static PointerMessage<IPointerUpHandler> Up { get; } =
        new((handler, pointer) => handler.OnPointerUp(pointer));
    public static PointerMessage<IPointerClickHandler> Click { get; } =
        new((handler, pointer) => handler.OnPointerClick(pointer));
    public static PointerMessage<IPotentialDragHandler> PotentialDrag { get; } =
        new((handler, pointer) => handler.OnPotentialDrag(pointer));
    public static PointerMessage<IBeginDragHandler> BeginDrag { get; } =
        new((handler, pointer) => handler.OnBeginDrag(pointer));
    public static PointerMessage<IDragHandler> Drag { get; } = new((handler, pointer) => handler.OnDrag(pointer));
    public static PointerMessage<IEndDragHandler> EndDrag { get; } =
        new((handler, pointer) => handler.OnEndDrag(pointer));
    public static PointerMessage<IDropHandler> Drop { get; } = new((handler, pointer) => handler.OnDrop(pointer));
    public static PointerMessage<IScrollHandler> Scroll { get; } = new((handler, pointer) => handler.OnScroll(pointer));
}

/// <summary>One kind of pointer message, delivered to the enabled components that handle it.</summary>
public sealed class PointerMessage<THandler>(Action<THandler, PointerEvent> deliver)
    where THandler : class
{
    /// <summary>The object itself or its nearest ancestor with an enabled handler.</summary>
    public SceneObject? FindHandler(SceneObject? start) => HandlerSearch.Nearest<THandler>(start);

    /// <summary>Delivers to the handlers on this very object.</summary>
    public void Send(SceneObject? target, PointerEvent pointer) => HandlerSearch.Deliver(target, pointer, deliver);

    /// <summary>Delivers to the nearest object that handles the message, and returns that object.</summary>
    public SceneObject? Bubble(SceneObject? start, PointerEvent pointer)
    {
        var target = FindHandler(start);
        Send(target, pointer);
        return target;
    }
}
