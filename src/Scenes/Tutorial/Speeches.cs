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

    /// <summary>The bubble of a speaker who is no card, or whose card does not say the name.</summary>
    public static MatchSpeechViewModel Fixed(string speakerId, float width, Label? name = null)
    {
        var view = new MatchSpeechViewModel { speechAudioConfig = Audio };
        view.container = Panel(name, view.text = Paragraph().FontSized(40))
            .Spaced(Space.Tiny)
            .On(Surfaces.Frame)
            .Pad(Space.Large)
            .Ghost()
            .Pops()
            .Hidden();
        return Stack(view.container)
            .Width(width)
            .With(new RegisterSpeakerForMatchSpeech { speakerId = speakerId })
            .As(view);
    }

    static Dictionary<string, SoundState> ByName(params SoundState[] states) =>
        states.ToDictionary(state => state.Name, StringComparer.OrdinalIgnoreCase);
}
