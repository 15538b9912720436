/*
 * Lets generic animation code blend and offset values without knowing their type. Shared asks
 * Interpolators.For to search one table by exact type, so supporting another type takes a new
 * entry there.
 */
namespace Games.Quillmoor.Engine.Animation;

/// <summary>The arithmetic that animation needs of a value type. <see cref="Lerp"/> is not clamped.</summary>
sealed record Interpolator<T>(Func<T, T, float, T> Lerp, Func<T, T, T> Add, Func<T, T, float> Distance)
    where T : struct
{
    /// <summary>
    /// Looked up once for each T; for an unlisted type, the exception arrives wrapped in a
    /// TypeInitializationException.
    /// </summary>
    public static Interpolator<T> Shared { get; } = Interpolators.For<T>();
}

static class Interpolators
{
    /// <summary>
    /// A bool keeps its old value until t reaches 1. An int rounds halves to even, so 0 to 5 at 0.5
    /// gives 2.
    /// </summary>
    static readonly object[] All =
    [
        new Interpolator<float>((a, b, t) => a + (b - a) * t, (a, b) => a + b, (a, b) => Math.Abs(b - a)),
        new Interpolator<int>(
            (a, b, t) => (int)MathF.Round(a + (b - a) * t),
            (a, b) => a + b,
            (a, b) => Math.Abs(b - a)
        ),
        new Interpolator<bool>((a, b, t) => t < 1 ? a : b, (a, b) => a || b, (a, b) => a == b ? 0 : 1),
        new Interpolator<Vector2>(Vector2.Lerp, Vector2.Add, Vector2.Distance),
        new Interpolator<Vector3>(Vector3.Lerp, Vector3.Add, Vector3.Distance),
        new Interpolator<Vector4>(Vector4.Lerp, Vector4.Add, Vector4.Distance),
        new Interpolator<Quaternion>(Quaternion.Slerp, Quaternion.Multiply, (a, b) => Quaternion.Angle(a, b)),
        new Interpolator<Colour>(Colour.LerpUnclamped, (a, b) => a + b, (a, b) => (a - b).ToVector4().Length()),
    ];

    public static Interpolator<T> For<T>()
        where T : struct =>
        All.OfType<Interpolator<T>>().FirstOrDefault()
        ?? throw new NotSupportedException($"A {typeof(T).Name} cannot be animated.");
}
