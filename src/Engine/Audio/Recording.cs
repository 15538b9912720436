using NVorbis;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>
/// An Ogg Vorbis file from the recordings folder beside the program. A <see cref="Sound"/> streams it, or has a <see cref="Tone"/>
/// play it as a note.
/// </summary>
public sealed class Recording(string name)
{
    readonly WeakReference<Samples?> samples = new(null);
    VorbisReader? left;
    float? length;

    public string Name => name;

    /// <summary>The frequency of the note that was recorded.</summary>
    public float Frequency { get; init; } = 440;

    /// <summary>Seconds before the note speaks, which a <see cref="Tone"/> leaves out.</summary>
    public float Onset { get; init; }

    /// <summary>Seconds.</summary>
    public float Length
    {
        get
        {
            if (length is null)
            {
                using var reader = Open();
                length = (float)reader.TotalTime.TotalSeconds;
            }
            return length.Value;
        }
    }

    /// <summary>Those of a note, which has one channel. They are kept only while sounds are being made of them.</summary>
    internal Samples Samples
    {
        get
        {
            // Several sounds may be made of it at the same time.
            lock (samples)
            {
                if (!samples.TryGetTarget(out var decoded))
                    samples.SetTarget(decoded = Decode());
                return decoded;
            }
        }
    }

    /// <summary>A reader at the start, or the one that was left.</summary>
    internal VorbisReader Resume() => Interlocked.Exchange(ref left, null) ?? Open();

    /// <summary>Keeps a reader where it is, for whoever resumes.</summary>
    internal void Leave(VorbisReader reader) => Interlocked.Exchange(ref left, reader)?.Dispose();

    VorbisReader Open() =>
        new(Path.Combine(AppContext.BaseDirectory, "Recordings", name + ".ogg")) { ClipSamples = false };

    Samples Decode()
    {
        using var reader = Open();
        var values = new float[reader.TotalSamples];
        for (int read, at = 0; (read = reader.ReadSamples(values.AsSpan(at))) > 0; )
            at += read;
        return new(values, reader.SampleRate);
    }
}
