namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Turns a rig to look at its tracking target.</summary>
public sealed class RigLookAt : RigExtension
{
    /// <summary>The world direction that points up the screen.</summary>
    public Vector3 Up { get; set; } = Vector3.UnitY;

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (stage != RigStage.Aim || !rig.TrackingTarget.Exists())
            return;

        var towards = TargetGroup.CentreOf(rig.TrackingTarget) - state.RawPosition;
        if (towards != Vector3.Zero)
            state.RawOrientation = Quaternion.LookRotation(towards, Up);
    }
}
