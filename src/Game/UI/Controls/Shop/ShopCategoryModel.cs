/*
 * Turns a shop category into the model of a shelf, with one tile for each offer that can be shown.
 * One public constructor makes ordinary tiles; the other matches offers to the player's cards and
 * makes upgrade tiles. Both go through the private constructor for the heading and help button,
 * then fill the tile container. Purchases leave through callbacks that already hold their offer.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A shelf of narrow tiles under a heading.</summary>
public sealed class ShopCategoryModel() : IShopEntryModel
{
    /// <summary>
    /// Names both the picture and the amount of the level gain on an upgrade tile, where it is
    /// treated as a currency.
    /// </summary>
    const string CollectionLevelAssetId = "COLLECTION_LEVEL";

    public ShopCategoryModel(
        ShopCategory category,
        ICallToActionService? callToActionService = null,
        Action<ShopItemResponse>? onPurchase = null,
        Action? onHelp = null
    )
        : this(category, onHelp) =>
        ShopItemContainerModel = new(
            category.DisplayedItems.Select(offer => Tile(offer, callToActionService, () => onPurchase?.Invoke(offer)))
        );

    /// <summary>The shelf of quick upgrades. An upgrade of a card that the player does not own gets no tile.</summary>
    public ShopCategoryModel(
        ShopCategory category,
        IReadOnlyList<CardCollectionCardData> cards,
        QuickUpgradesData upgrades,
        Action<ShopItemResponse, OnUpgradeCompleted?> onPurchase,
        Action onHelp
    )
        : this(category, onHelp)
    {
        // The first offer's restock time stands for the whole shelf. An empty shelf, or a first
        // offer without a limit or a restock time, gets no countdown.
        if (category.DisplayedItems.FirstOrDefault()?.LimitedPurchase?.RefreshTime is { } restock)
            TimeRemainingModel = new(start: null, restock, formatTime: true);

        // The first entry of an offer's contents is read as a card instance id and looked up among
        // the owned cards, then among the upgrades. A missing card drops the offer, but a missing
        // upgrade keeps the tile and shows a gain of 0.
        ShopItemContainerModel = new(
            from offer in category.DisplayedItems
            let instanceId = offer.Item.Contents.FirstOrDefault()
            let card = cards.FirstOrDefault(card => card.CardInstance is not null && card.CardInstanceId == instanceId)
            where card is not null
            let upgrade = upgrades.CurrentUpgrades.FirstOrDefault(upgrade => upgrade.CardInstanceId == instanceId)
            select UpgradeTile(offer, card, upgrade?.CollectionLevelGain ?? 0, play => onPurchase(offer, play))
        );
    }

    ShopCategoryModel(ShopCategory category, Action? onHelp)
        : this()
    {
        (CategoryId, CategoryDescription) = (category.Id, category.DescriptionId);
        (ShowHelpButton, OnHelpButtonPressed) = (category.HelpPopup is not null, onHelp);
    }

    public string? CategoryId { get; set; }
    public string? CategoryDescription { get; set; }
    /// <summary>
    /// Hides the shelf even when it has tiles.
    /// </summary>
    public bool IsHidden { get; set; }
    public ShopItemContainerModel ShopItemContainerModel { get; set; } = new();
    public ImageSerialization[]? BackgroundLayers { get; set; }
    public TimeRemainingModel? TimeRemainingModel { get; set; }
    public bool ShowHelpButton { get; set; }
    public Action? OnHelpButtonPressed { get; set; }

    /// <summary>
    /// The reward shown is the first currency in the bundle, whereas the showcase is the first
    /// entry of any type, or nothing for an empty bundle. Pressing the tile and pressing its price
    /// run the same purchase. Without a service the call to action stays off.
    /// </summary>
    static ShopItemModel Tile(ShopItemResponse offer, ICallToActionService? callToActionService, Action onPurchase) =>
        new(offer)
        {
            RewardModel = new(offer.BundleReward.FirstOrDefault(reward => reward.AssetType == AssetType.Currency)),
            Showcase = offer.BundleReward is [var content, ..] ? new(content, useCurrencyStacks: true) : null,
            BuyButtonModel = new(offer.Item, offer.LimitedPurchase) { OnBuyPressed = _ => onPurchase() },
            OnShopItemPressed = onPurchase,
            CallToActionModel = new()
            {
                Show = callToActionService?.SubscribeToShowCta(offer.Item.Id) ?? Observable.Return(false),
            },
        };

    /// <summary>
    /// HasCard has to be set along with CardRewardModel, because the tile's view checks both before
    /// it shows the card. The buy callback passes on the OnUpgradeCompleted it receives, which
    /// ordinary tiles discard. There is no press action for the tile itself, so buying goes through
    /// the price button.
    /// </summary>
    static ShopItemModel UpgradeTile(
        ShopItemResponse offer,
        CardCollectionCardData card,
        int levelsGained,
        Action<OnUpgradeCompleted?> onPurchase
    ) =>
        new(offer)
        {
            RewardModel = new()
            {
                AssetModel = new(CollectionLevelAssetId, AssetType.Currency),
                RewardVisualAmountModel = new(CollectionLevelAssetId, AssetType.Currency, levelsGained, multiplier: 1)
                {
                    ShouldLocalise = true,
                },
            },
            CardRewardModel = new()
            {
                AssetModel = new(new CardBaseControllerModel(card.CardData, card.CardInstance)) { AssetId = card.Id },
            },
            HasCard = true,
            BuyButtonModel = new(offer.Item, offer.LimitedPurchase) { OnBuyPressed = onPurchase },
        };
}
