namespace QuillmoorGames.Velk.Game.Playables;

/// <summary>Acts on the track's binding in the clip's first frame, and not again however often playback returns to the clip.</summary>
abstract class OneShotBehaviour<T> : ClipBehaviour
    where T : class
{
    bool triggered;

    public override void OnGraphStart() => triggered = false;

    public override void ProcessFrame()
    {
        if (triggered || Binding<T>() is not { } binding)
            return;

        triggered = true;
        Act(binding);
    }

    protected abstract void Act(T binding);
}
