/*
 * Scales its own transform by a zoom value that the wheel adds to and a pinch sets. The drag
 * handlers ask Pinch first, and pass the drag to the parent scroll view only when fewer than two
 * touches are down.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Zooms content by wheel or pinch, and hands one-finger drags on to the scroll view around it.</summary>
public sealed class ContentZoomer : Component, IScrollHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public float minZoom = 1;
    public float maxZoom = 2;
    public float scrollSensitivity = 0.2f;
    public float pinchSensitivity = 1;

    ScrollView? scrollView;
    (float Distance, float Zoom)? pinchStart;

    /// <summary>From 0, at the least zoom, to 1.</summary>
    public float ZoomValue
    {
        get;
        set
        {
            // Callers may overshoot, as the clamp is here. With the default limits, 0.5 gives a
            // scale of 1.5.
            field = Maths.Clamp01(value);
            Transform.LocalScale = new(Maths.Lerp(minZoom, maxZoom, field));
        }
    }

    public void OnScroll(PointerEvent pointer) => ZoomValue += scrollSensitivity * pointer.ScrollDelta.Y;

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!Pinch())
            scrollView?.OnBeginDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!Pinch())
            scrollView?.OnDrag(pointer);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        // Forgets the pinch once fewer than two touches are left. The scroll view gets the end in
        // either case, since its drag may have begun before the second finger came down.
        Pinch();
        scrollView?.OnEndDrag(pointer);
    }

    protected override void OnStart() => scrollView = this.GetComponentInParent<ScrollView>();

    bool Pinch()
    {
        if (Pointers.TouchCount < 2)
        {
            pinchStart = null;
            return false;
        }

        var distance = Vector2.Distance(Pointers.GetTouch(0).Position, Pointers.GetTouch(1).Position);
        // A start distance of zero cannot be divided by, so it is replaced. At sensitivity 1,
        // fingers moving from 100 to 150 apart take a value of 0.4 to 0.6.
        if (pinchStart is { Distance: > 0 } start)
            ZoomValue = start.Zoom * distance / start.Distance * pinchSensitivity;
        else
            pinchStart = (distance, ZoomValue);
        return true;
    }
}
