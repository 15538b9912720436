namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// Widens a rig's view in a window narrower than the portrait screen, so that nothing is cut off at the sides. Pulling
/// back instead would shift what stands high against what lies low.
/// </summary>
sealed class PortraitLens : RigExtension
{
    const float PortraitAspect = Sizes.ScreenWidth / Sizes.ScreenHeight;

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (stage != RigStage.Body || state.Aspect >= PortraitAspect)
            return;

        var height = MathF.Tan(float.DegreesToRadians(state.FieldOfView / 2)) * PortraitAspect / state.Aspect;
        state.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(height));
    }
}
