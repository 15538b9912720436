namespace Games.Quillmoor.Engine.Audio;

/// <summary>A recipe of tones and how to play it. Its samples are made the first time that it is heard.</summary>
public sealed class Sound
{
    readonly Lazy<Samples> samples;

    public Sound(params IEnumerable<Tone> tones)
    {
        Tones = [.. tones];
        samples = new(() => Synthesiser.Render(this));
    }

    public IReadOnlyList<Tone> Tones { get; }
    public float Gain { get; init; } = 1;
    public SoundBus? Bus { get; init; }

    /// <summary>Seconds after which the sound repeats; null plays it once.</summary>
    public float? LoopLength { get; init; }

    /// <summary>The share of the sound that each echo keeps.</summary>
    public float Echo { get; init; }

    /// <summary>Seconds over which the sound fades when it starts, stops or follows its state.</summary>
    public float Fade { get; init; }

    /// <summary>The sound is heard only while this state is set, and runs on silently otherwise.</summary>
    public SoundState? While { get; init; }

    /// <summary>Raises the pitch by so many semitones for each unit of a parameter, up to an octave.</summary>
    public (SoundParameter Parameter, float Semitones)? PitchBy { get; init; }

    public float Length => Synthesiser.LengthOf(this);

    internal Samples Samples => samples.Value;
}

/// <summary>A group of sounds whose volume follows a parameter from 0 to 100, and that of its parent.</summary>
public sealed record SoundBus(SoundParameter Volume, SoundBus? Parent = null);
