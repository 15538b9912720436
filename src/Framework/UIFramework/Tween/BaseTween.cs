namespace Games.Quillmoor.UIFramework;

/// <summary>An animation between two sides: forward is its end, backward its start.</summary>
public abstract class BaseTween : Component
{
    public bool playOnAwake;
    public bool playOnEnable;

    /// <summary>Animates from the other side to this one.</summary>
    public abstract Task Play(bool forward);

    /// <summary>Animates from the current value, unless the tween is on or heading to this side.</summary>
    public abstract Task SetState(bool forward);

    public abstract void Snap(bool forward);

    /// <summary>Forgets the side, so that the next <see cref="SetState"/> always animates.</summary>
    public abstract void ClearState();

    protected override void OnCreated()
    {
        if (playOnAwake && !playOnEnable)
            Play(true).Forget();
    }

    protected override void OnEnabled()
    {
        if (playOnEnable)
            Play(true).Forget();
    }
}
