/*
 * Shows one shop item by spreading its model over nested views for the art, rewards, price, banner
 * and timer. OnModelChanged sets the texts and buttons itself and leaves the pictures to
 * ShowPictures and the stock and countdown to ShowStock. Optional parts are switched on or off
 * with every model, so a tile that is reused keeps nothing from its last item.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Shows an item on sale: its art, stock, countdown and price.</summary>
public sealed class ShopItemViewModel : ViewModel<ShopItemModel>, IShopItemViewModel<ShopItemModel>
{
    public SceneObject? root;
    public RewardVisualViewModel? rewardVisual;
    public RewardVisualViewModel? cardRewardVisual;
    public AssetViewModel? showcase;
    public ShopBuyButtonViewModel? buyButton;
    public CallToActionViewModel? cta;
    public ServerLocaliseText? title;
    public ServerLocaliseText? description;
    public DownloadedSprite? backgroundSprite;
    public ImageLayerContainerViewModel? imageLayerContainerViewModel;
    public SceneObject? bannerContainer;
    public ServerLocaliseText? banner;
    public Button? previewButton;
    public TimeRemainingViewModel? stockRefreshTimer;
    public SceneObject? stockBanner;
    public LocaliseText? stockText;
    public LocalisedString? stockString;
    public LocalisedString? stockRefreshString;
    public LocalisedString? endsInString;

    public static IReadOnlyDictionary<string, ShopItemModel> StaticTestData =>
        new Dictionary<string, ShopItemModel> { ["Example"] = Example };

    /// <summary>
    /// Builds a new model on each read, so the larger tiles that use it in their own examples do
    /// not share an instance.
    /// </summary>
    internal static ShopItemModel Example =>
        new()
        {
            ShopItemId = "Example",
            IsActive = true,
            BuyButtonModel = ShopBuyButtonViewModel.StaticTestData["Example"],
        };

    public ImageLayerContainerViewModel? GetImageLayerContainerViewModel() => imageLayerContainerViewModel;

    public RewardVisualContainerViewModel? GetRewardVisualContainerViewModel() => null;

    protected override void OnStart() => Forward(previewButton, model => model.OnShopItemPressed);

    protected override void OnModelChanged(ShopItemModel model)
    {
        root?.SetActive(model.IsActive);
        title?.SetKey(model.ShopItemId);
        description?.SetKey(model.ShopDescriptionId);
        buyButton?.Model = model.BuyButtonModel;
        // Follows the buy button: a tile that is sold out, or that has no buy button model, cannot
        // be pressed.
        previewButton?.Interactable = model.BuyButtonModel is { ButtonActive: true };
        cta?.Model = model.CallToActionModel;
        bannerContainer?.SetActive(model.Banner is not null);
        banner?.SetKey(model.Banner?.LocString, model.Banner?.LocParams);
        ShowPictures(model);
        ShowStock(model);
    }

    void ShowPictures(ShopItemModel model)
    {
        backgroundSprite?.SetAsset(model.ShopImageId, AssetType.Icon);
        imageLayerContainerViewModel?.Model = new(model.BackgroundLayers, raycastTarget: false);
        showcase?.SetActive(model.Showcase is not null);
        showcase?.Model = model.Showcase;
        // Needs both the flag and an asset, so a card model without a picture leaves no empty
        // frame.
        cardRewardVisual?.SetActive(model is { HasCard: true, CardRewardModel.AssetModel: not null });
        cardRewardVisual?.Model = model.CardRewardModel;
        rewardVisual?.SetActive(model.RewardModel?.AssetModel is not null);
        rewardVisual?.Model = model.RewardModel;
    }

    void ShowStock(ShopItemModel model)
    {
        stockBanner?.SetActive(model.LimitedPurchase);
        stockText?.Set(stockString, model.StockRemaining);

        // One timer serves two deadlines, and the restock comes first. With a restock at 10:00 and
        // an end at 18:00, it counts down to 10:00 under the restock wording; without the restock,
        // it counts to 18:00 under the other.
        var deadline = model.StockRefreshTime ?? model.EndTime;
        stockRefreshTimer?.SetActive(deadline is not null);
        // The same test as the choice of deadline above, so the wording and the time have to be
        // changed together.
        stockRefreshTimer?.TimeString = model.StockRefreshTime is not null ? stockRefreshString : endsInString;
        stockRefreshTimer?.Model = deadline is { } end ? new(start: null, end) : null;
    }
}
