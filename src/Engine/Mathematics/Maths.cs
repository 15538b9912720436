/*
 * Clamps, interpolates, wraps and rounds numbers, and moves values towards a target. The clamping
 * Lerps limit t and pass it on to LerpUnclamped or to the System.Numerics versions, which do not
 * clamp. PingPong and DeltaAngle build on Repeat. Nothing is kept between calls: the caller of
 * SmoothDamp holds the velocity and hands it back each step.
 */
namespace Games.Quillmoor.Engine.Mathematics;

/// <summary>Scalar helpers that <see cref="MathF"/> lacks. Interpolation clamps unless its name says otherwise.</summary>
public static class Maths
{
    public const float DegreesToRadians = MathF.PI / 180f;
    public const float RadiansToDegrees = 180f / MathF.PI;

    public static float Clamp01(float value) => Clamp(value, 0f, 1f);

    /// <summary>Unlike <see cref="Math.Clamp(float, float, float)"/>, tolerates crossed bounds: the minimum is tried first.</summary>
    public static float Clamp(float value, float min, float max) =>
        value < min ? min
        : value > max ? max
        : value;

    public static int Clamp(int value, int min, int max) =>
        value < min ? min
        : value > max ? max
        : value;

    public static float Lerp(float from, float to, float t) => LerpUnclamped(from, to, Clamp01(t));

    public static Vector2 Lerp(Vector2 from, Vector2 to, float t) => Vector2.Lerp(from, to, Clamp01(t));

    public static Vector3 Lerp(Vector3 from, Vector3 to, float t) => Vector3.Lerp(from, to, Clamp01(t));

    public static Quaternion Lerp(Quaternion from, Quaternion to, float t) => Quaternion.Lerp(from, to, Clamp01(t));

    public static Quaternion Slerp(Quaternion from, Quaternion to, float t) => Quaternion.Slerp(from, to, Clamp01(t));

    public static float LerpUnclamped(float from, float to, float t) => from + (to - from) * t;

    /// <summary>
    /// Equal ends give 0 instead of a division by zero. The ends may be reversed: from 10 to 0, the
    /// value 2.5 gives 0.75.
    /// </summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0f : Clamp01((value - from) / (to - from));

    public static float SmoothStep(float from, float to, float t)
    {
        t = Clamp01(t);
        return LerpUnclamped(from, to, t * t * (3f - 2f * t));
    }

    /// <summary>Wraps a value into [0, length).</summary>
    public static float Repeat(float value, float length)
    {
        // Rounding down lifts negative values too: -30 with length 360 gives -30 + 360 = 330.
        var wrapped = value - MathF.Floor(value / length) * length;
        // Rounding can put a tiny negative value on length itself, which the range excludes.
        return wrapped >= length || wrapped < 0f ? 0f : wrapped;
    }

    /// <summary>
    /// With length 5, a value of 7 is on its way back: 5 - |7 - 5| = 3.
    /// </summary>
    public static float PingPong(float value, float length) => length - MathF.Abs(Repeat(value, length * 2f) - length);

    /// <summary>The shortest turn from one angle to another, in (-180, 180].</summary>
    public static float DeltaAngle(float from, float to)
    {
        var turn = Repeat(to - from, 360f);
        // From 350 to 10 the turn is 20; from 10 to 350 it is 340, which becomes -20.
        return turn > 180f ? turn - 360f : turn;
    }

    /// <summary>
    /// The tolerance grows with the larger value, but has a floor so that values around zero can
    /// match.
    /// </summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(a - b) <= MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 1e-9f);

    /// <summary>
    /// Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    /// </summary>
    public static int RoundToInt(float value) => (int)MathF.Round(value);

    public static int FloorToInt(float value) => (int)MathF.Floor(value);

    public static int CeilToInt(float value) => (int)MathF.Ceiling(value);

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(1f, to - from) * step;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step) =>
        Vector3.Distance(from, to) <= step ? to : from + (to - from).Normalised * step;

    /// <summary>One step of a critically damped spring that reaches its target in about <paramref name="smoothTime"/>.</summary>
    public static Vector3 SmoothDamp(
        Vector3 current,
        Vector3 target,
        ref Vector3 velocity,
        float smoothTime,
        float deltaTime,
        float maxSpeed = float.PositiveInfinity
    )
    {
        // Keeps the division below finite when smoothTime is zero.
        smoothTime = MathF.Max(smoothTime, 1e-4f);
        var stiffness = 2f / smoothTime;
        // Speed is limited by pulling towards a nearer point: with maxSpeed 10 and smoothTime 0.5,
        // one at most 5 away.
        var offset = (current - target).ClampLength(maxSpeed * smoothTime);
        // The spring is solved exactly rather than in small steps, so a long deltaTime stays
        // stable and zero changes nothing.
        var drift = (velocity + stiffness * offset) * deltaTime;
        var decay = MathF.Exp(-stiffness * deltaTime);
        var next = current - offset + (offset + drift) * decay;

        // Positive when next lies beyond the target as seen from current; the step then ends at
        // rest on the target.
        var overshot = Vector3.Dot(target - current, next - target) > 0f;
        velocity = overshot ? Vector3.Zero : (velocity - stiffness * drift) * decay;
        return overshot ? target : next;
    }

    public static float SmoothDamp(
        float current,
        float target,
        ref float velocity,
        float smoothTime,
        float deltaTime,
        float maxSpeed = float.PositiveInfinity
    )
    {
        var velocity3 = new Vector3(velocity, 0, 0);
        var next = SmoothDamp(
            new Vector3(current, 0, 0),
            new Vector3(target, 0, 0),
            ref velocity3,
            smoothTime,
            deltaTime,
            maxSpeed
        );
        velocity = velocity3.X;
        return next.X;
    }
}
