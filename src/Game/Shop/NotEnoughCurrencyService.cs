/*
 * Compares the wallet with a price before a spend and, when it is short, pushes the currency
 * dialog as a popup on the current address. Both public checks go through CanAfford and differ in
 * the parameter that tells the dialog what was wanted.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>Opens the dialog that offers currency, over whichever screen is short of it.</summary>
public sealed class NotEnoughCurrencyService(
    INavigationService navigationService,
    IWalletService walletService,
    ServerChanges changes
) : INotEnoughCurrencyService
{
    public const string ShopItemParam = "shopItemData";
    public const string PricingParam = "pricing";
    public const string SequenceIdParam = "sequenceId";

    public bool CanAffordPurchase(string currencyId, int cost, ShopItemData? itemToBuy, string? sequenceId) =>
        itemToBuy is not null && changes.IsOpen(ShopService.PurchaseOf(itemToBuy.Id))
        || CanAfford(currencyId, cost, ShopItemParam, itemToBuy, sequenceId);

    public bool CanAffordCardUpgrade(string currencyId, int cost, string? sequenceId) =>
        CanAfford(currencyId, cost, PricingParam, new ShopPricing { Id = currencyId, Amount = cost }, sequenceId);

    bool CanAfford(string currencyId, int cost, string subjectParam, object? subject, string? sequenceId)
    {
        if (walletService.GetCurrencyAmount(currencyId) >= cost)
            return true;

        // Without a subject the answer is still false, but no dialog opens.
        if (subject is not null)
            OpenDialog(new() { [subjectParam] = subject, [SequenceIdParam] = sequenceId });

        return false;
    }

    void OpenDialog(Parameters parameters)
    {
        parameters[Consts.NavigationParams.IsPopup] = true;
        navigationService.RememberCurrent();
        var current = navigationService.GetCurrentHistoryState();
        // The screen below keeps its parameters under the dialog. TryAdd lets the values set above
        // win where a name occurs in both.
        foreach (var (name, value) in current.Parameters ?? [])
            parameters.TryAdd(name, value);

        // A second shortage inside the dialog pushes new parameters on the same address instead of
        // adding the route twice.
        var alreadyOpen = current.URL.AbsolutePath.EndsWith(Routes.NotEnoughCurrency, StringComparison.Ordinal);
        navigationService.PushState(current.URL + (alreadyOpen ? "" : Routes.NotEnoughCurrency), parameters);
    }
}
