using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Applies and reveals rewards ahead of the server's answer, and takes them back when it refuses.</summary>
/// <remarks>
/// Without a connection nothing is applied: the player is told, and the result is false.
/// </remarks>
public interface IDummyRewardHandlerService
{
    /// <summary>Takes the price and grants the contents; throws when the wallet is short.</summary>
    bool HandleShopPurchase(ShopItemData? item, Metric? metric);

    void RevertShopPurchase(ShopItemData? item);

    bool HandleCollectionLevelRewards(CollectionLevel.CollectionLevel? level, Metric? metric);

    void RevertCollectionLevelRewards(CollectionLevel.CollectionLevel? level);

    /// <summary>Grants the items.</summary>
    bool ConvertToRewards(IReadOnlyList<BundleVisualItem> items, Metric? metric);

    /// <summary>Takes the items back, by reading again what the server holds.</summary>
    void RevertRewards(IReadOnlyList<BundleVisualItem> items);
}
