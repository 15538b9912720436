namespace Games.Quillmoor.Engine.Audio;

/// <summary>Sums the voices for the audio device, through a limiter that keeps the sum from clipping.</summary>
sealed class Mixer : IAudioStream
{
    const float Ceiling = 0.9f;
    const float Recovery = 1f / (0.25f * IAudioStream.SampleRate);

    readonly float[] block = new float[1024];
    volatile Voice[] voices = [];
    bool wasRead;
    float limit = 1;

    public void SetVoices(List<Voice> playing) => voices = [.. playing];

    /// <summary>Whether a device has asked for samples since the last call.</summary>
    public bool TakeWasRead() => Interlocked.Exchange(ref wasRead, false);

    public void Read(Span<float> samples)
    {
        Volatile.Write(ref wasRead, true);
        while (samples.Length >= IAudioStream.Channels)
        {
            var mono = block.AsSpan(0, Math.Min(block.Length, samples.Length / IAudioStream.Channels));
            Mix(mono);
            for (var i = 0; i < mono.Length; i++)
                samples.Slice(i * IAudioStream.Channels, IAudioStream.Channels).Fill(Limit(mono[i]));
            samples = samples[(mono.Length * IAudioStream.Channels)..];
        }
    }

    void Mix(Span<float> mono)
    {
        mono.Clear();
        foreach (var voice in voices)
        {
            if (!voice.HasEnded)
                voice.MixInto(mono);
        }
    }

    float Limit(float sample)
    {
        limit = Math.Min(limit + (1 - limit) * Recovery, Ceiling / Math.Max(Math.Abs(sample), Ceiling));
        return sample * limit;
    }
}
