namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>Posts a sound each time its object is activated.</summary>
public sealed class AudioEventOnEnable : Component
{
    public SoundEvent? audioEvent;

    protected override void OnEnabled() => audioEvent?.Post(this);
}
