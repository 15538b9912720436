namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The sides of the screen that a group must fit between.</summary>
public enum FramingMode
{
    Horizontal,
    Vertical,
    HorizontalAndVertical,
}

/// <summary>Slides and dollies a rig, without turning it, until its target group fills a share of the screen.</summary>
public sealed class GroupFraming : RigExtension
{
    Vector3 correction;

    public FramingMode FramingMode { get; set; } = FramingMode.HorizontalAndVertical;

    /// <summary>The share of the screen that the group fills.</summary>
    public float FramingSize { get; set; } = 0.8f;

    /// <summary>Where the group sits, from the middle of the screen, as a share of the screen's size.</summary>
    public Vector2 CentreOffset { get; set; }

    /// <summary>The nearest and the farthest that the camera may be from the group.</summary>
    public FloatRange DistanceRange { get; set; } = (1, 10_000);

    /// <summary>Roughly the seconds taken to settle.</summary>
    public float Damping { get; set; }

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (
            stage != RigStage.Aim
            || !rig.TrackingTarget.Exists()
            || rig.TrackingTarget.GetComponent<TargetGroup>() is not { } group
        )
            return;

        if (FindPosition(group, state) is { } position)
            correction = Vector3.Lerp(correction, position - state.RawPosition, CameraRig.Damp(Damping, deltaTime));
        state.PositionCorrection += correction;
    }

    Vector3? FindPosition(TargetGroup group, in CameraState state)
    {
        // In the camera's axes, each edge of the frame is a plane x = slope * z through the camera. Pushing every
        // plane up against the group leaves the camera where opposite planes meet.
        var view = new Vector2(state.Aspect, 1) * 2 * MathF.Tan(float.DegreesToRadians(state.FieldOfView / 2));
        var half = new Vector2(MathF.Max(FramingSize, 0.01f) / 2);
        var (lowSlope, highSlope) = ((CentreOffset - half) * view, (CentreOffset + half) * view);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        var toCamera = Quaternion.Conjugate(state.RawOrientation);
        foreach (var target in group.Targets)
        {
            if (!target.Counts)
                continue;

            var point = Vector3.Transform(target.Object.Position, toCamera);
            low = Vector2.Min(low, point.AsVector2() - new Vector2(target.Radius) - lowSlope * point.Z);
            high = Vector2.Max(high, point.AsVector2() + new Vector2(target.Radius) - highSlope * point.Z);
        }

        if (low.X == float.MaxValue)
            return null;

        var meeting = (low - high) / (highSlope - lowSlope);
        var z = FramingMode switch
        {
            FramingMode.Horizontal => meeting.X,
            FramingMode.Vertical => meeting.Y,
            _ => MathF.Min(meeting.X, meeting.Y),
        };
        var groupZ = Vector3.Transform(group.Centre, toCamera).Z;
        z = Math.Clamp(z, groupZ - DistanceRange.Max, groupZ - DistanceRange.Min);
        return Vector3.Transform(new Vector3((low + high + (lowSlope + highSlope) * z) / 2, z), state.RawOrientation);
    }
}
