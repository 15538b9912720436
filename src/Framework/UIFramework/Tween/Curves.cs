using Formula = Games.Quillmoor.Engine.Animation.Ease;

namespace Games.Quillmoor.UIFramework;

/// <summary>The easing curves of the interface, chosen by family and direction. Nothing clamps the progress.</summary>
public static class Curves
{
    public enum Type
    {
        Linear,
        Sine,
        Quadratic,
        Cubic,
        Quartic,
        Quintic,
        Exponential,
        Circular,
        Back,
        Bounce,
        Elastic,
        Custom,
    }

    public enum Direction
    {
        In,
        Out,
        InOut,
    }

    public static Family Sine { get; } = new(Formula.InSine, Formula.OutSine, Formula.InOutSine);
    public static Family Quadratic { get; } = new(Formula.InQuad, Formula.OutQuad, Formula.InOutQuad);
    public static Family Cubic { get; } = new(Formula.InCubic, Formula.OutCubic, Formula.InOutCubic);
    public static Family Quartic { get; } = new(Formula.InQuart, Formula.OutQuart, Formula.InOutQuart);
    public static Family Quintic { get; } = new(Formula.InQuint, Formula.OutQuint, Formula.InOutQuint);
    public static Family Exponential { get; } = new(Formula.InExpo, Formula.OutExpo, Formula.InOutExpo);
    public static Family Circular { get; } = new(Formula.InCirc, Formula.OutCirc, Formula.InOutCirc);
    public static Family Back { get; } = new(Formula.InBack, Formula.OutBack, Formula.InOutBack);
    public static Family Bounce { get; } = new(Formula.InBounce, Formula.OutBounce, Formula.InOutBounce);
    public static Family Elastic { get; } = new(Formula.InElastic, Formula.OutElastic, Formula.InOutElastic);

    public static float Ease(float t, Type type, Direction direction, Curve? customCurve = null) =>
        type switch
        {
            Type.Linear => t,
            Type.Sine => Sine.Ease(t, direction),
            Type.Quadratic => Quadratic.Ease(t, direction),
            Type.Cubic => Cubic.Ease(t, direction),
            Type.Quartic => Quartic.Ease(t, direction),
            Type.Quintic => Quintic.Ease(t, direction),
            Type.Exponential => Exponential.Ease(t, direction),
            Type.Circular => Circular.Ease(t, direction),
            Type.Back => Back.Ease(t, direction),
            Type.Bounce => Bounce.Ease(t, direction),
            Type.Elastic => Elastic.Ease(t, direction),
            Type.Custom => customCurve!.Evaluate(t),
            _ => throw new NotImplementedException(),
        };

    /// <summary>One shape of curve in its three directions.</summary>
    public sealed class Family(Formula easeIn, Formula easeOut, Formula easeInOut)
    {
        public float EaseIn(float t) => easeIn.Evaluate(t);

        public float EaseOut(float t) => easeOut.Evaluate(t);

        public float EaseInOut(float t) => easeInOut.Evaluate(t);

        public float Ease(float t, Direction direction) =>
            direction switch
            {
                Direction.In => EaseIn(t),
                Direction.Out => EaseOut(t),
                Direction.InOut => EaseInOut(t),
                _ => throw new NotImplementedException(),
            };
    }
}
