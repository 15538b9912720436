namespace Games.Quillmoor.Engine.Audio;

/// <summary>The timbre of a <see cref="Tone"/>.</summary>
public enum Wave
{
    Sine,

    /// <summary>A few harmonics that die away in turn, like a plucked string.</summary>
    Pluck,

    /// <summary>Noise in a band around the frequency.</summary>
    Noise,
}

/// <summary>One note of a <see cref="Sound"/>: it rises over its attack and dies away over the rest of its length.</summary>
public readonly record struct Tone(Wave Wave, float Frequency, float Length, float Gain = 1)
{
    /// <summary>A recorded note, which rings for as long as it was recorded, or as the tone lasts.</summary>
    public Tone(Recording recording, float frequency, float length, float gain = 1)
        : this(Wave.Sine, frequency, length, gain) => (Recording, Decay) = (recording, 1);

    /// <summary>Played at the tone's frequency, in place of the wave.</summary>
    public Recording? Recording { get; init; }

    public float Start { get; init; }
    public float Attack { get; init; } = 0.004f;

    /// <summary>The frequency reached at the end of the note.</summary>
    public float EndFrequency { get; init; } = Frequency;

    /// <summary>How sharply the note dies away: 1 fades evenly, 6 is a tap.</summary>
    public float Decay { get; init; } = 3;

    /// <summary>The frequency of a note so many semitones above the A at 440 Hz.</summary>
    public static float Pitch(float semitones) => 440 * MathF.Pow(2, semitones / 12);

    public Tone At(float seconds) => this with { Start = Start + seconds };

    public Tone GlideTo(float frequency) => this with { EndFrequency = frequency };

    /// <summary>Rises slowly to a peak at a share of the length, and falls gently.</summary>
    public Tone Swell(float peak = 0.5f) => this with { Attack = Length * peak, Decay = 1.5f };
}
