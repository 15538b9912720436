namespace Games.Quillmoor.Engine.Audio;

/// <summary>One playing sound. The main thread sets its targets, and the device's thread glides to them.</summary>
public sealed class Voice
{
    // Any change of level is spread over this long, or it would click.
    internal const float ShortestFade = 0.02f;

    /// <summary>The share of its loudest moment below which a sound has died away.</summary>
    const float Faint = 0.35f;

    /// <summary>Seconds in which a loud moment is forgotten, so that a knock may lead to something soft.</summary>
    const float Memory = 0.5f;

    const int Rate = IAudioStream.SampleRate;

    /// <summary>Keeps a sound in the middle as loud on each side as it was made.</summary>
    const float MiddleGain = 1.41421356f;

    readonly RecordingStream? stream;
    readonly Random chance;
    readonly int step;

    /// <summary>In the device's samples, of which the sound may have fewer. It is negative in a pause.</summary>
    double position;
    Task<Samples>? loop;
    Samples.Reader? reader;
    float variedRate;
    float variedLevel;
    float side;
    float? level;
    float? presence;
    volatile float targetLevel;
    volatile float wantedPresence;
    volatile bool hasLayer;
    volatile bool isStopping;
    volatile bool hasEnded;
    volatile bool isFaint;
    float loudest;
    float remembered;

    /// <param name="side">From -1, the left, to 1.</param>
    /// <param name="before">The same sound, which still rings.</param>
    internal Voice(Sound sound, float startTime, float side, Random chance, Voice? before)
    {
        (Sound, this.side, this.chance) = (sound, side, chance);
        step = before is null ? 0 : Math.Min(before.step + 1, sound.Steps.Count - 1);
        stream = sound.Stream is null ? null : new(sound, sound.Stream);
        Vary();
        position = sound.Pause is null
            ? startTime * Rate
            : double.Lerp(-PickPause(), sound.Length * Rate, chance.NextDouble());
    }

    public Sound Sound { get; }
    public float Volume { get; set; } = 1;

    /// <summary>False once the voice has ended or been told to stop.</summary>
    public bool IsLive => !isStopping && !hasEnded;

    /// <summary>Whether others still step back for it.</summary>
    internal bool IsInFront => IsLive && !isFaint;

    internal uint EventId { get; init; }
    internal SceneObject? Emitter { get; init; }

    /// <summary>How fast it plays, and so how high.</summary>
    internal float Speed { get; init; } = 1;
    internal float StartTime { get; } = Time.RealNow;
    internal bool HasEnded => hasEnded;

    Samples Samples => loop?.Result ?? Sound.Samples;

    bool HasPlayedOut => stream?.HasEnded ?? position >= (Samples.Length - 1) * Stride;

    /// <summary>The device's samples to each of the sound's.</summary>
    double Stride => (double)Rate / Samples.Rate;

    public void Stop() => isStopping = true;

    internal void Steer(float level, float presence, bool hasLayer) =>
        (targetLevel, wantedPresence, this.hasLayer) = (level, presence, hasLayer);

    /// <summary>Lets time pass when no device is listening.</summary>
    internal void Skip(float seconds)
    {
        position += seconds * Speed * Rate;
        hasEnded = isStopping || (!Sound.Loops && position >= Sound.Length * Rate);
    }

    /// <summary>Adds what comes next to a block of stereo samples, and to what the room answers, with the help of another.</summary>
    internal void MixInto(Span<float> stereo, Span<float> room, Span<float> block)
    {
        var wanted = isStopping ? 0 : wantedPresence;
        var (gain, fade) = (level ?? targetLevel, presence ?? (Sound.Fade > 0 ? 0 : wanted));

        // A loop that nobody hears, or that is yet to be made, stands still. Another sound is over.
        if ((wanted > 0 || fade > 0) && IsMade())
        {
            Read(block);
            isFaint = Sound.Hush > 0 && DiesAway(block);
            var fadeStep = 1 / (Math.Max(Sound.Fade, ShortestFade) * Rate);
            var (right, left) = MathF.SinCos((1 + side) * MathF.PI / 4);
            var echo = Sound.Bus?.Room ?? 0;
            for (var i = 0; i < stereo.Length; i += IAudioStream.Channels)
            {
                gain = Maths.MoveTowards(gain, targetLevel, 1 / (ShortestFade * Rate));
                fade = Maths.MoveTowards(fade, wanted, fadeStep);
                var both = gain * fade * variedLevel * MiddleGain;
                var (toLeft, toRight) = (block[i] * both * left, block[i + 1] * both * right);
                stereo[i] += toLeft;
                stereo[i + 1] += toRight;
                room[i] += toLeft * echo;
                room[i + 1] += toRight * echo;
            }
        }

        (level, presence) = (gain, fade);
        hasEnded = (fade == 0 && wanted == 0 && (isStopping || !Sound.Loops)) || (!Sound.Loops && HasPlayedOut);
        if (hasEnded)
            stream?.Close();
    }

    bool DiesAway(ReadOnlySpan<float> block)
    {
        var peak = 0f;
        foreach (var value in block)
            peak = MathF.Max(peak, MathF.Abs(value));

        loudest = MathF.Max(loudest, peak);
        remembered = MathF.Max(peak, remembered - loudest * block.Length / (Memory * Rate * IAudioStream.Channels));
        return remembered < loudest * Faint;
    }

    /// <summary>Loops are long, and few of them are heard: each is made when it begins, and is gone with its voice.</summary>
    bool IsMade()
    {
        if (!Sound.Loops || stream is not null)
            return true;

        if (loop is null)
        {
            loop = Worker.Run(() => Synthesiser.Render(Sound));
            loop.Forget();
        }
        return loop.IsCompletedSuccessfully;
    }

    void Read(Span<float> stereo)
    {
        if (stream is not null)
            stream.Read(stereo, hasLayer);
        else
            ReadSamples(stereo);
    }

    void ReadSamples(Span<float> stereo)
    {
        var (samples, stride, step) = (Samples, Stride, Speed * variedRate);
        var (length, end) = (samples.Length * stride, (samples.Length - 1) * stride);
        reader ??= new(samples);
        for (var i = 0; i < stereo.Length; i += IAudioStream.Channels, position += step)
        {
            if (Sound.LoopLength is not null)
                position %= length;
            else if (position >= end && Sound.Pause is not null)
                Recur();

            var place = position / stride;
            var index = (int)place;
            stereo[i] = stereo[i + 1] =
                position < 0 || index >= samples.Length
                    ? 0
                    : float.Lerp(reader[index], reader[(index + 1) % samples.Length], (float)(place - index));
        }
    }

    void Recur()
    {
        position = -PickPause();
        side = Either(Sound.Width);
        Vary();
    }

    double PickPause() => Sound.Pause is var (least, most) ? float.Lerp(least, most, chance.NextSingle()) * Rate : 0;

    /// <summary>No two playings are quite alike.</summary>
    void Vary()
    {
        var semitones = Sound.Steps[Sound.Climbs ? step : chance.Next(Sound.Steps.Count)];
        variedRate = MathF.Pow(2, (semitones + Either(Sound.Variation.Semitones)) / 12);
        variedLevel = MathF.Pow(10, (step * Sound.Growth + Either(Sound.Variation.Decibels)) / 20);
    }

    float Either(float most) => float.Lerp(-most, most, chance.NextSingle());
}
