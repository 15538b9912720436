/*
 * Holds what a single shop tile shows. The constructor copies the offer's ids, stock, timing and
 * art, and leaves the rewards, buy button and press action for whoever builds the tile, as
 * ShopCategoryModel does.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The tile of one item on sale.</summary>
public sealed class ShopItemModel() : IShopItemModel
{
    public ShopItemModel(ShopItemResponse offer)
        : this()
    {
        var (item, limit) = (offer.Item, offer.LimitedPurchase);
        (ShopItemId, ShopImageId, ShopDescriptionId) = (item.Id, item.ImageId, item.DescriptionId);
        (Order, IsActive, Banner) = (item.Order, item.Active(), item.Banner);
        (LimitedPurchase, StockRemaining, StockRefreshTime) = (
            limit is not null,
            limit?.Remaining ?? 0,
            limit?.RefreshTime
        );
        BackgroundLayers = item.GetBackgroundLayers();
        // Null means no countdown, either because the item has no end or because it asks for its
        // timer to be hidden.
        EndTime = item.HideTimer ? null : item.EndTime;
    }

    /// <summary>Also the key of its title.</summary>
    public string? ShopItemId { get; set; }
    public string? ShopImageId { get; set; }
    public string? ShopDescriptionId { get; set; }
    public int Order { get; set; }
    /// <summary>
    /// Worked out once, when the model is built from an offer; an item that starts or ends later
    /// needs a new model.
    /// </summary>
    public bool IsActive { get; set; }
    /// <summary>
    /// 0 both for a sold-out item and for one without a limit, so read it together with
    /// LimitedPurchase.
    /// </summary>
    public int StockRemaining { get; set; }
    public bool LimitedPurchase { get; set; }
    public bool HasCard { get; set; }
    public RewardVisualModel? RewardModel { get; set; }
    public RewardVisualModel? CardRewardModel { get; set; }

    /// <summary>The picture of what is sold, for a tile whose art is only a backdrop.</summary>
    public AssetModel? Showcase { get; set; }
    /// <summary>
    /// Takes precedence over EndTime in the tile's countdown.
    /// </summary>
    public DateTime? StockRefreshTime { get; set; }
    public ShopBuyButtonModel? BuyButtonModel { get; set; }
    public CallToActionModel? CallToActionModel { get; set; }
    public ImageSerialization[]? BackgroundLayers { get; set; }
    public DateTime? EndTime { get; set; }
    public ShopItemBanner? Banner { get; set; }
    public Action? OnShopItemPressed { get; set; }
}
