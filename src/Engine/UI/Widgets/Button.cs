namespace Games.Quillmoor.Engine.UI;

/// <summary>A control that is clicked.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    readonly Subject<Unit> clicked = new();
    readonly Subject<Unit> refused = new();

    public IObservable<Unit> Clicked => clicked;

    /// <summary>Clicks on it while it is not interactable, for a screen that can say what is missing.</summary>
    public IObservable<Unit> Refused => refused;
    public bool HasListeners => clicked.HasObservers;

    /// <summary>Raises <see cref="Clicked"/>, whether the button is usable or not.</summary>
    public void RaiseClick() => clicked.OnNext(Unit.Default);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (CanUse(pointer))
            RaiseClick();
        else if (pointer.Button == PointerButton.Left && !Interactable && CanvasGroup.AllowsInteraction(this))
            refused.OnNext(Unit.Default);
    }

    public void OnSubmit()
    {
        if (IsUsable)
            RaiseClick();
    }
}
