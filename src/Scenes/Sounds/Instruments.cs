namespace QuillmoorGames.Velk.Scenes;

/// <summary>The few gestures that every sound is made of. Notes are semitones above the A at 440 Hz; the key is A minor.</summary>
static class Instruments
{
    static readonly Recording Harp = new("notes/harp");
    static readonly Recording LowHarp = new("notes/harp-low") { Frequency = 220 };
    static readonly Recording Pizzicato = new("notes/pizzicato") { Frequency = 220, Onset = 0.05f };
    static readonly Recording Celesta = new("notes/celesta") { Frequency = 880 };
    static readonly Recording Bell = new("notes/bell");
    static readonly Recording Strings = new("notes/strings") { Frequency = 220, Onset = 0.25f };
    static readonly Recording Horns = new("notes/horns") { Frequency = 220, Onset = 0.03f };
    static readonly Recording Choir = new("notes/choir") { Frequency = 220 };
    static readonly Recording Vowel = new("notes/choir") { Frequency = 220, Onset = 0.4f };
    static readonly Recording Timpani = new("notes/timpani") { Frequency = 110 };
    static readonly Recording Taiko = new("notes/taiko") { Frequency = 110 };
    static readonly Recording Wood = new("notes/wood");
    static readonly Recording Brush = new("notes/brush");
    static readonly Recording Triangle = new("notes/triangle");
    static readonly Recording Jingle = new("notes/jingle");
    static readonly Recording Clash = new("notes/clash");
    static readonly Recording Anvil = new("notes/anvil");
    static readonly Recording Cymbal = new("notes/cymbal");
    static readonly Recording Sea = new("notes/sea");
    static readonly Recording Birds = new("notes/birds");

    /// <summary>A fingernail on wood.</summary>
    public static Tone[] Tick(float note) => [Ring(Wood, note, 0.15f, 1)];

    /// <summary>Feet or hooves on stone, no two of which are even.</summary>
    public static Tone[] Walk(float note, float pace, int steps) =>
        [
            .. Enumerable
                .Range(0, steps)
                .SelectMany(step => Tick(note - step % 2 * 2).At(pace * (step - step % 2 * 0.12f))),
        ];

    /// <summary>A rope or a board under strain: it gives in small jerks, which quicken.</summary>
    public static Tone[] Creak(float note, float seconds)
    {
        var jerks = (int)(seconds * 30);
        return
        [
            .. Enumerable
                .Range(1, jerks)
                .Select(jerk => jerk / (float)jerks)
                .Select(share =>
                    Ring(Wood, note + 5 * share, 0.07f, 0.3f + share * (1 - share) * 2).At(seconds * MathF.Sqrt(share))
                ),
        ];
    }

    /// <summary>Card over felt, or air: a band of noise that moves between two frequencies.</summary>
    public static Tone[] Slide(float from, float to, float seconds) =>
        [new Tone(Wave.Noise, from, seconds, 0.65f).GlideTo(to).Swell(0.35f)];

    /// <summary>A card that meets the table. The higher, the lighter.</summary>
    public static Tone[] Pat(float note) => [Ring(Brush, note, 0.18f, 0.75f)];

    /// <summary>Many hands, which soon tire.</summary>
    public static Tone[] Applause(float seconds)
    {
        const int clapsPerSecond = 45;
        var chance = new Random(1);
        return
        [
            .. Enumerable
                .Range(0, (int)(seconds * clapsPerSecond))
                .Select(_ => chance.NextSingle())
                .SelectMany(share =>
                    Pat(chance.Next(13, 25)).Times(MathF.Min(share * 8, 1 - share)).At(share * seconds)
                ),
        ];
    }

    /// <summary>Something set down, heavier the lower and longer it is. Its knock is all that small speakers can play.</summary>
    public static Tone[] Thud(float frequency, float seconds) =>
        [
            new(Taiko, frequency, seconds * 1.6f, 0.7f),
            new Tone(Wave.Pluck, frequency * 3.2f, seconds * 0.6f, 0.45f).GlideTo(frequency * 2.4f),
            new(Wave.Noise, frequency * 7, seconds / 2, 0.4f) { Decay = 4 },
        ];

    /// <summary>A kettledrum, far back in the hall. Its notes lie between -31 and -12.</summary>
    public static Tone[] Drum(float note, float seconds = 1.2f) => [Ring(Timpani, note, seconds, 0.9f)];

    /// <summary>The same, struck faster than one can count, and ever louder.</summary>
    public static Tone[] Roll(float note, float seconds)
    {
        const float stroke = 0.065f;
        var strokes = (int)(seconds / stroke);
        return
        [
            .. Enumerable
                .Range(0, strokes)
                .SelectMany(index => Drum(note, 0.4f).At(index * stroke).Times(0.15f + 0.5f * index / strokes)),
        ];
    }

    /// <summary>Steel on steel.</summary>
    public static Tone[] Blades(float note, float seconds) => [Ring(Clash, note, seconds, 0.9f)];

    public static Tone[] Hammer(float note) => [Ring(Anvil, note, 0.7f, 0.6f)];

    /// <summary>Small bells, one after another.</summary>
    public static Tone[] Chime(float gap, params float[] notes) => Run(Celesta, 0.9f, 0.36f, gap, notes);

    /// <summary>Harp strings, one after another.</summary>
    public static Tone[] Strum(float gap, params float[] notes) =>
        Array.ConvertAll(Run(Harp, 1.1f, 0.36f, gap, notes), tone => tone.Frequency < 330 ? tone.On(LowHarp) : tone);

    /// <summary>Short strings, one after another.</summary>
    public static Tone[] Pluck(float gap, params float[] notes) => Run(Pizzicato, 0.5f, 0.55f, gap, notes);

    /// <summary>Coins and small metal things.</summary>
    public static Tone[] Clink(float gap, params float[] notes) =>
        [.. Run(Jingle, 0.22f, 0.5f, gap, notes), .. Run(Triangle, 0.3f, 0.2f, gap, notes)];

    public static Tone[] Toll(float note, float seconds = 1.3f) => [Ring(Bell, note, seconds, 0.5f)];

    /// <summary>A chord of strings that swells and dies away.</summary>
    public static Tone[] Swell(float seconds, params float[] notes) => Chord(Strings, seconds, notes);

    /// <summary>The same, sung.</summary>
    public static Tone[] Sing(float seconds, params float[] notes) => Chord(Choir, seconds, notes);

    /// <summary>Horns that call out a chord.</summary>
    public static Tone[] Call(float seconds, params float[] notes) =>
        [.. notes.Select(note => Ring(Horns, note, seconds, 1.3f / notes.Length))];

    /// <summary>A cymbal and strings that grow until they are cut off.</summary>
    public static Tone[] Rise(float seconds, params float[] notes) =>
        [
            new(Cymbal, 440, seconds, 0.6f) { Attack = seconds * 0.9f },
            .. Array.ConvertAll(Chord(Strings, seconds, notes), tone => tone with { Attack = seconds * 0.9f }),
        ];

    /// <summary>A pure note that bends to another.</summary>
    public static Tone[] Bend(float from, float to, float seconds) =>
        [new Tone(Wave.Sine, Tone.Pitch(from), seconds, 0.35f).GlideTo(Tone.Pitch(to)).Swell(0.2f)];

    /// <summary>A vessel that is filled: a note, and the air above it, that climb until they are cut off.</summary>
    public static Tone[] Fill(float from, float to, float seconds) =>
        Array.ConvertAll(
            [
                new Tone(Wave.Pluck, Tone.Pitch(from), seconds, 0.4f).GlideTo(Tone.Pitch(to)),
                .. Slide(2 * Tone.Pitch(from), 4 * Tone.Pitch(to), seconds).Times(0.3f),
            ],
            tone => tone with { Attack = seconds * 0.6f, Decay = 0.2f }
        );

    /// <summary>Waves on a shore, no two of which are alike.</summary>
    public static Tone[][] Waves(float note, float seconds) =>
        [
            [Ring(Sea, note, seconds, 0.6f).Swell()],
            [Ring(Sea, note - 4, seconds * 1.2f, 0.4f).Swell()],
            [Ring(Sea, note - 2, seconds * 1.1f, 0.55f).Swell(0.35f)],
        ];

    /// <summary>Air between houses, trees or bars: gusts of noise about a frequency.</summary>
    public static Tone[][] Wind(float frequency, float seconds) =>
        [
            .. Enumerable
                .Range(0, 6)
                .Select(gust =>
                    new[]
                    {
                        new Tone(Wave.Noise, frequency * (1 + gust % 2 * 0.4f), seconds * (1 + gust * 0.1f), 0.17f)
                        {
                            EndFrequency = frequency * (1.3f - gust % 3 * 0.2f),
                            Attack = seconds / 3,
                            Decay = 0.7f,
                        },
                    }
                ),
        ];

    /// <summary>Wood in a fire: cracks of all kinds, most of them small.</summary>
    public static Tone[] Crackle(float seconds)
    {
        const int cracksPerSecond = 20;
        var chance = new Random((int)(seconds * 10));
        return
        [
            .. Enumerable
                .Range(0, (int)(seconds * cracksPerSecond))
                .Select(_ => new Tone(
                    Wave.Noise,
                    chance.Next(1000, 3500),
                    0.03f,
                    0.3f * MathF.Pow(chance.NextSingle(), 2)
                )
                {
                    Start = seconds * chance.NextSingle(),
                }),
        ];
    }

    public static Tone[] Birdsong(float note) => [Ring(Birds, note, 0.8f, 0.4f)];

    /// <summary>A syllable without a consonant.</summary>
    public static Tone[] Hum(float from, float to, float seconds) =>
        [new Tone(Vowel, Tone.Pitch(from), seconds, 0.5f).GlideTo(Tone.Pitch(to)).Swell(0.3f)];

    /// <summary>Talk behind a wall: more breath than voice, or it would sing out of tune with the music.</summary>
    public static Tone[] Talk(float note, float seconds)
    {
        var chance = new Random((int)(note * seconds));
        var said = new List<Tone>();
        for (float at = 0, syllable; at < seconds; at += syllable * (chance.NextSingle() < 0.15f ? 3 : 0.8f))
        {
            syllable = 0.12f + 0.16f * chance.NextSingle();
            var (from, to) = (note + chance.Next(-3, 4), note + chance.Next(-5, 2));
            said.AddRange(Slide(2 * Tone.Pitch(from), 2 * Tone.Pitch(to), syllable).At(at));
            said.AddRange(Hum(from, to, syllable).Times(0.3f).At(at));
        }
        return [.. said];
    }

    public static Tone[] At(this Tone[] tones, float seconds) => Array.ConvertAll(tones, tone => tone.At(seconds));

    public static Tone[] Times(this Tone[] tones, float gain) =>
        Array.ConvertAll(tones, tone => tone with { Gain = tone.Gain * gain });

    static Tone Ring(Recording recording, float note, float seconds, float gain) =>
        new(recording, Tone.Pitch(note), seconds, gain);

    static Tone On(this Tone tone, Recording recording) => tone with { Recording = recording };

    static Tone[] Run(Recording recording, float seconds, float gain, float gap, float[] notes) =>
        [.. notes.Select((note, index) => Ring(recording, note, seconds, gain).At(index * gap))];

    static Tone[] Chord(Recording recording, float seconds, float[] notes) =>
        [.. notes.Select(note => Ring(recording, note, seconds, 1.5f / notes.Length).Swell(0.3f))];
}
