namespace QuillmoorGames.Velk.Game.Match.VFX.Tweening;

/// <summary>A vector that never overshoots, whatever its ease.</summary>
public class TweenVector3Parameter : TweenParameter<Vector3>
{
    public override Vector3 Evaluate(object binding, float progress)
    {
        var (start, end) = GetRange(binding);
        return Maths.Lerp(start, end, Ease.Evaluate(progress));
    }
}

/// <summary>A world position. An end that names a transform is wherever that transform is.</summary>
public class TweenPositionParameter : TweenVector3Parameter
{
    public NamedReference<Transform> StartTransform { get; set; }
    public NamedReference<Transform> EndTransform { get; set; }
    public IReferenceTable? Resolver { get; set; }

    /// <summary>Activates the parameter between two transforms.</summary>
    public void Between(NamedReference<Transform> start, NamedReference<Transform> end, Ease ease) =>
        (Active, StartTransform, EndTransform, Ease) = (true, start, end, ease);

    public override Vector3 GetStartValue() =>
        StartTransform.Resolve(Resolver) is { } transform ? Read(transform) : Start;

    public override Vector3 GetEndValue() => EndTransform.Resolve(Resolver) is { } transform ? Read(transform) : End;

    protected virtual Vector3 Read(Transform transform) => transform.Position;
}

/// <summary>A local scale.</summary>
public sealed class TweenLocalScaleParameter : TweenPositionParameter
{
    protected override Vector3 Read(Transform transform) => transform.LocalScale;
}

/// <summary>World Euler angles, blended as rotations.</summary>
public sealed class TweenRotationParameter : TweenPositionParameter
{
    public override Vector3 Evaluate(object binding, float progress)
    {
        var (start, end) = GetRange(binding);
        return Quaternion.Lerp(Quaternion.Euler(start), Quaternion.Euler(end), Ease.Evaluate(progress)).EulerAngles;
    }

    protected override Vector3 Read(Transform transform) => transform.EulerAngles;
}
