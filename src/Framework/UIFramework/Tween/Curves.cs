/*
 * Maps a progress value to an eased one by handing it to the class of the chosen family, which
 * applies the direction.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>The easing curves of the interface, chosen by family and direction. Nothing clamps the progress.</summary>
public static partial class Curves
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

    /// <summary>
    /// Linear and Custom ignore the direction, and Linear returns t as given, so 1.2 stays 1.2.
    /// Custom needs a non-null customCurve, and a value outside the enum throws. During a run,
    /// EasingUtils.Ease catches either failure, logs it and ends the run.
    /// </summary>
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
}
