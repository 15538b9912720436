/*
 * Sends zoom steps from two sources: the wheel, in OnScroll, and the change in the gap between two
 * fingers, which OnUpdate measures each frame. A press turns pinching on only when input is
 * accepted, so CanMove and the canvas group gate both sources. Both publish through the one
 * subject, where bringing the fingers together counts as moving away.
 */
using System.Globalization;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Turns pinches and turns of the wheel into steps of zoom. A positive step moves away.</summary>
public sealed class PinchZoomInput : Component, IPointerDownHandler, IPointerUpHandler, IScrollHandler
{
    public float scrollSensitivity = 0.2f;
    public float pinchSensitivity = 1;

    readonly Subject<float> zoomAdded = new();
    float previousDistance;
    bool touchActive;

    public bool CanMove { get; set; } = true;
    public IObservable<float> OnZoomAdded => zoomAdded;

    bool Accepts => CanMove && CanvasGroup.AllowsInteraction(this);

    public void OnPointerDown(PointerEvent pointer) => touchActive |= Accepts;

    public void OnPointerUp(PointerEvent pointer) => touchActive &= !Accepts;

    public void OnScroll(PointerEvent pointer)
    {
        if (Accepts)
            zoomAdded.OnNext(scrollSensitivity * -pointer.ScrollDelta.Y);
    }

    protected override void OnUpdate()
    {
        // With a sensitivity of 1, fingers that go from 100 to 80 apart give a step of 20. The
        // first frame of a pinch gives none, as there is no earlier distance to compare.
        var distance =
            touchActive && Pointers.TouchCount == 2
                ? Vector2.Distance(Pointers.GetTouch(0).Position, Pointers.GetTouch(1).Position)
                : 0;

        // Lifting a finger takes the distance to zero, which is no movement.
        if (previousDistance != 0 && distance != 0)
            zoomAdded.OnNext(pinchSensitivity * (previousDistance - distance));
        previousDistance = distance;
    }

    [CheatGUI("Frontend Map")]
    static void CheatGUI()
    {
        if (Application.Current.Scenes.FindAll<PinchZoomInput>() is not [var input, ..])
            return;

        using var row = Gui.Row();
        Gui.Label("Pinch Sensitivity");
        var text = Gui.TextField(input.pinchSensitivity.ToString(CultureInfo.InvariantCulture));
        // Text that does not parse, such as a half-typed number, leaves the sensitivity as it was.
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var sensitivity))
            input.pinchSensitivity = sensitivity;
    }
}
