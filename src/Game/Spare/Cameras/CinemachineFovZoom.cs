namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Notes a field of view for a rig. It leaves the rig's shot as it is.</summary>
public sealed class CinemachineFovZoom : RigExtension
{
    public float targetFov;

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime) { }
}
