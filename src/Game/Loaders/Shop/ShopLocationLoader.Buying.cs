using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class ShopLocationLoader
{
    /// <summary>Seconds after which a reveal that has not taken the shop's place is no longer waited for.</summary>
    const float RevealPatience = 4;

    /// <summary>
    /// A purchase lasts until its reveal takes the shop's place. The offer and the shelves stay as they were until then, or
    /// they would tell what is in a pack.
    /// </summary>
    readonly PressGuard purchase = new();

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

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
        var hasReveal = HasReveal(offer);
        if (hasReveal)
            shopDetails.Disposable = null;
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
        if (!hasReveal)
            return;

        if (isBought)
            await SeeReveal();
        if (!IsDestroyed)
            shopFullscreenViewModel?.SetActive(false);
    }

    /// <summary>Currency only flies to its counter in the shop, and an upgrade plays on the card in the preview.</summary>
    static bool HasReveal(ShopItemResponse offer) =>
        offer.BundleReward.Any(reward => reward.AssetType is not (AssetType.Currency or AssetType.QuickUpgrade));

    /// <summary>Ends only if the player stays in the shop, where a reveal of coins alone plays.</summary>
    Task SeeReveal() =>
        awardedBundleService
            .CurrentlyPlayingRewardsSequence.SkipWhile(playing => !playing)
            .Where(playing => !playing)
            .AsUnit()
            .Merge(Streams.Timer(TimeSpan.FromSeconds(RevealPatience)).AsUnit())
            .FirstValue(DestroyToken);

    void SendShopAnalytics(string action) =>
        analyticService.SendShopFunnelAnalytic(action, purchaseScreen: ScreenId).Forget();

    void SendShopAnalytics(string action, ShopItemData item) =>
        analyticService
            .SendShopFunnelAnalytic(action, item.Id, shopService.GetPurchaseType(item), currentTransactionId, ScreenId)
            .Forget();
}
