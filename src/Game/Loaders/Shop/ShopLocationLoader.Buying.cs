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

    string? currentTransactionId;

    ShopBuyButtonModel CreateBuyButtonModel(ShopItemResponse offer, bool showPreview)
    {
        var button = new ShopBuyButtonModel(offer.Item, offer.LimitedPurchase)
        {
            OnBuyPressed = playUpgrade => BuyButtonCallback(offer, showPreview, playUpgrade),
            IsAwaited = requests.IsAwaited(offer.Item.Id),
        };
        button.UseHoldTap = !showPreview && button.ReachesThreshold(shopService.SpendThresholds);
        return button;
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
        // An upgrade plays on the card in the preview, if that is still open by then.
        if (!item.IsQuickUpgrade)
            shopFullscreenViewModel?.SetActive(false);

        currentTransactionId = Guid.NewGuid().ToString();
        SendShopAnalytics("initiate_purchase", item);
        await shopService.PurchaseShopItem(
            item,
            currentTransactionId,
            ScreenId,
            sequenceId: null,
            upgrade => IsOpen(item) && playUpgrade is not null ? playUpgrade(upgrade) : Task.CompletedTask
        );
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
