namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Tells a click on a deck's card from a hold. A press of the right button is a hold at once.</summary>
public sealed class DeckCardInputHandler : InputHandler, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    public float holdDelay = 0.2f;

    readonly Subject<Unit> clicked = new();
    readonly Subject<bool> secondaryAction = new();
    readonly BehaviorSubject<PointerEvent?> holdState = new(null);
    float? holdStartTime;

    public override IObservable<Unit> OnClick => clicked;

    /// <summary>True when a hold begins, and false when the pointer is lifted.</summary>
    public IObservable<bool> SecondaryAction => secondaryAction;

    public IObservable<PointerEvent?> HoldState => holdState;

    bool AllowsHolds => CanvasGroupsAllowInteraction.Value && AllowOtherInputs.Value;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!AllowsHolds)
            return;

        if (pointer.Button == PointerButton.Right)
        {
            Hold(pointer);
            return;
        }

        holdStartTime = Time.Now;
        holdState.OnNext(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        holdStartTime = null;
        holdState.OnNext(null);
        secondaryAction.OnNext(false);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left)
            clicked.OnNext(Unit.Default);
    }

    protected override void OnUpdate()
    {
        if (!AllowsHolds)
            holdStartTime = null;
        if (Time.Now - holdStartTime > holdDelay && holdState.Value is { } pointer)
            Hold(pointer);
    }

    /// <summary>Neither a drag nor a click may follow.</summary>
    void Hold(PointerEvent pointer)
    {
        holdStartTime = null;
        (pointer.DragObject, pointer.EligibleForClick) = (null, false);
        secondaryAction.OnNext(true);
    }
}
