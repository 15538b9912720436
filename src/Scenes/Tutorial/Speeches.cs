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

    /// <summary>The small bubble of a speaker who is no card.</summary>
    public static MatchSpeechViewModel Fixed(string speakerId, float width)
    {
        var text = Paragraph().FontSized(40);
        var bubble = Panel(text).On(Surfaces.Frame).Pad(Space.Large).Ghost();
        return Stack(bubble).Width(width).Says(text, speakerId, bubble);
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
