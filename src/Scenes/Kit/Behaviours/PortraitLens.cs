namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// Widens a rig's view in a window narrower than the portrait screen, so that nothing is cut off at the sides. Pulling
/// back instead would shift what stands high against what lies low.
/// </summary>
class PortraitLens : RigExtension
{
    const float PortraitAspect = Sizes.ScreenWidth / Sizes.ScreenHeight;

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (stage != RigStage.Body || ViewAt(state.Aspect) is var view && view == 1)
            return;

        var height = MathF.Tan(float.DegreesToRadians(state.FieldOfView / 2)) * view;
        state.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(height));
    }

    /// <summary>How much more is seen than the rig says, from top to bottom.</summary>
    protected virtual float ViewAt(float aspect) => MathF.Max(1, PortraitAspect / aspect);
}
