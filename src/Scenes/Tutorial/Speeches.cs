using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DialogueSystem;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The voices and bubbles of those who speak in and after a match.</summary>
public static class Speeches
{
    /// <summary>For lines that stay until the player clicks, as a hint beside them says.</summary>
    public static SpeechTimingConfig Unhurried =>
        new()
        {
            tweenWordsPerMinute = 600,
            displayWordsPerMinute = 120,
            minimumDurationSeconds = 3600,
        };

    public static SpeechAudioConfig Audio =>
        new()
        {
            soundBank = Sounds.DialogueBank,
            speechAudioEventId = DIALOGUE_EVENTS.CHARACTER_SPEECH_SYSTEM,
            characterAudioStates = ByName(STATES.CHARACTER.ANIMAL, STATES.CHARACTER.FEMALE, STATES.CHARACTER.MALE),
            emotionAudioStates = ByName(
                STATES.EMOTION.ANGER,
                STATES.EMOTION.FRUSTRATED,
                STATES.EMOTION.HAPPY,
                STATES.EMOTION.NERVOUS,
                STATES.EMOTION.SAD,
                STATES.EMOTION.SHOCK
            ),
        };

    /// <summary>The strip in which a speaker who is no card says one line.</summary>
    public static MatchSpeechViewModel Strip(string speakerId, float width, float height)
    {
        var text = Figure(size: 38).AlignText(TextAlignment.Left).Grow();
        var strip = Row(Icon(Icons.Chat, 36).Tint(Palette.BrassLight), text)
            .Spaced(Space.Small)
            .Pad(Space.Medium, 0)
            .On(Surfaces.Frame)
            .Fill()
            .Ghost();
        return Box(strip).Size(width, height).Says(text, speakerId, strip);
    }

    /// <summary>Has a part say the lines of a speaker who is no card. What holds them comes and goes with each.</summary>
    public static MatchSpeechViewModel Says(this SceneObject part, Label text, string speakerId, SceneObject holder) =>
        part.With(new RegisterSpeakerForMatchSpeech { speakerId = speakerId })
            .As(
                new MatchSpeechViewModel
                {
                    speechAudioConfig = Audio,
                    text = text,
                    container = holder.Pops().Hidden(),
                }
            );

    static Dictionary<string, SoundState> ByName(params SoundState[] states) =>
        states.ToDictionary(state => state.Name, StringComparer.OrdinalIgnoreCase);
}
