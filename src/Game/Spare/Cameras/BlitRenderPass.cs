/*
 * Renders in two steps, first blurring the frame into a scaled texture of its own, then copying
 * that through the material into the caller's texture. The intermediate texture is created on
 * first use and kept until Dispose.
 */
namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>Blurs what a camera has drawn, and copies it through a material into a texture.</summary>
public sealed class BlitRenderPass(
    string profilerTag,
    Material blitMaterial,
    RenderTexture destinationTexture,
    Blur blurAlgorithm,
    float renderScale,
    RenderPassEvent passEvent
) : RenderPass(profilerTag, passEvent), IDisposable
{
    RenderTexture? postBlurTexture;

    public override void Execute(CameraFrame frame)
    {
        if (!blitMaterial.Exists() || !destinationTexture.Exists())
            return;

        postBlurTexture ??= new RenderTexture(Scaled(frame.Camera.PixelWidth), Scaled(frame.Camera.PixelHeight));
        frame.BlurInto(postBlurTexture, blurAlgorithm);
        Graphics.Blit(postBlurTexture, destinationTexture, blitMaterial);
    }

    public void Dispose()
    {
        postBlurTexture?.Destroy();
        postBlurTexture = null;
    }

    /// <summary>
    /// The floor of 1 keeps a tiny scale from giving an empty texture: 0.1 of 5 pixels truncates to
    /// 0.
    /// </summary>
    int Scaled(int pixels) => Math.Max(1, (int)(renderScale * pixels));
}
