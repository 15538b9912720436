/*
 * Supplies easing functions, many of them derived from an ease-in: Reverse makes the ease-out and
 * Mirror the in-out form. Results may leave the range from 0 to 1, as the back and elastic ones
 * do. Static initialisers run in the order written, so an ease must stand below those it is built
 * from, or it would capture null.
 */
using static System.MathF;

namespace Games.Quillmoor.Engine.Animation;

/// <summary>Shapes a progress from 0 to 1. A <see cref="Curve"/> converts to one.</summary>
public sealed class Ease(Func<float, float> formula)
{
    const float Overshoot = 1.70158f;
    const float DoubleOvershoot = Overshoot * 1.525f;
    const float Wobble = 2 * PI / 3;
    const float DoubleWobble = 2 * PI / 4.5f;

    public static Ease Linear { get; } = new(t => t);

    public static Ease InSine { get; } = new(t => 1 - Cos(t * PI * 0.5f));
    public static Ease OutSine { get; } = new(t => Sin(t * PI * 0.5f));
    public static Ease InOutSine { get; } = new(t => (Cos(t * PI) - 1) * -0.5f);

    public static Ease InQuad { get; } = new(t => t * t);
    public static Ease OutQuad { get; } = Reverse(InQuad);
    public static Ease InOutQuad { get; } = Mirror(InQuad);

    public static Ease InCubic { get; } = new(t => t * t * t);
    public static Ease OutCubic { get; } = Reverse(InCubic);
    public static Ease InOutCubic { get; } = Mirror(InCubic);

    public static Ease InQuart { get; } = new(t => t * t * t * t);
    public static Ease OutQuart { get; } = Reverse(InQuart);
    public static Ease InOutQuart { get; } = Mirror(InQuart);

    public static Ease InQuint { get; } = new(t => t * t * t * t * t);
    public static Ease OutQuint { get; } = Reverse(InQuint);
    public static Ease InOutQuint { get; } = Mirror(InQuint);

    public static Ease InExpo { get; } = new(t => t <= 0 ? 0 : Pow(2, 10 * t - 10));
    public static Ease OutExpo { get; } = Reverse(InExpo);
    public static Ease InOutExpo { get; } = WithinEnds(Mirror(InExpo));

    public static Ease InCirc { get; } = new(t => 1 - Sqrt(1 - t * t));
    public static Ease OutCirc { get; } = Reverse(InCirc);
    public static Ease InOutCirc { get; } = Mirror(InCirc);

    public static Ease InBack { get; } = Back(Overshoot);
    public static Ease OutBack { get; } = Reverse(InBack);
    public static Ease InOutBack { get; } = Mirror(Back(DoubleOvershoot));

    public static Ease OutBounce { get; } = new(Bounce);
    public static Ease InBounce { get; } = Reverse(OutBounce);
    public static Ease InOutBounce { get; } = Mirror(InBounce);

    public static Ease InElastic { get; } = WithinEnds(Elastic(Wobble, 10.75f));
    public static Ease OutElastic { get; } = WithinEnds(Reverse(InElastic));
    public static Ease InOutElastic { get; } = WithinEnds(Mirror(Elastic(DoubleWobble, 11.125f)));

    public float Evaluate(float progress) => formula(progress);

    public static implicit operator Ease(Curve curve) => new(curve.Evaluate);

    /// <summary>
    /// Turns the ease back to front and upside down: OutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
    /// </summary>
    static Ease Reverse(Ease ease) => new(t => 1 - ease.Evaluate(1 - t));

    /// <summary>
    /// Each half runs the ease-in at double speed and half height, the second half reversed:
    /// InOutQuad at 0.75 is 1 - 0.5 * 0.25 = 0.875.
    /// </summary>
    static Ease Mirror(Ease easeIn) =>
        new(t => t < 0.5f ? 0.5f * easeIn.Evaluate(2 * t) : 1 - 0.5f * easeIn.Evaluate(2 - 2 * t));

    /// <summary>
    /// Pins the ends exactly, since the formula of InElastic alone gives about -0.0005 at 0.
    /// </summary>
    static Ease WithinEnds(Ease ease) => new(t => t is <= 0 or >= 1 ? t : ease.Evaluate(t));

    /// <summary>
    /// The overshoot term is negative before 1 and vanishes there, so the value dips below 0 first
    /// and still ends at 1.
    /// </summary>
    static Ease Back(float overshoot) => new(t => t * t * (t + overshoot * (t - 1)));

    /// <summary>
    /// The swing grows from 1/1024 at 0 to full size at 1, where both phases in use bring the sine
    /// to -1 and the result to 1.
    /// </summary>
    static Ease Elastic(float rate, float phase) => new(t => -Pow(2, 10 * t - 10) * Sin(rate * (10 * t - phase)));

    static float Bounce(float t)
    {
        return t switch
        {
            < 1 / 2.75f => Hop(0, 0),
            < 2 / 2.75f => Hop(1.5f, 0.75f),
            < 2.5f / 2.75f => Hop(2.25f, 0.9375f),
            _ => Hop(2.625f, 0.984375f),
        };

        // A parabola that bottoms out at the floor when t is centre / 2.75. Neighbouring hops meet
        // at 1: at t = 1 / 2.75 the second gives 0.25 + 0.75.
        float Hop(float centre, float floor)
        {
            var offset = t - centre / 2.75f;
            return 7.5625f * offset * offset + floor;
        }
    }
}
