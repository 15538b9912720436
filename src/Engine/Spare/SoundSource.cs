/*
 * Keeps the voice it started last, so that another Play, or disabling the component, can stop it.
 */
namespace Games.Quillmoor.Engine.Audio;

/// <summary>Plays one sound directly, at a volume that code controls.</summary>
public sealed class SoundSource(Sound sound) : Component
{
    Voice? voice;

    public bool IsPlaying => voice is { IsLive: true };

    public float Volume
    {
        get;
        set
        {
            // Kept even without a voice, since the next Play starts at this volume.
            field = value;
            voice?.Volume = value;
        }
    } = 1;

    public void Play(float startTime = 0)
    {
        Stop();
        voice = SoundEngine.Current.Play(sound, this, Volume, startTime);
    }

    public void Stop() => voice?.Stop();

    protected override void OnDisabled() => Stop();
}
