namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Turns pointer events into presses of the <see cref="ButtonVisual"/> on its object.</summary>
public sealed class ButtonEventTriggers : Component, IPointerDownHandler, IPointerUpHandler, IPointerExitHandler
{
    ButtonVisual? buttonVisual;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (buttonVisual is not { Interactable: true } || !CanvasGroup.AllowsInteraction(this))
            return;

        if (buttonVisual.UseHoldTap)
            pointer.EligibleForClick = false;
        SetHolding(buttonVisual, true);
    }

    public void OnPointerUp(PointerEvent pointer) => LetGo();

    public void OnPointerExit(PointerEvent pointer) => LetGo();

    protected override void OnCreated() => buttonVisual = this.GetComponent<ButtonVisual>();

    protected override void OnDisabled() => LetGo();

    static void SetHolding(ButtonVisual visual, bool holding)
    {
        visual.IsHolding = holding;
        visual.DoPress();
        visual.SetHighlight(holding);
    }

    // Only a press can end. A mouse that merely passes over must not empty the fill, and a button
    // that was switched off during the press must not stay squashed or go on to confirm.
    void LetGo()
    {
        if (buttonVisual is { IsHolding: true })
            SetHolding(buttonVisual, false);
    }
}
