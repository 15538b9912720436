namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Reports clicks, holds and hovers of a plain element. A right click counts as a hold.</summary>
public sealed class UIInputHandler
    : InputHandler,
        IPointerEnterHandler,
        IPointerExitHandler,
        IPointerDownHandler,
        IPointerUpHandler,
        IPointerClickHandler
{
    public float holdDelay = 0.2f;

    readonly BehaviorSubject<PointerEvent?> holdState = new(null);
    readonly Subject<Unit> holdAction = new();
    readonly Subject<Unit> clickAction = new();
    readonly Subject<bool> hovering = new();
    float? holdStartTime;
    bool canClick;

    public IObservable<PointerEvent?> HoldState => holdState;
    public IObservable<Unit> HoldAction => holdAction;
    public IObservable<Unit> ClickAction => clickAction;
    public override IObservable<Unit> OnClick => clickAction;
    public IObservable<bool> Hovering => hovering;

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (CanvasGroupsAllowInteraction.Value)
            hovering.OnNext(true);
    }

    public void OnPointerExit(PointerEvent pointer) => hovering.OnNext(false);

    public void OnPointerDown(PointerEvent pointer)
    {
        canClick = CanvasGroupsAllowInteraction.Value;
        if (!canClick)
            return;

        holdStartTime = Time.Now;
        holdState.OnNext(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        holdStartTime = null;
        holdState.OnNext(null);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (canClick && pointer.Button != PointerButton.Middle)
            (pointer.Button == PointerButton.Left ? clickAction : holdAction).OnNext(Unit.Default);
    }

    /// <summary>Lets nothing come of the press under way, as when what was pressed has made room for something else.</summary>
    public void ForgetPress() => (holdStartTime, canClick) = (null, false);

    protected override void OnEnabled() => hovering.OnNext(false);

    protected override void OnUpdate()
    {
        if (!AllowOtherInputs.Value)
            holdStartTime = null;
        if (!(Time.Now - holdStartTime > holdDelay))
            return;

        (holdStartTime, canClick) = (null, false);

        // Or the same press would go on to scroll the list underneath.
        holdState.Value?.DragObject = null;
        holdAction.OnNext(Unit.Default);
    }
}
