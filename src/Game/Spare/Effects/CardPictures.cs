using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Pictures of cards for effects to break up or fade.</summary>
static class CardPictures
{
    public static CardRenderTexture FetchStudio() =>
        CardRenderTextureManager.Instance?.FetchCardRenderTexture()
        ?? throw new InvalidOperationException($"The scene has no {nameof(CardRenderTextureManager)}.");

    /// <summary>Draws a card once. All that this takes is added to <paramref name="owner"/>, even when it fails.</summary>
    public static async Task<RenderTexture> Capture(FullCardModel? card, CompositeDisposable owner)
    {
        var studio = FetchStudio().AddTo(owner);
        var texture = new RenderTexture(RenderCardToTexture.TextureSize, RenderCardToTexture.TextureSize);
        owner.Add(Disposable.Create(texture.Destroy));
        await studio.CaptureToTexture(texture, card);
        return texture;
    }
}
