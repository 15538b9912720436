using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A card with a camera of its own, which draws it into a texture that belongs to the caller.</summary>
public sealed class CardRenderTexture : Component, IDisposable
{
    public FullCardViewModel fullCard = null!;
    public Camera viewCamera = null!;

    CardRenderTextureManager? manager;

    /// <summary>Draws the card every frame, until stopped.</summary>
    public void StartRendering(RenderTexture renderTexture, FullCardModel? fullCardModel)
    {
        fullCard.Model = fullCardModel;
        viewCamera.TargetTexture = renderTexture;
        viewCamera.Enabled = true;
    }

    /// <summary>Draws the card once, after the frame that it needs to lay itself out.</summary>
    public async Task CaptureToTexture(RenderTexture renderTexture, FullCardModel? fullCardModel)
    {
        fullCard.Model = fullCardModel;
        await Wait.NextFrame(DestroyToken);
        viewCamera.TargetTexture = renderTexture;
        viewCamera.Render();
    }

    public void StopRendering() => viewCamera.Enabled = false;

    public void Dispose()
    {
        StopRendering();
        manager.OrNull()?.ReleaseCardRenderTexture(this);
        this.OrNull()?.SetActive(false);
    }

    protected override void OnEnabled() => manager = this.GetComponentInParent<CardRenderTextureManager>();

    protected override void OnDestroyed() => Dispose();
}
