using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class ShopLocationLoader
{
    /// <summary>Seconds after which a reveal that has not begun is no longer waited for.</summary>
    const float RevealPatience = 4;

    /// <summary>
    /// A purchase lasts until its reveal has begun, which may end the shop. The offer and the shelves stay as they were until
    /// then, or they would tell what is in a pack.
    /// </summary>
    readonly PressGuard purchase = new();

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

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
        if (purchase.IsBusy || offer.LimitedPurchase is { Remaining: <= 0 })
            return;

        if (showPreview && price.Amount > 0)
            ShowPreview(offer, WholeItem);
        else if (notEnoughCurrencyService.CanAffordPurchase(price.Id, price.Amount, item, sequenceId: null))
            purchase.Run(() => PurchaseShopItem(offer, playUpgrade)).Forget();
    }

    async Task PurchaseShopItem(ShopItemResponse offer, OnUpgradeCompleted? playUpgrade)
    {
        var item = offer.Item;

        // An upgrade plays on the card in the preview.
        if (!item.IsQuickUpgrade)
            shopDetails.Disposable = null;

        var reveal = awardedBundleService.RewardsSequenceBegan.FirstValue(DestroyToken);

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
        if (item.IsQuickUpgrade)
            return;

        if (isBought)
        {
            await Task.WhenAny(reveal, Wait.Seconds(RevealPatience, DestroyToken));
            await Wait.While(() => sceneNavigator.IsBusy, DestroyToken);
        }
        if (!IsDestroyed)
            shopFullscreenViewModel?.SetActive(false);
    }

    void SendShopAnalytics(string action) =>
        analyticService.SendShopFunnelAnalytic(action, purchaseScreen: ScreenId).Forget();

    void SendShopAnalytics(string action, ShopItemData item) =>
        analyticService
            .SendShopFunnelAnalytic(action, item.Id, shopService.GetPurchaseType(item), currentTransactionId, ScreenId)
            .Forget();
}
