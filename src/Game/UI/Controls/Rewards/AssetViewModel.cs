/*
 * Shows one asset by switching on the containers that suit its visual type and loading its content
 * into the matching view. A change of model first looks for a bespoke template for the id, and a
 * hit takes the place of the stock picture, card back or text. Container visibility is settled
 * next, then the card back texture is loaded or released, and last the card, sprite or text is
 * filled. Card data comes with the model or, failing that, from the card catalogue.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Draws an asset in the way that suits its kind: as a card, a picture, a name or a hand-made object.</summary>
public sealed class AssetViewModel : ViewModel<AssetModel>
{
    public IdToTemplateMapping? assetIdToTemplateMapping;
    public SceneObject? bespokeAssetContainer;
    public Image? backgroundImage;
    public SceneObject? cardContainer;
    public CardBaseControllerViewModel? card;
    public List<SceneObject> otherCardObjects = [];
    public SceneObject? specificCardXpContainer;
    public CardBaseControllerViewModel? specificCardXpCard;
    public DownloadedSprite? cardXpOverlaySprite;
    public SceneObject? iconContainer;
    public DownloadedSprite? iconDownloadedSprite;
    public SceneObject? avatarContainer;
    public DownloadedSprite? avatarDownloadedSprite;
    public SceneObject? cardBackContainer;
    public DownloadedTexture? cardBackDownloadedTexture;
    public SceneObject? textContainer;
    public ServerLocaliseText? textLocText;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    /// <summary>
    /// The instance made from the last template that was found, kept so that the next one can
    /// replace it.
    /// </summary>
    ISceneNode? bespokeAsset;

    protected override void OnModelChanged(AssetModel model)
    {
        // Without an id nothing is touched, so what the previous model showed stays as it was.
        if (model.AssetId is not { } id)
            return;

        backgroundImage?.Enabled = model.ShowBackground;
        // The argument is evaluated first, so the bespoke lookup has run before the containers are
        // set.
        ShowContainers(model, ShowBespokeAsset(id));
        if (model.AssetVisualType == AssetVisualType.CardBack)
            cardBackDownloadedTexture?.SetAsset(id, model.AssetType, true);
        else
            cardBackDownloadedTexture?.UnloadResources();

        if (model.IsCardAssetType)
            ShowCard(model, id);
        else if (model.AssetVisualType == AssetVisualType.Image)
            (model.AssetType == AssetType.Avatar ? avatarDownloadedSprite : iconDownloadedSprite)?.SetAsset(
                id,
                model.AssetType,
                true
            );
        else if (model.AssetVisualType == AssetVisualType.Text)
            textLocText?.SetKey(cosmeticsService.GetCosmetic(model.CosmeticType, id)?.Name);
    }

    bool ShowBespokeAsset(string id)
    {
        var template = assetIdToTemplateMapping?.GetDataForId(id);
        if (assetIdToTemplateMapping is not null)
            EngineLog.Log((template is not null ? "Found bespoke asset for " : "No bespoke asset for ") + id);

        bespokeAssetContainer?.SetActive(template is not null);
        if (template is null)
            return false;

        bespokeAsset?.SceneObject.Destroy();
        bespokeAsset = template.Instantiate(bespokeAssetContainer ?? SceneObject);
        return true;
    }

    void ShowContainers(AssetModel model, bool isBespoke)
    {
        cardContainer?.SetActive(model.AssetVisualType == AssetVisualType.Card);
        specificCardXpContainer?.SetActive(model.AssetVisualType == AssetVisualType.SpecificCardXp);
        otherCardObjects.ForEach(other => other.SetActive(model.IsCardAssetType));

        // Invalid matches none of the four tests below, so a bespoke asset hides the stock views.
        // The two card containers above test the model itself and can be visible beside a bespoke
        // asset.
        var stock = isBespoke ? AssetVisualType.Invalid : model.AssetVisualType;
        iconContainer?.SetActive(stock == AssetVisualType.Image && model.AssetType != AssetType.Avatar);
        avatarContainer?.SetActive(stock == AssetVisualType.Image && model.AssetType == AssetType.Avatar);
        cardBackContainer?.SetActive(stock == AssetVisualType.CardBack);
        textContainer?.SetActive(stock == AssetVisualType.Text);
    }

    void ShowCard(AssetModel model, string id)
    {
        // A model supplied by the caller wins over the catalogue. If neither yields one, the card
        // views keep the model they had.
        var cardModel = model.CardBaseControllerModel ?? FromCatalogue(id);
        if (cardModel is not null)
        {
            card?.Model = cardModel;
            specificCardXpCard?.Model = cardModel;
        }

        // The overlay is named after the clan in capitals: a clan "Ember" asks for EMBER_CARD_XP.
        if (model.AssetVisualType == AssetVisualType.SpecificCardXp)
            cardXpOverlaySprite?.SetAsset($"{cardModel?.Clan?.ToUpperInvariant()}_CARD_XP", AssetType.Pack, true);
    }

    /// <summary>
    /// Returns null for an unknown card, after logging it, so that one bad id doesn't stop the rest
    /// of the display.
    /// </summary>
    CardBaseControllerModel? FromCatalogue(string id)
    {
        try
        {
            return new CardBaseControllerModel(cardDataService.GetCard(id, out var variantId), 1, variantId);
        }
        catch (CardNotFound error)
        {
            GameLogger.Exception(error);
            return null;
        }
        catch (ArgumentException)
        {
            // The art file is late or unreadable. This form logs that, and does without the layers.
            return new(cardDataService.GetCard(id), new CardInstanceView(id));
        }
    }
}
