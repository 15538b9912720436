namespace Games.Quillmoor.Engine.Audio;

/// <summary>Turns tones into mono samples, the same on every machine.</summary>
static class Synthesiser
{
    /// <summary>A sound with nothing above this pitch is kept at half the device's rate, and loses nothing that is heard.</summary>
    const float LowPitch = 6000;

    const int SineSteps = 2048;

    static readonly double[] SineTable =
    [
        .. Enumerable.Range(0, SineSteps + 1).Select(step => Math.Sin(Math.Tau * step / SineSteps)),
    ];

    public static float LengthOf(Sound sound) => sound.LoopLength ?? sound.Tones.Max(tone => tone.Start + tone.Length);

    public static Samples Render(Sound sound)
    {
        var rate = sound.Tones.All(tone => HighestPitch(tone) <= LowPitch)
            ? IAudioStream.SampleRate / 2
            : IAudioStream.SampleRate;
        var samples = new float[(int)(LengthOf(sound) * rate) + 1];
        var noise = new Random(sound.Tones.Count);
        foreach (var tone in sound.Tones)
            Add(tone, samples, rate, noise);
        return new(samples, rate);
    }

    static float HighestPitch(Tone tone) =>
        tone.Recording is not null
            ? tone.Recording.Samples.Rate / 4f
            : MathF.Max(tone.Frequency, tone.EndFrequency)
                * tone.Wave switch
                {
                    Wave.Noise => 8,
                    Wave.Pluck => 3,
                    _ => 1,
                };

    // Tails wrap round to the start, which makes a loop seamless; other sounds are long enough for theirs.
    static void Add(Tone tone, float[] samples, int rate, Random noise)
    {
        var (first, count) = ((int)(tone.Start * rate), (int)(tone.Length * rate));
        var glide = Math.Pow(tone.EndFrequency / tone.Frequency, 1.0 / count);
        var step = Math.Tau * tone.Frequency / rate;
        var phase = 0.0;
        var filter = new BandPass();
        var recorded = tone.Recording?.Samples;
        var reader = recorded is null ? null : new Samples.Reader(recorded);
        var onset = recorded is null ? 0 : recorded.Rate * tone.Recording!.Onset;
        var perRadian = recorded is null ? 0 : recorded.Rate / (Math.Tau * tone.Recording!.Frequency);
        for (var i = 0; i < count; i++, phase += step, step *= glide)
        {
            var level = Envelope(tone, (float)i / rate);
            var value =
                reader is not null ? reader.At(onset + phase * perRadian)
                : tone.Wave == Wave.Noise ? filter.Next(noise.NextSingle() * 2 - 1, (float)step)
                : Oscillate(tone.Wave, phase, level);
            samples[(first + i) % samples.Length] += value * level * tone.Gain;
        }
    }

    static float Envelope(Tone tone, float time) =>
        time < tone.Attack
            ? Maths.SmoothStep(0, 1, time / tone.Attack)
            : MathF.Pow(Maths.Clamp01((tone.Length - time) / (tone.Length - tone.Attack)), tone.Decay);

    static float Oscillate(Wave wave, double phase, float level) =>
        (float)(
            wave == Wave.Pluck
                ? 0.65 * Sine(phase) + level * (0.25 * Sine(2 * phase) + 0.1 * level * Sine(3 * phase))
                : Sine(phase)
        );

    /// <summary>True to twenty bits, at a fraction of the cost. The phase is never negative.</summary>
    static double Sine(double phase)
    {
        var steps = phase * (SineSteps / Math.Tau);
        var index = (int)((long)steps % SineSteps);
        return double.Lerp(SineTable[index], SineTable[index + 1], steps - (long)steps);
    }

    /// <summary>Two stages, since what one lets through above its band is heard as hiss.</summary>
    struct BandPass
    {
        Stage first;
        Stage second;

        /// <summary>Filters a sample. The result is scaled so that low bands are as loud as high ones.</summary>
        public float Next(float input, float radiansPerSample)
        {
            var width = Math.Min(radiansPerSample, 1);
            return second.Next(first.Next(input, width), width) / MathF.Sqrt(width);
        }

        struct Stage
        {
            float low;
            float band;

            public float Next(float input, float width)
            {
                low += width * band;
                return band += width * (input - low - band);
            }
        }
    }
}
