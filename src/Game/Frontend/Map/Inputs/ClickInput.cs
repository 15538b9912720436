namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Tells of clicks on the map itself. The click that ends a drag or a pinch does not count.</summary>
public sealed class ClickInput : Component, IPointerDownHandler, IBeginDragHandler, IPointerClickHandler
{
    readonly Subject<Unit> clicks = new();
    bool canClick = true;

    public IObservable<Unit> OnClick => clicks;

    public void OnPointerDown(PointerEvent pointer) => canClick = Accepts(pointer);

    public void OnBeginDrag(PointerEvent pointer) => canClick = false;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (canClick && Accepts(pointer))
            clicks.OnNext(Unit.Default);
    }

    bool Accepts(PointerEvent pointer) =>
        pointer.Button == PointerButton.Left && Pointers.TouchCount <= 1 && CanvasGroup.AllowsInteraction(this);
}
