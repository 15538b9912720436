/*
 * Queues a blur pass for a camera only when the camera drawn right after it carries CameraTag.
 * Create builds the pass, AddRenderPasses decides per frame whether to enqueue it, and Dispose
 * frees its texture. The feature and the pass share one Blur object.
 */
namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>Blurs a camera's picture into a texture whenever the next camera in the stack, which shows it, has a tag.</summary>
public sealed class BlurForCutout : RenderFeature
{
    public Material? blitMaterial;
    public RenderTexture? outputTexture;
    public BlurConfig scalableBlurConfig = new();

    readonly Blur blurAlgorithm = new();
    BlitRenderPass? blitPass;

    public RenderPassEvent RenderOrder { get; init; } = RenderPassEvent.AfterRendering;

    /// <summary>The size of the blurred picture against the camera's, from 0.1 to 1.</summary>
    public float RenderScale { get; init; } = 1;

    public string? CameraTag { get; init; }

    public override void Create()
    {
        if (blitMaterial.Exists() && outputTexture.Exists())
            blitPass = new BlitRenderPass(
                "BlurForCutout",
                blitMaterial,
                outputTexture,
                blurAlgorithm,
                RenderScale,
                RenderOrder
            );
    }

    public override void AddRenderPasses(CameraFrame frame)
    {
        if (string.IsNullOrEmpty(CameraTag) || frame.BaseCamera is { IsActiveAndEnabled: false })
            return;
        if (blitPass is null || GetNextCameraInStack(frame).OrNull()?.SceneObject.Tag != CameraTag)
            return;

        // The pass holds this same Blur, so a changed config reaches it without a new pass.
        blurAlgorithm.Config = scalableBlurConfig;
        frame.Enqueue(blitPass);
    }

    public override void Dispose()
    {
        blitPass?.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// An overlay looks one place past itself in its base's stack, so in A, B, C camera B finds C
    /// and C finds null. A base camera takes the first of its own stack.
    /// </summary>
    static Camera? GetNextCameraInStack(CameraFrame frame) =>
        frame.BaseCamera is { Stack: var stack }
            ? stack.ElementAtOrDefault(stack.IndexOf(frame.Camera) + 1)
            : frame.Camera.Stack.FirstOrDefault();
}
