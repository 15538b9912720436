namespace Games.Quillmoor.Engine.UI;

/// <summary>A control that is clicked.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    readonly Subject<Unit> clicked = new();

    public IObservable<Unit> Clicked => clicked;
    public bool HasListeners => clicked.HasObservers;

    /// <summary>Raises <see cref="Clicked"/>, whether the button is usable or not.</summary>
    public void RaiseClick() => clicked.OnNext(Unit.Default);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (CanUse(pointer))
            RaiseClick();
    }

    public void OnSubmit()
    {
        if (IsUsable)
            RaiseClick();
    }
}
