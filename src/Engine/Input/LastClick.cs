namespace Games.Quillmoor.Engine.Input;

/// <summary>Where the pointer last clicked. Whoever clicks on there without a pause still means what was there.</summary>
sealed class LastClick(SceneObject? target, Vector2 position)
{
    // Whoever clicks as fast as they can looks up later. Stepping briskly through pages is slower than that, and no haste.
    const float SecondsToSeeInHaste = 2 * PointerEvent.SecondsToSee;
    const float LongestGapInHaste = 0.25f;

    SceneObject? present;
    double presentSince;
    double lastPress = Time.Seen;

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

    /// <summary>Takes a further press. It still means what was there if the player cannot have seen yet what has come.</summary>
    public bool IsStillMeant(SceneObject? next)
    {
        var isHasty = Time.Seen - lastPress < LongestGapInHaste;
        lastPress = Time.Seen;
        return next != target && Time.Seen - presentSince < (isHasty ? SecondsToSeeInHaste : PointerEvent.SecondsToSee);
    }
}
