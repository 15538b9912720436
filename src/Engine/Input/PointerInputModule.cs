/*
 * Carries one button through press, drag and release, with all state kept in its PointerEvent.
 * Position and Hit must be current before each call. Press picks the objects that will hear of the
 * click, drag and release, ProcessDrag may withdraw the click, and Release informs them and clears
 * them. The module enabled last supplies the drag step.
 */
namespace Games.Quillmoor.Engine.Input;

/// <summary>Turns presses, moves and releases into handler calls. An enabled subclass in a scene replaces the standard one.</summary>
public class PointerInputModule : Component
{
    protected override void OnEnabled() => EventSystem.Current.Modules.Add(this);

    protected override void OnDisabled() => EventSystem.Current.Modules.Remove(this);

    internal static void Press(PointerEvent pointer)
    {
        var under = pointer.HitObject;
        pointer.IsPressed = true;
        pointer.IsDragging = pointer.HasLostGrip = false;
        pointer.EligibleForClick = true;
        pointer.UseDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        pointer.PressTime = Time.Seen;

        var events = EventSystem.Current;
        // Comes before any handler runs, so whatever the handlers bring under the pointer counts
        // as new.
        events.LastClick.Press(pointer.Position);
        // Cleared ahead of the down message, so a selection made by a down handler stays.
        if (HandlerSearch.Nearest<ISelectHandler>(under) != events.Selected)
            events.Selected = null;

        pointer.ClickObject = PointerMessages.Click.FindHandler(under);
        // Set before the down message, so a down handler can still clear it to prevent a drag.
        pointer.DragObject = PointerMessages.Drag.FindHandler(under);
        // Without a down handler the click object takes the press, and so still hears the release.
        pointer.PressedObject = PointerMessages.Down.Bubble(under, pointer) ?? pointer.ClickObject;
        PointerMessages.PotentialDrag.Send(pointer.DragObject, pointer);
    }

    internal static void Release(PointerEvent pointer)
    {
        var under = pointer.HitObject;
        pointer.IsPressed = false;

        PointerMessages.Up.Send(pointer.PressedObject, pointer);
        // Compares handlers, not the objects hit: pressing a button's label and releasing on its
        // icon still clicks the button.
        if (
            pointer.EligibleForClick
            && pointer.ClickObject == PointerMessages.Click.FindHandler(under)
            && EventSystem.Current.LastClick.Allows(pointer)
        )
            PointerMessages.Click.Send(pointer.ClickObject, pointer);

        if (pointer is { IsDragging: true, DragObject: not null })
        {
            PointerMessages.Drop.Bubble(under, pointer);
            PointerMessages.EndDrag.Send(pointer.DragObject, pointer);
        }

        pointer.EligibleForClick = false;
        pointer.IsDragging = false;
        pointer.PressedObject = pointer.ClickObject = pointer.DragObject = null;
    }

    /// <summary>Ends a press without a click or a drop.</summary>
    internal static void Abandon(PointerEvent pointer)
    {
        // With no hit, Release finds no click or drop target, yet still sends the up and end-drag
        // messages.
        var hit = pointer.Hit;
        pointer.Hit = default;
        Release(pointer);
        pointer.Hit = hit;
    }

    /// <summary>The drag step, run for a pressed pointer whenever it moves and once in every other frame.</summary>
    protected internal virtual void ProcessDrag(PointerEvent pointer)
    {
        if ((pointer.Delta == Vector2.Zero && !pointer.HasLostGrip) || !pointer.DragObject.Exists())
            return;

        if (!pointer.IsDragging)
        {
            // Measures the straight distance from the press, not the path travelled: at a
            // threshold of 10, 9.9 pixels wait and exactly 10 begin the drag.
            if (
                pointer.UseDragThreshold
                && Vector2.Distance(pointer.PressPosition, pointer.Position) < EventSystem.Current.DragThreshold
            )
                return;

            PointerMessages.BeginDrag.Send(pointer.DragObject, pointer);
            pointer.IsDragging = true;
        }

        // Dragging a list by one of its buttons lets go of the button.
        if (pointer.PressedObject != pointer.DragObject)
        {
            PointerMessages.Up.Send(pointer.PressedObject, pointer);
            pointer.EligibleForClick = false;
            // Keeps Release from sending a second up message.
            pointer.PressedObject = null;
        }

        PointerMessages.Drag.Send(pointer.DragObject, pointer);
        pointer.HasLostGrip = false;
    }
}
