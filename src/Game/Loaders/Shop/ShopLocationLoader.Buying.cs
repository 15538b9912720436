using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class ShopLocationLoader
{
    readonly PressGuard purchase = new();

    /// <summary>
    /// A pack that has been bought stays in sight until its reveal takes the shop's place. So do the shelves, or they would
    /// tell what is in it.
    /// </summary>
    readonly ReactiveProperty<bool> awaitsReveal = new();

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    string? currentTransactionId;

    ShopBuyButtonModel CreateBuyButtonModel(ShopItemResponse offer, bool showPreview)
    {
        var button = new ShopBuyButtonModel(offer.Item, offer.LimitedPurchase)
        {
            OnBuyPressed = playUpgrade => BuyButtonCallback(offer, showPreview, playUpgrade),
        };
        button.UseHoldTap = !showPreview && button.ReachesThreshold(shopService.SpendThresholds);
        return button;
    }

    void Choose(ShopItemResponse offer, OnUpgradeCompleted? playUpgrade = null) =>
        BuyButtonCallback(offer, showPreview: true, playUpgrade);

    void BuyButtonCallback(ShopItemResponse offer, bool showPreview, OnUpgradeCompleted? playUpgrade)
    {
        var (item, price) = (offer.Item, offer.Item.Price ?? new());
        if (purchase.IsBusy || awaitsReveal.Value || offer.LimitedPurchase is { Remaining: <= 0 })
            return;

        if (showPreview && price.Amount > 0)
            ShowPreview(offer, WholeItem);
        else if (notEnoughCurrencyService.CanAffordPurchase(price.Id, price.Amount, item, sequenceId: null))
            purchase.Run(() => PurchaseShopItem(offer, playUpgrade)).Forget();
    }

    async Task PurchaseShopItem(ShopItemResponse offer, OnUpgradeCompleted? playUpgrade)
    {
        var item = offer.Item;
        awaitsReveal.Value = offer.BundleReward.Any(reward => reward.AssetType == AssetType.Pack);
        if (awaitsReveal.Value)
        {
            shopDetails.Disposable = null;
            shopFullscreenViewModel?.HideBuyButtons();
        }
        else if (!item.IsQuickUpgrade)
            shopFullscreenViewModel?.SetActive(false);

        currentTransactionId = Guid.NewGuid().ToString();
        SendShopAnalytics("initiate_purchase", item);
        var isBought = await shopService.PurchaseShopItem(
            item,
            currentTransactionId,
            ScreenId,
            sequenceId: null,
            playUpgrade
        );
        currentTransactionId = null;
        if (!isBought && !IsDestroyed)
            StopAwaitingReveal();
    }

    void StopAwaitingReveal()
    {
        if (!awaitsReveal.Value)
            return;

        awaitsReveal.Value = false;
        shopFullscreenViewModel?.SetActive(false);
    }

    void SendShopAnalytics(string action) =>
        analyticService.SendShopFunnelAnalytic(action, purchaseScreen: ScreenId).Forget();

    void SendShopAnalytics(string action, ShopItemData item) =>
        analyticService
            .SendShopFunnelAnalytic(action, item.Id, shopService.GetPurchaseType(item), currentTransactionId, ScreenId)
            .Forget();
}
