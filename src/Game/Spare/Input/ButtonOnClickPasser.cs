/*
 * Forwards the pointer and submit events that its object receives, unchanged, to the same handler
 * on another button, which then reacts by its own rules. Without a target the events are dropped.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Makes another button react as if it had been touched in this object's place.</summary>
public sealed class ButtonOnClickPasser
    : Component,
        IPointerClickHandler,
        ISubmitHandler,
        IPointerDownHandler,
        IPointerUpHandler,
        IPointerEnterHandler,
        IPointerExitHandler
{
    /// <summary>
    /// Read at each event, so a target changed between down and up gets only the second half of the
    /// press.
    /// </summary>
    public Button? buttonToPassTo;

    public void OnPointerClick(PointerEvent pointer) => buttonToPassTo?.OnPointerClick(pointer);

    public void OnSubmit() => buttonToPassTo?.OnSubmit();

    public void OnPointerDown(PointerEvent pointer) => buttonToPassTo?.OnPointerDown(pointer);

    public void OnPointerUp(PointerEvent pointer) => buttonToPassTo?.OnPointerUp(pointer);

    public void OnPointerEnter(PointerEvent pointer) => buttonToPassTo?.OnPointerEnter(pointer);

    public void OnPointerExit(PointerEvent pointer) => buttonToPassTo?.OnPointerExit(pointer);
}
