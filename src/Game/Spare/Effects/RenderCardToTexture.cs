/*
 * Renders one card into a texture for the effect's materials. The card comes from the reference
 * table in Apply or, when useCardModel is set, from the play's parameters in SetParameters, and
 * both start Render without awaiting it. Others wait through WaitForFinishedLoading. The studio
 * and texture of the last render stay held until the next render or Dispose.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Keeps a picture of one of the play's cards, for the effect's materials.</summary>
public sealed class RenderCardToTexture : IndexedPropertyTableHandler
{
    public const int TextureSize = 256;

    public CardProperty property = CardProperty.StartCard;

    /// <summary>Draws the card from before or after a transformation, rather than what a view shows.</summary>
    public bool useCardModel;

    /// <summary>
    /// Raised for the length of each Render; zero means that none is in progress.
    /// </summary>
    readonly ReactiveProperty<int> loading = new();
    CardRenderTexture? studio;

    public RenderTexture? Texture { get; private set; }

    public override Task WaitForFinishedLoading() =>
        loading.Value == 0 ? Task.CompletedTask : Wait.Until(() => loading.Value == 0);

    public override void Dispose()
    {
        ReleasePicture();
        base.Dispose();
    }

    protected override void Apply(IReferenceTable table)
    {
        if (useCardModel)
            return;

        if (table.GetCard(property, index)?.FullCard?.Model is { } card)
            Render(card).Forget(GameLogger.Exception);
        else
            GameLogger.Error($"Failed to get card property {property.ToPropertyName(index)}", this);
    }

    protected internal override void SetParameters(Parameters parameters, int playIndex)
    {
        var key =
            property == CardProperty.StartCard ? VFXParameters.StartFullCardModel : VFXParameters.EndFullCardModel;
        // If the parameters hold no such card, nothing is drawn and loading isn't raised, so this
        // handler holds nobody up.
        if (useCardModel && parameters.GetParam<FullCardModel>(key) is { } card)
            Render(card).Forget(GameLogger.Exception);
    }

    protected override void OnDestroyed() => Dispose();

    async Task Render(FullCardModel card)
    {
        using var busy = loading.Raise();
        // Frees the previous studio and texture first, because the fields that hold them are
        // overwritten below.
        ReleasePicture();
        studio = CardPictures.FetchStudio();
        Texture = new(TextureSize, TextureSize);
        studio.StartRendering(Texture, card);
        // Keeps loading raised until the next frame, so that waiting code doesn't go on in the
        // same frame in which rendering was started.
        await Wait.NextFrame();
    }

    /// <summary>
    /// Clears both fields after the release, so a second call finds nothing to free; Dispose can
    /// run both from a caller and from OnDestroyed.
    /// </summary>
    void ReleasePicture()
    {
        studio?.Dispose();
        Texture?.Destroy();
        (studio, Texture) = (null, null);
    }
}
