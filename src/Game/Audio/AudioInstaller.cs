namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>Binds the audio service, with its own object as the emitter, and keeps the game's sound banks loaded.</summary>
public sealed class AudioInstaller : Component, IInstaller
{
    public AudioConfig audioConfig = new();
    public SoundBank[] banks = [];

    public void Install(Bindings bindings)
    {
        foreach (var bank in banks)
            bank.Load().AddTo(this);

        bindings.Instance(audioConfig);
        bindings.Single<AudioService>().WithArguments(SceneObject);
    }
}
