namespace Games.Quillmoor.Engine.Audio;

/// <summary>A sound's mono samples, kept in 16 bits that just span its loudest.</summary>
sealed class Samples
{
    readonly short[] steps;
    readonly float stepSize;

    public Samples(float[] values, int rate)
    {
        Rate = rate;
        var peak = float.Epsilon;
        foreach (var value in values)
            peak = MathF.Max(peak, MathF.Abs(value));

        stepSize = peak / short.MaxValue;
        steps = Array.ConvertAll(values, value => (short)MathF.Round(value / peak * short.MaxValue));
    }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }
    public int Length => steps.Length;

    public float this[int index] => steps[index] * stepSize;

    /// <summary>The value between two samples, and silence after the last.</summary>
    public float At(double place) =>
        (int)place is var index && index < steps.Length - 1
            ? float.Lerp(this[index], this[index + 1], (float)(place - index))
            : 0;
}
