namespace Games.Quillmoor.Engine.Audio;

/// <summary>Sums the voices for the audio device, through a limiter that keeps the sum from clipping.</summary>
sealed class Mixer : IAudioStream
{
    /// <summary>Leaves room for what rises between two samples.</summary>
    const float Ceiling = 0.85f;

    const float Recovery = 1f / (0.25f * IAudioStream.SampleRate);

    readonly float[] block = new float[1024 * IAudioStream.Channels];
    readonly float[] sent = new float[1024 * IAudioStream.Channels];
    readonly Room room = new();
    volatile Voice[] voices = [];
    bool wasRead;
    float limit = 1;

    public void SetVoices(List<Voice> playing) => voices = [.. playing];

    /// <summary>Whether a device has asked for samples since the last call.</summary>
    public bool TakeWasRead() => Interlocked.Exchange(ref wasRead, false);

    public void Read(Span<float> samples)
    {
        Volatile.Write(ref wasRead, true);
        samples.Clear();
        var playing = voices;
        for (var rest = samples; rest.Length > 0; )
        {
            var next = rest[..Math.Min(block.Length, rest.Length)];
            var echoing = sent.AsSpan(0, next.Length);
            echoing.Clear();
            foreach (var voice in playing)
            {
                if (!voice.HasEnded)
                    voice.MixInto(next, echoing, block.AsSpan(0, next.Length));
            }
            room.Answer(echoing, next);
            rest = rest[next.Length..];
        }

        for (; samples.Length >= IAudioStream.Channels; samples = samples[IAudioStream.Channels..])
            Limit(ref samples[0], ref samples[1]);
    }

    void Limit(ref float left, ref float right)
    {
        var peak = Math.Max(Math.Abs(left), Math.Abs(right));
        limit = Math.Min(limit + (1 - limit) * Recovery, Ceiling / Math.Max(peak, Ceiling));
        left *= limit;
        right *= limit;
    }
}
