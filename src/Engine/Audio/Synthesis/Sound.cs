namespace Games.Quillmoor.Engine.Audio;

/// <summary>
/// What is heard, and how. It is a recipe of tones, whose samples are made the first time that it is heard, or a recording that is
/// streamed.
/// </summary>
public sealed class Sound
{
    readonly Lazy<Samples> samples;

    public Sound(params IEnumerable<Tone> tones)
    {
        Tones = [.. tones];
        samples = new(() => Synthesiser.Render(this));
    }

    public Sound(Recording stream)
        : this() => Stream = stream;

    /// <summary>The same tones, heard in another way. Their samples are kept once.</summary>
    public Sound(Sound other) => (Tones, samples) = (other.Tones, other.samples);

    public IReadOnlyList<Tone> Tones { get; }
    public Recording? Stream { get; }
    public float Gain { get; init; } = 1;
    public SoundBus? Bus { get; init; }

    /// <summary>Seconds after which the tones repeat; null plays them once.</summary>
    public float? LoopLength { get; init; }

    /// <summary>
    /// The tones are heard again after a silence of a random length, each time from elsewhere. They may be under way as the sound
    /// starts.
    /// </summary>
    public (float Least, float Most)? Pause { get; init; }

    /// <summary>A stream begins anew at its end.</summary>
    public bool Repeats { get; init; }

    /// <summary>A stream goes on where it was last stopped.</summary>
    public bool Resumes { get; init; }

    /// <summary>How much higher or lower, and louder or softer, the sound may be each time.</summary>
    public (float Semitones, float Decibels) Variation { get; init; }

    /// <summary>Semitones by which the sound may be higher. It takes one of them each time.</summary>
    public IReadOnlyList<float> Steps { get; init; } = [0];

    /// <summary>A sound that is heard again while it still rings takes the next of its steps, so that a count climbs.</summary>
    public bool Climbs { get; init; }

    /// <summary>Decibels by which each of those steps is louder than the last.</summary>
    public float Growth { get; init; }

    /// <summary>How far left or right a sound is heard when its object is at the screen's edge: 1 is from that side alone.</summary>
    public float Width { get; init; }

    /// <summary>The share by which buses that step back do so until the sound dies away.</summary>
    public float Hush { get; init; }

    /// <summary>Seconds over which the sound fades when it starts, stops or follows its state.</summary>
    public float Fade { get; init; }

    /// <summary>The sound is heard only while this state is set. A loop that nobody hears stands still.</summary>
    public SoundState? While { get; init; }

    /// <summary>The share of a sound that is left while its state is not set.</summary>
    public float Aside { get; init; }

    /// <summary>While any of these states is set, a stream's middle channel is heard, too.</summary>
    public IReadOnlyList<SoundState> LayerWhile { get; init; } = [];

    /// <summary>Raises the pitch by so many semitones for each unit that a parameter has as the sound begins, up to an octave.</summary>
    public (SoundParameter Parameter, float Semitones)? PitchBy { get; init; }

    public bool Loops => LoopLength is not null || Pause is not null || Repeats;

    public float Length => Stream?.Length ?? Synthesiser.LengthOf(this);

    internal Samples Samples => samples.Value;
}

/// <summary>A group of sounds whose volume follows a parameter from 0 to 100, and that of its parent.</summary>
public sealed record SoundBus(SoundParameter Volume, SoundBus? Parent = null)
{
    /// <summary>Whether it gives way to sounds that hush it.</summary>
    public bool StepsBack { get; init; }

    /// <summary>How much of it the room gives back. Recorded music has a room of its own.</summary>
    public float Room { get; init; }
}
