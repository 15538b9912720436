namespace Games.Quillmoor.Engine.Input;

/// <summary>
/// Where the player last pressed. What has come under a pointer that rests there, or has become usable there, takes no click for
/// half a second: nobody has seen it yet, and whoever clicks on still means what was there. <see cref="FinalPress"/> asks for
/// more.
/// </summary>
sealed class LastClick
{
    readonly PointerEvent place = new();
    SceneObject? pointedAt;
    double since;
    bool isAttended;

    /// <summary>Whoever scrolls or points elsewhere has looked.</summary>
    public void Forget() => isAttended = false;

    public void Follow(Vector2 pointer) =>
        isAttended &= Vector2.Distance(place.Position, pointer) < EventSystem.Current.DragThreshold;

    /// <summary>Notes a press, be it of a key: what that changes here is as new as after a click.</summary>
    public void Press(Vector2 pointer)
    {
        Look();

        // A hand that drifts as it clicks on has not looked: the wait for what came before this press goes on.
        since = isAttended ? since : double.NegativeInfinity;
        (isAttended, place.Position) = (true, pointer);
        pointedAt = FindUsable(place);
    }

    /// <summary>Sees what is there now.</summary>
    public void Look()
    {
        if (isAttended && FindUsable(place) is var found && found != pointedAt)
            (pointedAt, since) = (found, Time.Seen);
    }

    /// <summary>Whether a click was meant for what is there now.</summary>
    public bool Allows(PointerEvent click)
    {
        Look();
        return FinalPress.Allows(click.ClickObject, click.PressTime)
            && (!isAttended || click.PressTime - since >= EventSystem.SecondsToSee);
    }

    /// <summary>The control that a press would reach there.</summary>
    internal static SceneObject? FindControl(PointerEvent place) =>
        PointerMessages.Click.FindHandler(EventSystem.Current.Raycast(place).Object);

    static SceneObject? FindUsable(PointerEvent place) =>
        FindControl(place) is { } control && control.GetComponent<Selectable>() is not { IsUsable: false }
            ? control
            : null;
}
