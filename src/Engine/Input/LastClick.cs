namespace Games.Quillmoor.Engine.Input;

/// <summary>
/// Where and when the player last pressed. What has come under a pointer that rests there, or has become usable there, takes no
/// click for half a second: nobody has seen it yet, and whoever clicks on still means what was there. A button whose press is
/// final takes none of a quick run of presses either, be they clicks or Enter, unless it has been there for a good while.
/// </summary>
sealed class LastClick
{
    const float SecondsToInsist = 3;

    readonly PointerEvent place = new();
    readonly Sight pointedAt = new();
    readonly Sight selected = new();
    double pressTime = double.NegativeInfinity;
    double pause;
    bool isAttended;

    /// <summary>Whoever scrolls or points elsewhere has looked.</summary>
    public void Forget() => isAttended = false;

    public void Follow(Vector2 pointer) =>
        isAttended &= Vector2.Distance(place.Position, pointer) < EventSystem.Current.DragThreshold;

    /// <summary>Notes a press, be it of a key: what that changes here is as new as after a click.</summary>
    public void Press(Vector2 pointer)
    {
        Look();
        (pause, pressTime) = (Time.Seen - pressTime, Time.Seen);

        // A hand that drifts as it clicks on has not looked: the wait for what came before this press goes on.
        var since = isAttended ? pointedAt.Since : double.NegativeInfinity;
        (isAttended, place.Position) = (true, pointer);
        (pointedAt.Control, pointedAt.Since) = (FindUsable(), since);
    }

    /// <summary>Sees what is there now.</summary>
    public void Look()
    {
        if (isAttended)
            pointedAt.Look(FindUsable());
        selected.Look(IfUsable(EventSystem.Current.Selected));
    }

    /// <summary>Whether a click that was pressed at that time was meant for what is there now.</summary>
    public bool Allows(double clickTime)
    {
        Look();
        return !isAttended || clickTime - pointedAt.Since >= EventSystem.SecondsToSee && IsMeant(pointedAt, clickTime);
    }

    /// <summary>Whether Enter, which was just pressed, was meant for the selected control.</summary>
    public bool AllowsSubmit() => IsMeant(selected, pressTime);

    /// <summary>Whoever pauses before a press means it, as does whoever insists.</summary>
    bool IsMeant(Sight sight, double time)
    {
        if (sight.Control?.GetComponent<Button>() is not { IsFinal: true })
            return true;

        var seconds = time - sight.Since;
        if (seconds < SecondsToInsist && (seconds < EventSystem.SecondsToSee || pause < EventSystem.SecondsToMean))
            return false;

        // What it would do next, nobody has seen.
        sight.Since = time;
        return true;
    }

    SceneObject? FindUsable() => IfUsable(PointerMessages.Click.FindHandler(EventSystem.Current.Raycast(place).Object));

    static SceneObject? IfUsable(SceneObject? control) =>
        control?.GetComponent<Selectable>() is { IsUsable: false } ? null : control;

    /// <summary>A control that a press would work, and since when.</summary>
    sealed class Sight
    {
        public SceneObject? Control { get; set; }
        public double Since { get; set; }

        public void Look(SceneObject? found)
        {
            if (found != Control)
                (Control, Since) = (found, Time.Seen);
        }
    }
}
