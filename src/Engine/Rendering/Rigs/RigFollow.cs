namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Keeps a rig at an offset from its tracking target.</summary>
public sealed class RigFollow : RigExtension
{
    /// <summary>In world space.</summary>
    public Vector3 FollowOffset { get; set; } = new(0, 0, -10);

    /// <summary>Roughly the seconds taken to catch up.</summary>
    public float Damping { get; set; }

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (stage == RigStage.Body && rig.TrackingTarget.Exists())
            state.RawPosition = Vector3.Lerp(
                state.RawPosition,
                TargetGroup.CentreOf(rig.TrackingTarget) + FollowOffset,
                CameraRig.Damp(Damping, deltaTime)
            );
    }
}
