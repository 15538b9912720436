using QuillmoorGames.Velk.Game.Audio;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Wordless speech: a murmur whose pitch tells who speaks, and whose slope tells how they feel.</summary>
static class Voices
{
    public static SoundBank Bank()
    {
        var bank = new SoundBank(nameof(BANKS.DIALOGUE));
        bank.AddDialogue(DIALOGUE_EVENTS.CHARACTER_SPEECH_SYSTEM, states => Murmur(NoteOf(states), SlopeOf(states)));
        return bank;
    }

    static float NoteOf(IReadOnlyList<SoundState?> states) =>
        states.Contains(STATES.CHARACTER.FEMALE) ? -9
        : states.Contains(STATES.CHARACTER.ANIMAL) ? -26
        : -19;

    static float SlopeOf(IReadOnlyList<SoundState?> states) =>
        states.Intersect([STATES.EMOTION.HAPPY, STATES.EMOTION.SHOCK, STATES.EMOTION.NERVOUS]).Any() ? 2
        : states.Intersect([STATES.EMOTION.SAD, STATES.EMOTION.ANGER, STATES.EMOTION.FRUSTRATED]).Any() ? -2
        : -0.5f;

    static Sound Murmur(float note, float slope) =>
        new(
            Enumerable
                .Range(0, 3)
                .SelectMany(syllable => Syllable(note + syllable * slope + syllable % 2).At(syllable * 0.11f))
        )
        {
            Bus = Sounds.Buses.Effects,
            Gain = 0.16f,
        };

    // The upper partial, near 700 Hz in every voice, is what carries over the music.
    static Tone[] Syllable(float note) =>
        [Partial(note, 1, 1), Partial(note, MathF.Round(700 / Tone.Pitch(note)), 0.7f)];

    static Tone Partial(float note, float harmonic, float gain) =>
        new Tone(Wave.Pluck, Tone.Pitch(note) * harmonic, 0.13f, gain)
            .GlideTo(Tone.Pitch(note - 1) * harmonic)
            .Swell(0.3f);
}
