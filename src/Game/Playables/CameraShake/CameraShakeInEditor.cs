namespace QuillmoorGames.Velk.Game.Playables.CameraShake;

/// <summary>Lets a developer try a shake on a camera, whether or not its rig listens for impulses.</summary>
public sealed class CameraShakeInEditor : RigExtension
{
    Impulse impulse;

    public static void Preview(Camera? camera, Impulse impulse)
    {
        if (camera?.GetComponent<RigDriver>()?.LiveRig is { } rig)
            (rig.GetComponent<CameraShakeInEditor>() ?? rig.SceneObject.Add<CameraShakeInEditor>()).impulse = impulse;
    }

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (stage == RigStage.Noise)
            state.PositionCorrection += state.RawOrientation * impulse.Offset;
    }
}
