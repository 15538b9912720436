using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>Turns a speech's selectors into a voice line: its own recording if it has one, else a line that suits the speaker.</summary>
public sealed class SpeechAudioConfig
{
    public required SoundBank soundBank;
    public required SoundEvent speechAudioEventId;

    /// <summary>The name of a line's own event, from its text key.</summary>
    public string specificLineAudioEventFormat = "{0}";

    /// <summary>By character, and by gender for characters without a voice of their own.</summary>
    public Dictionary<string, SoundState> characterAudioStates = [];
    public Dictionary<string, SoundState> emotionAudioStates = [];
    public Dictionary<string, SoundState> emoteAudioStates = [];

    public IDisposable LoadSoundBank() => soundBank.Load();

    public bool TryPlayDialogue(ISceneNode? speaker, SpeechAudio? speechAudio) =>
        speaker.Exists()
        && speechAudio is not null
        && (PlayOwnLine(speaker, speechAudio.Line) || PlaySuitingLine(speaker, speechAudio));

    static SoundState? Find(Dictionary<string, SoundState> states, string? name) =>
        states.GetValueOrDefault(name ?? "");

    bool PlayOwnLine(ISceneNode speaker, string? line)
    {
        if (string.IsNullOrEmpty(line))
            return false;

        var recording = new SoundEvent(specificLineAudioEventFormat.Replace("{0}", line, StringComparison.Ordinal));
        if (SoundEngine.Current.Knows(recording) && recording.Post(speaker))
            return true;

        GameLogger.Debug($"No specific line audio for {line}. Skipping to normal dialogue...");
        return false;
    }

    bool PlaySuitingLine(ISceneNode speaker, SpeechAudio audio)
    {
        var sound = SoundEngine.Current.ResolveDialogue(
            speechAudioEventId,
            Find(characterAudioStates, audio.Character) ?? Find(characterAudioStates, audio.Gender),
            Find(emotionAudioStates, audio.Emotion),
            Find(emoteAudioStates, audio.Emote)
        );
        if (sound is null)
            GameLogger.Error(
                $"Likely failed to play speech audio (nodeId result was 0) {audio.Character ?? audio.Gender}_{audio.Emotion}_{audio.Emote}!"
            );
        else
            SoundEngine.Current.Play(sound, speaker);
        return sound is not null;
    }
}
