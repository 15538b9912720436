/*
 * Evaluates a tween of one coordinate between two ends. Each end is worked out afresh at every
 * call, so an anchor that moves is followed. Subclasses choose the vector that is read from an
 * anchor.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>A number on one axis. An end that names a transform is an offset from that transform.</summary>
public abstract class TweenAxisParameter : TweenParameter<float>
{
    public WorldAxis Axis { get; set; }
    public NamedReference<Transform> StartTransform { get; set; }
    public NamedReference<Transform> EndTransform { get; set; }
    public IReferenceTable? Resolver { get; set; }

    /// <summary>
    /// Unclamped, so an ease that goes beyond 1 carries the value past its end.
    /// </summary>
    public override float Evaluate(object binding, float progress) =>
        Maths.LerpUnclamped(
            ValueAt(StartTransform, Start, binding),
            ValueAt(EndTransform, End, binding),
            Ease.Evaluate(progress)
        );

    protected abstract Vector3 Read(Transform transform);

    /// <summary>
    /// An anchor takes precedence over Relative: an anchor at 3 with a stored 2 gives 5.
    /// </summary>
    float ValueAt(NamedReference<Transform> anchor, float stored, object binding) =>
        anchor.Resolve(Resolver) is { } transform ? Read(transform)[(int)Axis] + stored
        : Relative ? GetRelativeValue(binding, stored)
        : stored;
}

/// <summary>A world coordinate.</summary>
public sealed class TweenWorldPositionAxisParameter : TweenAxisParameter
{
    protected override Vector3 Read(Transform transform) => transform.Position;
}

/// <summary>A world angle, in degrees.</summary>
public sealed class TweenWorldRotationAxisParameter : TweenAxisParameter
{
    protected override Vector3 Read(Transform transform) => transform.EulerAngles;
}
