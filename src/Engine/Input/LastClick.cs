namespace Games.Quillmoor.Engine.Input;

/// <summary>Where the pointer last clicked. Whoever clicks on there without a pause still means what was there.</summary>
sealed class LastClick(SceneObject? target, Vector2 position)
{
    SceneObject? present;
    double presentSince;

    /// <summary>Sees what has come to this place. False once the pointer has left, and whatever it finds is meant.</summary>
    public bool Follow(PointerEvent pointer)
    {
        if (Vector2.Distance(position, pointer.Position) >= EventSystem.Current.DragThreshold)
            return false;

        var found = PointerMessages.Click.FindHandler(pointer.HitObject);
        if (found != present)
            (present, presentSince) = (found, Time.Seen);
        return true;
    }

    /// <summary>Whether something else has come too lately for the player to have seen it.</summary>
    public bool IsUnseen(SceneObject? next) =>
        next != target && Time.Seen - presentSince < PointerEvent.SecondsToSee;
}
