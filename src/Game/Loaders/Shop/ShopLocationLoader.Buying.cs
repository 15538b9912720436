using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class ShopLocationLoader
{
    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    ButtonRequests requests = null!;

    [Inject]
    ServerChanges changes = null!;

    /// <summary>The latest purchase, while it is under way.</summary>
    string? currentTransactionId;

    ShopBuyButtonModel CreateBuyButtonModel(ShopItemResponse offer, bool showPreview)
    {
        var button = new ShopBuyButtonModel(offer.Item, offer.LimitedPurchase)
        {
            OnBuyPressed = playUpgrade => BuyButtonCallback(offer, showPreview, playUpgrade),
            IsAwaited = IsOnItsWay(offer.Item.Id),
        };
        button.UseHoldTap = !showPreview && button.ReachesThreshold(shopService.SpendThresholds);
        return button;
    }

    /// <summary>Whether it was bought and is yet to come, also if that was on an earlier visit to the shop.</summary>
    IObservable<bool> IsOnItsWay(string? itemId)
    {
        var purchase = ShopService.PurchaseOf(itemId ?? "");
        return Streams.Watch(() => changes.IsOpen(purchase));
    }

    void Choose(ShopItemResponse offer, OnUpgradeCompleted? playUpgrade = null) =>
        BuyButtonCallback(offer, showPreview: true, playUpgrade);

    void BuyButtonCallback(ShopItemResponse offer, bool showPreview, OnUpgradeCompleted? playUpgrade)
    {
        var (item, price) = (offer.Item, offer.Item.Price ?? new());
        if (offer.LimitedPurchase is { Remaining: <= 0 })
            return;

        if (showPreview && price.Amount > 0)
            ShowPreview(offer, WholeItem);
        else if (
            !TryShowNewPrice(item)
            && notEnoughCurrencyService.CanAffordPurchase(price.Id, price.Amount, item, sequenceId: null)
        )
            requests.Spend(item.Id, () => PurchaseShopItem(item, playUpgrade));
    }

    /// <summary>An upgrade's price changes with the card, which may be in use on another device.</summary>
    bool TryShowNewPrice(ShopItemData shown)
    {
        if (
            shopService.GetShopItem(shown.Id) is not { LimitedPurchase: not { Remaining: <= 0 } } offer
            || offer.Item.Price?.Amount == shown.Price?.Amount
        )
            return false;

        ShowPreview(offer, WholeItem);
        return true;
    }

    async Task PurchaseShopItem(ShopItemData item, OnUpgradeCompleted? playUpgrade)
    {
        string? transactionId = null;

        // Whoever asks again for what is on its way only learns if the answer takes too long.
        if (!changes.IsOpen(ShopService.PurchaseOf(item.Id)))
        {
            // An upgrade plays on the card in the preview, if that is still open by then.
            if (!item.IsQuickUpgrade)
                shopFullscreenViewModel?.SetActive(false);

            transactionId = currentTransactionId = Guid.NewGuid().ToString();
            SendShopAnalytics("initiate_purchase", item);
        }

        await shopService.PurchaseShopItem(
            item,
            transactionId,
            ScreenId,
            sequenceId: null,
            upgrade => IsOpen(item) && playUpgrade is not null ? playUpgrade(upgrade) : Task.CompletedTask
        );
        if (currentTransactionId == transactionId)
            currentTransactionId = null;
        if (IsOpen(item))
            TryShowNewPrice(item);
    }

    void SendShopAnalytics(string action) =>
        analyticService.SendShopFunnelAnalytic(action, purchaseScreen: ScreenId).Forget();

    void SendShopAnalytics(string action, ShopItemData item) =>
        analyticService
            .SendShopFunnelAnalytic(action, item.Id, shopService.GetPurchaseType(item), currentTransactionId, ScreenId)
            .Forget();
}
