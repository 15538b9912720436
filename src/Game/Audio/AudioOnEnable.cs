namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>Posts a sound each time its object is activated.</summary>
public sealed class AudioEventOnEnable : Component
{
    public SoundEvent? audioEvent;

    protected override void OnEnabled() => audioEvent?.Post(this);
}

/// <summary>Posts one sound when its object is activated and another when it is deactivated.</summary>
public sealed class PlayAudioOnEnable : Component
{
    public SoundEvent? onEnableAudio;
    public SoundEvent? onDisableAudio;

    protected override void OnEnabled() => onEnableAudio?.Post(this);

    protected override void OnDisabled() => onDisableAudio?.Post(this);
}
