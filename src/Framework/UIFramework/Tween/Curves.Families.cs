/*
 * Offers easing curves by family, each with an in, an out and an in-out form. A family's Ease
 * hands its three functions to Pick, which runs the one for the direction; each function can also
 * be called by itself. The shapes come from the engine's own formulas, so nothing here computes or
 * clamps a curve. The functions keep no state, so calls need no order.
 */
using Formula = Games.Quillmoor.Engine.Animation.Ease;

namespace Games.Quillmoor.UIFramework;

public static partial class Curves
{
    /// <summary>
    /// The direction is chosen here once for all these families. A value outside the three named
    /// directions throws, and t is passed on as given.
    /// </summary>
    static float Pick(
        float t,
        Direction direction,
        Func<float, float> easeIn,
        Func<float, float> easeOut,
        Func<float, float> easeInOut
    ) =>
        direction switch
        {
            Direction.In => easeIn(t),
            Direction.Out => easeOut(t),
            Direction.InOut => easeInOut(t),
            _ => throw new NotImplementedException(),
        };

    /// <summary>A quarter of a wave: the gentlest.</summary>
    public static class Sine
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// Halfway through the time this has covered about 0.29 of the way, 1 - cos(45°).
        /// </summary>
        public static float EaseIn(float t) => Formula.InSine.Evaluate(t);

        /// <summary>
        /// Mirrors EaseIn as 1 - EaseIn(1 - t), so halfway gives about 0.71.
        /// </summary>
        public static float EaseOut(float t) => Formula.OutSine.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutSine.Evaluate(t);
    }

    /// <summary>The second power.</summary>
    public static class Quadratic
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// Starts slowly: halfway gives 0.5 squared, 0.25.
        /// </summary>
        public static float EaseIn(float t) => Formula.InQuad.Evaluate(t);

        public static float EaseOut(float t) => Formula.OutQuad.Evaluate(t);

        /// <summary>
        /// Joins a half-size EaseIn to a half-size EaseOut, so a quarter of the time gives half of
        /// 0.5 squared, 0.125.
        /// </summary>
        public static float EaseInOut(float t) => Formula.InOutQuad.Evaluate(t);
    }

    /// <summary>The third power.</summary>
    public static class Cubic
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        public static float EaseIn(float t) => Formula.InCubic.Evaluate(t);

        /// <summary>
        /// One minus the cube of the time left: 1 - 0.125 = 0.875 at halfway.
        /// </summary>
        public static float EaseOut(float t) => Formula.OutCubic.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutCubic.Evaluate(t);
    }

    /// <summary>The fourth power.</summary>
    public static class Quartic
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        public static float EaseIn(float t) => Formula.InQuart.Evaluate(t);

        public static float EaseOut(float t) => Formula.OutQuart.Evaluate(t);

        /// <summary>
        /// A quarter of the time gives half of 0.5 to the fourth, about 0.031.
        /// </summary>
        public static float EaseInOut(float t) => Formula.InOutQuart.Evaluate(t);
    }

    /// <summary>The fifth power.</summary>
    public static class Quintic
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// Halfway gives 0.5 to the fifth, about 0.031, so nearly all the movement falls in the
        /// second half.
        /// </summary>
        public static float EaseIn(float t) => Formula.InQuint.Evaluate(t);

        public static float EaseOut(float t) => Formula.OutQuint.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutQuint.Evaluate(t);
    }

    /// <summary>Doubles ten times over its length.</summary>
    public static class Exponential
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// Five doublings remain at halfway, so the value there is about 1/32.
        /// </summary>
        public static float EaseIn(float t) => Formula.InExpo.Evaluate(t);

        public static float EaseOut(float t) => Formula.OutExpo.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutExpo.Evaluate(t);
    }

    /// <summary>A quarter of a circle.</summary>
    public static class Circular
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// Halfway gives 1 - sqrt(0.75), about 0.13, and the curve is steepest at its very end.
        /// </summary>
        public static float EaseIn(float t) => Formula.InCirc.Evaluate(t);

        public static float EaseOut(float t) => Formula.OutCirc.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutCirc.Evaluate(t);
    }

    /// <summary>Overshoots once.</summary>
    public static class Back
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// Dips below 0 before it rises, so the eased value must bear going past its start.
        /// </summary>
        public static float EaseIn(float t) => Formula.InBack.Evaluate(t);

        /// <summary>
        /// Rises above 1 before it settles there, so the eased value must bear going past its end.
        /// </summary>
        public static float EaseOut(float t) => Formula.OutBack.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutBack.Evaluate(t);
    }

    /// <summary>Hops as a dropped ball does.</summary>
    public static class Bounce
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        public static float EaseIn(float t) => Formula.InBounce.Evaluate(t);

        /// <summary>
        /// Touches 1 several times before the end but does not pass it, which suits values that
        /// must stay in range.
        /// </summary>
        public static float EaseOut(float t) => Formula.OutBounce.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutBounce.Evaluate(t);
    }

    /// <summary>Swings about its end as a spring does.</summary>
    public static class Elastic
    {
        public static float Ease(float t, Direction direction) => Pick(t, direction, EaseIn, EaseOut, EaseInOut);

        /// <summary>
        /// The swings lie about the start here and grow until the value leaves for 1.
        /// </summary>
        public static float EaseIn(float t) => Formula.InElastic.Evaluate(t);

        /// <summary>
        /// Passes 1 to both sides in shrinking swings, so unlike Bounce it needs room beyond the
        /// end.
        /// </summary>
        public static float EaseOut(float t) => Formula.OutElastic.Evaluate(t);

        public static float EaseInOut(float t) => Formula.InOutElastic.Evaluate(t);
    }
}
