namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>A sound that is switched on and off by a pair of events.</summary>
public sealed class AudioToggle
{
    public SoundEvent? startAudio;
    public SoundEvent? stopAudio;

    ISceneNode? emitter;
    bool isOn;

    public void Toggle(ISceneNode node, bool on)
    {
        emitter = node;
        if (on && !isOn)
            PlayStartAudio();
        else if (!on && isOn)
            PlayStopAudio();
    }

    public void PlayStartAudio()
    {
        startAudio?.Post(emitter);
        isOn = true;
    }

    public void PlayStopAudio()
    {
        stopAudio?.Post(emitter);
        isOn = false;
    }
}
