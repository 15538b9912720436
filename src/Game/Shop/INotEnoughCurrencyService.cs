namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>Checks the wallet before a spend, and offers currency when it is short.</summary>
public interface INotEnoughCurrencyService
{
    /// <summary>When the wallet is short and an item is given, opens the dialog for it.</summary>
    bool CanAffordPurchase(string currencyId, int cost, ShopItemData? itemToBuy, string? sequenceId);

    /// <summary>When the wallet is short, opens the dialog.</summary>
    bool CanAffordCardUpgrade(string currencyId, int cost, string? sequenceId);
}
