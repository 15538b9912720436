namespace Games.Quillmoor.Engine.Input;

/// <summary>
/// Where the player last clicked. What has come under a pointer that rests there, or has become usable there, takes no click
/// for half a second: nobody has seen it yet, and whoever clicks on still means what was there.
/// </summary>
sealed class LastClick
{
    readonly PointerEvent place = new();
    SceneObject? present;
    double presentSince;
    bool isAttended;

    /// <summary>Whoever scrolls or points elsewhere has looked.</summary>
    public void Forget() => isAttended = false;

    public void Follow(Vector2 pointer) =>
        isAttended &= Vector2.Distance(place.Position, pointer) < EventSystem.Current.DragThreshold;

    /// <summary>Notes a press, be it of a key: what that changes here is as new as after a click.</summary>
    public void Press(Vector2 pointer)
    {
        Look();
        if (!isAttended)
            presentSince = double.NegativeInfinity;

        // A hand that drifts as it clicks on has not looked: the wait for what came before this press goes on.
        (isAttended, place.Position) = (true, pointer);
        present = FindUsable();
    }

    /// <summary>Sees what is there now.</summary>
    public void Look()
    {
        if (!isAttended || FindUsable() is var found && found == present)
            return;

        (present, presentSince) = (found, Time.Seen);
    }

    /// <summary>Whether a press of that time was meant for what is there now.</summary>
    public bool Allows(double pressTime)
    {
        Look();
        return !isAttended || pressTime - presentSince >= EventSystem.SecondsToSee;
    }

    SceneObject? FindUsable()
    {
        var found = PointerMessages.Click.FindHandler(EventSystem.Current.Raycast(place).Object);
        return found?.GetComponent<Selectable>() is { IsUsable: false } ? null : found;
    }
}
