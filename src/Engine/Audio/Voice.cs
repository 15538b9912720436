namespace Games.Quillmoor.Engine.Audio;

/// <summary>One playing sound. The main thread sets its targets, and the device's thread glides to them.</summary>
public sealed class Voice
{
    const int Rate = IAudioStream.SampleRate;

    // Any change of level is spread over this long, or it would click.
    const float ShortestFade = 0.02f;

    /// <summary>In the device's samples, of which the sound may have fewer.</summary>
    double position;
    float? level;
    float? presence;
    volatile float targetLevel;
    volatile float rate = 1;
    volatile bool isAudible;
    volatile bool isStopping;
    volatile bool hasEnded;

    internal Voice(Sound sound, float startTime) => (Sound, position) = (sound, startTime * Rate);

    public Sound Sound { get; }
    public float Volume { get; set; } = 1;

    /// <summary>False once the voice has ended or been told to stop.</summary>
    public bool IsLive => !isStopping && !hasEnded;

    internal uint EventId { get; init; }
    internal SceneObject? Emitter { get; init; }
    internal float StartTime { get; } = Time.RealNow;
    internal bool HasEnded => hasEnded;

    public void Stop() => isStopping = true;

    internal void Steer(float level, bool isAudible, float rate) =>
        (targetLevel, this.isAudible, this.rate) = (level, isAudible, rate);

    /// <summary>Lets time pass when no device is listening.</summary>
    internal void Skip(float seconds)
    {
        position += seconds * rate * Rate;
        hasEnded = isStopping || (Sound.LoopLength is null && position >= Sound.Length * Rate);
    }

    internal void MixInto(Span<float> mono)
    {
        var samples = Sound.Samples;
        var stride = (double)Rate / samples.Rate;
        var (length, end) = (samples.Length * stride, (samples.Length - 1) * stride);
        var loops = Sound.LoopLength is not null;
        var wanted = isAudible && !isStopping ? 1f : 0f;
        var fadeStep = 1 / (Math.Max(Sound.Fade, ShortestFade) * Rate);
        var (gain, fade) = (level ?? targetLevel, presence ?? (Sound.Fade > 0 ? 0 : wanted));

        for (var i = 0; i < mono.Length && (loops || position < end); i++, position += rate)
        {
            gain = Maths.MoveTowards(gain, targetLevel, 1 / (ShortestFade * Rate));
            fade = Maths.MoveTowards(fade, wanted, fadeStep);
            var place = (position %= length) / stride;
            var index = (int)place;
            mono[i] +=
                float.Lerp(samples[index], samples[(index + 1) % samples.Length], (float)(place - index)) * gain * fade;
        }

        (level, presence) = (gain, fade);
        hasEnded = (isStopping && fade == 0) || (!loops && position >= end);
    }
}
