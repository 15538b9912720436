namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>Checks the wallet before a spend, and offers currency when it is short.</summary>
public interface INotEnoughCurrencyService
{
    /// <summary>
    /// Whether the wallet covers a price, or has paid it for a purchase that is open. If not, and an item is given, the dialog
    /// opens for it.
    /// </summary>
    bool CanAffordPurchase(string currencyId, int cost, ShopItemData? itemToBuy, string? sequenceId);

    /// <summary>Whether the wallet covers a price. If not, the dialog opens.</summary>
    bool CanAffordCardUpgrade(string currencyId, int cost, string? sequenceId);
}
