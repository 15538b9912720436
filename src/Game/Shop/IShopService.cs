using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>Keeps the shop's content and sells its items for in-game currency.</summary>
public interface IShopService
{
    /// <summary>By currency, the price from which a purchase asks for a hold instead of a tap.</summary>
    IReadOnlyDictionary<string, int> SpendThresholds { get; }

    /// <summary>Every item by id; null before the first content.</summary>
    IObservable<Dictionary<string, ShopItemData>?> ShopItems { get; }

    IObservable<ShopContent?> ShopContent { get; }

    /// <summary>
    /// Buys an item. What it holds is the player's at once if it is known, and is waited for otherwise. It never fails: the
    /// player is told instead.
    /// </summary>
    Task PurchaseShopItem(
        ShopItemData? item,
        string? transactionId,
        string? purchaseScreen,
        string? sequenceId,
        OnUpgradeCompleted? onUpgradeCompleted = null,
        bool bypassUiCommands = false
    );

    ShopItemResponse? GetShopItem(string? itemId);

    /// <summary>Reads <see cref="SpendThresholds"/> from the server.</summary>
    Task GetStoreConfig();

    /// <summary>Reads <see cref="ShopContent"/> from the server.</summary>
    Task GetShopContents();

    /// <summary>The smallest currency pack in stock that covers the amount.</summary>
    ShopItemResponse? FindBestFittingPack(string currencyId, int requiredAmount, out int amountAwarded);

    /// <summary>The item's currency, as analytics name it.</summary>
    string GetPurchaseType(ShopItemData? item);
}
