using QuillmoorGames.Velk.Game.Audio;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The few gestures that every sound is made of. Notes are semitones above the A at 440 Hz; the key is A minor.</summary>
static class Instruments
{
    static readonly SoundBus Master = new(GAME_PARAMETERS.MASTER_VOLUME);

    public static SoundBus EffectsBus { get; } = new(GAME_PARAMETERS.SFX_VOLUME, Master);
    public static SoundBus MusicBus { get; } = new(GAME_PARAMETERS.MUSIC_VOLUME, Master);

    /// <summary>A fingernail on wood.</summary>
    public static Tone[] Tick(float note) =>
        [
            new(Wave.Sine, Tone.Pitch(note), 0.06f, 0.5f) { Decay = 5 },
            new(Wave.Noise, 3200, 0.025f, 0.15f) { Decay = 5 },
        ];

    /// <summary>Card over felt, or air: a band of noise that moves between two frequencies.</summary>
    public static Tone[] Slide(float from, float to, float seconds) =>
        [new Tone(Wave.Noise, from, seconds, 0.4f).GlideTo(to).Swell(0.35f)];

    /// <summary>Something set down, heavier the lower and longer it is. Its knock is all that small speakers can play.</summary>
    public static Tone[] Thud(float frequency, float seconds) =>
        [
            new Tone(Wave.Pluck, frequency, seconds, 0.8f).GlideTo(frequency / 2),
            new Tone(Wave.Pluck, frequency * 3.2f, seconds * 0.6f, 0.6f).GlideTo(frequency * 2.4f),
            new(Wave.Noise, frequency * 7, seconds / 2, 0.55f) { Decay = 4 },
        ];

    /// <summary>Small bells, one after another.</summary>
    public static Tone[] Chime(float gap, params float[] notes) => Run(Wave.Bell, 0.6f, 0.4f, gap, notes);

    /// <summary>Plucked strings, one after another.</summary>
    public static Tone[] Strum(float gap, params float[] notes) => Run(Wave.Pluck, 0.45f, 0.45f, gap, notes);

    /// <summary>A chord that swells and dies away.</summary>
    public static Tone[] Swell(float seconds, params float[] notes) =>
        [.. notes.Select(note => new Tone(Wave.Pad, Tone.Pitch(note), seconds, 0.6f / notes.Length).Swell(0.35f))];

    /// <summary>A pure note that bends to another.</summary>
    public static Tone[] Bend(float from, float to, float seconds) =>
        [new Tone(Wave.Sine, Tone.Pitch(from), seconds, 0.35f).GlideTo(Tone.Pitch(to)).Swell(0.2f)];

    /// <summary>Canal water lapping at a quay, over twelve seconds.</summary>
    public static Tone[] Water() =>
        [
            .. Enumerable
                .Range(0, 6)
                .Select(wave =>
                    new Tone(Wave.Noise, 260 + wave % 3 * 90, 4.5f, 0.3f).GlideTo(520).Swell().At(wave * 2)
                ),
        ];

    /// <summary>Bars of held chords, each with a melody in even steps; a null step is a rest.</summary>
    public static Tone[] Bars(float seconds, Wave melody, params (float[] Chord, float?[] Notes)[] bars) =>
        [
            .. bars.SelectMany(
                (bar, index) =>
                    Swell(seconds * 1.6f, bar.Chord)
                        .Concat(Steps(melody, seconds / bar.Notes.Length, bar.Notes))
                        .ToArray()
                        .At(index * seconds)
            ),
        ];

    public static Tone[] At(this Tone[] tones, float seconds) => Array.ConvertAll(tones, tone => tone.At(seconds));

    public static Tone[] Times(this Tone[] tones, float gain) =>
        Array.ConvertAll(tones, tone => tone with { Gain = tone.Gain * gain });

    static Tone[] Run(Wave wave, float length, float gain, float gap, float[] notes) =>
        [.. notes.Select((note, index) => new Tone(wave, Tone.Pitch(note), length, gain).At(index * gap))];

    static IEnumerable<Tone> Steps(Wave wave, float gap, float?[] notes) =>
        notes
            .Index()
            .Where(step => step.Item is not null)
            .Select(step => new Tone(wave, Tone.Pitch(step.Item!.Value), 1.6f, 0.22f).At(step.Index * gap));
}
