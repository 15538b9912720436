/*
 * Builds nine wordless murmurs, one for each pairing of three base notes with three slopes, and
 * gives their bank a function that picks among them. Bank makes them all up front through Murmur,
 * Syllable and Overtone. For a given line, NoteOf and SlopeOf turn its states into the same
 * constants, which together form the key.
 */
using QuillmoorGames.Velk.Game.Audio;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Wordless speech: a murmur whose pitch tells who speaks, and whose slope tells how they feel.</summary>
static class Voices
{
    const float Woman = -9;
    const float Man = -19;
    const float Animal = -26;

    const float Up = 2;
    const float Level = -0.5f;
    const float Down = -2;

    public static SoundBank Bank()
    {
        var lines = new[] { Woman, Man, Animal }
            .SelectMany(_ => new[] { Up, Level, Down }, (note, slope) => (note, slope))
            .ToDictionary(line => line, line => Murmur(line.note, line.slope));
        var bank = new SoundBank(nameof(BANKS.DIALOGUE));
        // The float keys match exactly because both helpers return only the constants that built
        // the table. A computed note or slope would miss and throw.
        bank.AddDialogue(
            DIALOGUE_EVENTS.CHARACTER_SPEECH_SYSTEM,
            lines.Values,
            states => lines[(NoteOf(states), SlopeOf(states))]
        );
        return bank;
    }

    static float NoteOf(IReadOnlyList<SoundState?> states) =>
        states.Contains(STATES.CHARACTER.FEMALE) ? Woman
        : states.Contains(STATES.CHARACTER.ANIMAL) ? Animal
        : Man;

    /// <summary>
    /// A rising feeling wins over a falling one, and an empty list is level.
    /// </summary>
    static float SlopeOf(IReadOnlyList<SoundState?> states) =>
        states.Intersect([STATES.EMOTION.HAPPY, STATES.EMOTION.SHOCK, STATES.EMOTION.NERVOUS]).Any() ? Up
        : states.Intersect([STATES.EMOTION.SAD, STATES.EMOTION.ANGER, STATES.EMOTION.FRUSTRATED]).Any() ? Down
        : Level;

    /// <summary>
    /// The remainder lifts only the middle syllable: a woman's rising line runs -9, -6, -5.
    /// </summary>
    static Sound Murmur(float note, float slope) =>
        new(
            Enumerable
                .Range(0, 3)
                .SelectMany(syllable => Syllable(note + syllable * slope + syllable % 2).At(syllable * 0.13f))
        )
        {
            Bus = Sounds.Buses.Effects,
            Gain = 0.8f,
            Width = 0.5f,
            Variation = (0.6f, 1),
        };

    // The overtone, near 700 Hz in every voice, is what carries over the music.
    static Tone[] Syllable(float note) => [.. Instruments.Hum(note, note - 1, 0.17f), Overtone(note)];

    static Tone Overtone(float note)
    {
        // Rounding keeps the overtone a whole multiple of the voice: at 130 Hz, 5.4 becomes 5,
        // which gives 650 Hz.
        var harmonic = MathF.Round(700 / Tone.Pitch(note));
        return new Tone(Wave.Pluck, Tone.Pitch(note) * harmonic, 0.13f, 0.2f)
            .GlideTo(Tone.Pitch(note - 1) * harmonic)
            .Swell(0.3f);
    }
}
