using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class ShopLocationLoader
{
    const float SecondsHeldOut = 2;

    /// <summary>Keeps what has been bought in sight until its reveal takes over.</summary>
    public FullscreenControlViewModel? bought;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    ButtonRequests requests = null!;

    /// <summary>The latest purchase, while it is under way.</summary>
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
        {
            // Coins and gems alone fly to their counters at once.
            if (
                shopService.GetShopItem(item.Id)?.BundleReward is { } contents
                && contents.Any(reward => reward.AssetType != AssetType.Currency)
            )
                HoldOut(item, contents).Forget();
            shopFullscreenViewModel?.SetActive(false);
        }

        var transactionId = currentTransactionId = Guid.NewGuid().ToString();
        SendShopAnalytics("initiate_purchase", item);
        var isBought = await shopService.PurchaseShopItem(
            item,
            transactionId,
            ScreenId,
            sequenceId: null,
            upgrade => IsOpen(item) && playUpgrade is not null ? playUpgrade(upgrade) : Task.CompletedTask
        );
        if (!isBought)
            bought?.Show(false);
        if (currentTransactionId == transactionId)
            currentTransactionId = null;
        if (IsOpen(item))
            TryShowNewPrice(item);
    }

    /// <summary>A click gives the shop back, as does a server that takes long.</summary>
    /// <param name="contents">The first stands for all, unless a preview shows another of them.</param>
    async Task HoldOut(ShopItemData item, BundleRewardItem[] contents)
    {
        if (bought is not { } view)
            return;

        var preview = IsOpen(item) ? shopFullscreenViewModel?.Model : null;
        var shown = contents.Any(reward => reward.AssetId == preview?.RewardVisualAmountModel?.AssetId)
            ? preview?.FullscreenControlModel
            : null;
        var model = shown ?? CreateControl(contents[0], showRarity: false, offersUpgrade: false);
        (model.ShowCloseButton, model.AutoClose, model.OnClosePressed) = (false, true, null);
        view.Model = model;

        if (shown is not null)
            view.Show(true);
        else
            view.ShowAnim(true).Forget();

        await Wait.Seconds(SecondsHeldOut, DestroyToken);
        if (view.Model == model)
            await view.ShowAnim(false);
    }

    void SendShopAnalytics(string action) =>
        analyticService.SendShopFunnelAnalytic(action, purchaseScreen: ScreenId).Forget();

    void SendShopAnalytics(string action, ShopItemData item) =>
        analyticService
            .SendShopFunnelAnalytic(action, item.Id, shopService.GetPurchaseType(item), currentTransactionId, ScreenId)
            .Forget();
}
