namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>Posts one sound when its object is activated and another when it is deactivated.</summary>
public sealed class PlayAudioOnEnable : Component
{
    public SoundEvent? onEnableAudio;
    public SoundEvent? onDisableAudio;

    protected override void OnEnabled() => onEnableAudio?.Post(this);

    protected override void OnDisabled() => onDisableAudio?.Post(this);
}
