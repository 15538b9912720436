/*
 * Answers a price that the player cannot pay with an offer, with a hint at the currency's source,
 * or with nothing. CreateModel takes the price from the parameters and tries these in turn, and
 * OnLoaded leaves the route again if there was nothing, as told by nothingToOffer. An Offer
 * carries the pack and its ids from the preview to the purchase or the cancellation, so that their
 * analytics events belong together. The chain of popups is kept in the navigation history alone,
 * where IsPopupRoute recognises its links.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// Offers the smallest pack that makes up what the player lacks. A pack that takes another pack to pay for opens the popup
/// again for its own price: buying goes back one link of that chain, and declining leaves all of it. When no pack sells
/// the currency, or none that the player can come to pay for, the popup tells where the currency comes from.
/// </summary>
public sealed class NotEnoughCurrencyLocationLoader
    : BaseScreenLocationLoader<PurchaseConfirmDialogViewModel, PurchaseConfirmDialogModel>
{
    const string ScreenId = "not_enough_currency";

    public ConfirmDialogSettings? settings;
    /// <summary>
    /// Used instead of settings when no pack can be offered, as its description takes a text where
    /// the other takes the missing amount.
    /// </summary>
    public ConfirmDialogSettings? sourceSettings;
    public CurrencyIdToLocalisationMapping? localisationMapping;
    public BaseTween? loadingTween;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    IServerLocalisationService localisation = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IShopService shopService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    ButtonRequests requests = null!;

    /// <summary>
    /// Set by each CreateModel for the OnLoaded that follows it.
    /// </summary>
    bool nothingToOffer;

    public override void OnLoaded(Uri url, Parameters? parameters)
    {
        base.OnLoaded(url, parameters);
        // CreateModel also yields nothing for a URL outside this popup. The second check keeps
        // such a load from clearing the history and reporting an error.
        if (!nothingToOffer || !IsPopupRoute(url))
            return;

        ClearNotEnoughCurrency();
        ErrorService.ReportException(new NotEnoughFunds());
    }

    protected override Task<IObservable<PurchaseConfirmDialogModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // TellSource always gives a model, so null comes only from another route or from
        // parameters without a price.
        var model =
            IsPopupRoute(url) && WantedPrice(parameters) is { } price
                ? CreateOffer(price, parameters) ?? TellSource(price.Id)
                : null;
        nothingToOffer = model is null;
        if (model is not null)
            loadingTween?.Play(true).Forget();
        return Task.FromResult(model is null ? null : Observable.Return(model));
    }

    /// <summary>
    /// The added slash makes the route end at a whole segment. For a route "a/b" the paths "/a/b"
    /// and "/a/b/c" match, but "/a/bc" does not.
    /// </summary>
    static bool IsPopupRoute(Uri url) =>
        $"{url.AbsolutePath}/".Contains($"{Routes.NotEnoughCurrency}/", StringComparison.Ordinal);

    static ShopPricing? WantedPrice(Parameters? parameters)
    {
        var item = parameters?.GetParam<ShopItemData>(NotEnoughCurrencyService.ShopItemParam);
        var pricing = parameters?.GetParam<ShopPricing>(NotEnoughCurrencyService.PricingParam);
        if (item is null && pricing is null)
            GameLogger.Warning("Attempted to show not enough currency popup without shopItemData parameter being set");
        // An item's own price goes first, and the separate pricing steps in if there is no item or
        // the item has no price.
        return item?.Price ?? pricing;
    }

    PurchaseConfirmDialogModel? CreateOffer(ShopPricing price, Parameters? parameters)
    {
        // With a price of 500 and 320 in the wallet the deficit is 180, and the pack has to cover
        // that rather than the whole price.
        var deficit = price.Amount - walletService.GetCurrencyAmount(price.Id);
        if (shopService.FindBestFittingPack(price.Id, deficit, out var amountAwarded) is not { } pack)
        {
            GameLogger.WarningFormat(
                "Failed to find a valid pack for not enough currency. Currency Id: {0}, Deficit: {1}",
                price.Id,
                deficit
            );
            return null;
        }
        // The wanted currency counts as lacking from the start, so a pack that must itself be paid
        // with it is refused.
        if (!CanComeToPay(pack.Item, price.Id))
            return null;

        // A popup opened for a pack's price receives the sequence id of the one before, which ties
        // the chain together. An absent or empty id starts a new sequence, while the transaction
        // id is new for each offer.
        var sequenceId = parameters?.GetParam<string>(NotEnoughCurrencyService.SequenceIdParam);
        var offer = new Offer(pack.Item, string.IsNullOrEmpty(sequenceId) ? NewId() : sequenceId, NewId());
        Report("preview_item", offer);

        var button = new ShopBuyButtonModel(pack.Item, pack.LimitedPurchase)
        {
            OnBuyPressed = _ => requests.Spend(pack.Item.Id, () => HandleNotEnoughCurrencyConfirm(offer)),
        };
        // Set after construction, because the threshold is checked on the finished button.
        button.UseHoldTap = button.ReachesThreshold(shopService.SpendThresholds);
        return new()
        {
            ConfirmDialogModel = new()
            {
                ConfirmDialogSettings = settings,
                TitleArgs = [localisationMapping?.GetDataForId(price.Id)?.GetText()],
                DescArgs = [deficit],
                OnCancel = () => HandleNotEnoughCurrencyCancel(offer),
            },
            AmountArgs = [amountAwarded, price.Id],
            PreviewCurrencyId = price.Id,
            BuyButtonModel = button,
        };

        static string NewId() => Guid.NewGuid().ToString();
    }

    /// <summary>Whether the player has the item's price, or can buy what is missing without any of the currencies that are short already.</summary>
    bool CanComeToPay(ShopItemData item, params string[] lacking)
    {
        // Say gems are lacking and the gem pack costs 300 coins, of which the player has 100. A
        // pack for the missing 200 coins is then sought: if it costs gems the answer is no, and if
        // its price is in the wallet it is yes. Each step adds a currency to the lacking ones, so
        // the recursion cannot go round in circles.
        var price = item.Price ?? new();
        var deficit = price.Amount - walletService.GetCurrencyAmount(price.Id);
        return deficit <= 0
            || !lacking.Contains(price.Id)
                && shopService.FindBestFittingPack(price.Id, deficit, out _) is { } pack
                && CanComeToPay(pack.Item, [.. lacking, price.Id]);
    }

    /// <summary>
    /// The text is found by a key made from the currency, such as "gold_source" for "gold". There
    /// is no offer here, so closing it sends no analytics event.
    /// </summary>
    PurchaseConfirmDialogModel TellSource(string currencyId) =>
        new()
        {
            ConfirmDialogModel = new()
            {
                ConfirmDialogSettings = sourceSettings,
                TitleArgs = [localisationMapping?.GetDataForId(currencyId)?.GetText()],
                DescArgs = [localisation.GetString($"{currencyId}_source")],
                OnCancel = ClearNotEnoughCurrency,
            },
            PreviewCurrencyId = currencyId,
        };

    async Task HandleNotEnoughCurrencyConfirm(Offer offer)
    {
        // Whatever is offered next comes anew, and a double click does not reach it.
        canvas?.Enabled = false;
        var price = offer.Pack.Price ?? new();
        // When the pack itself cannot be paid for, this ends here without a purchase. The sequence
        // id is handed on so that the popup for the pack's price continues the same sequence.
        if (!notEnoughCurrencyService.CanAffordPurchase(price.Id, price.Amount, offer.Pack, offer.SequenceId))
            return;

        Report("initiate_purchase", offer);
        // Started before going back and awaited afterwards, so the popup closes at once while the
        // caller still learns how the purchase ends. Going back removes one link, which returns to
        // the previous popup if there is one.
        var purchase = shopService.PurchaseShopItem(
            offer.Pack,
            offer.TransactionId,
            ScreenId,
            offer.SequenceId,
            bypassUiCommands: true
        );
        NavigationService.Back();
        await purchase;
    }

    void HandleNotEnoughCurrencyCancel(Offer offer)
    {
        viewModel?.SetActive(false);
        Report("purchase_cancelled", offer);
        ClearNotEnoughCurrency();
    }

    void ClearNotEnoughCurrency()
    {
        // Drops the popups behind the current one, then the current one itself. From shop, popup,
        // popup the first call removes the earlier popup, and the last two leave the second and
        // land on the shop. The test on the URL keeps the screen that opened the chain.
        NavigationService.DeleteHistoryBackwardUntil(entry => !IsPopupRoute(entry.URL));
        NavigationService.ForgetCurrent();
        NavigationService.Back();
    }

    /// <summary>
    /// Sent without being awaited, so neither the popup nor a purchase waits for analytics.
    /// </summary>
    void Report(string action, Offer offer) =>
        analyticService
            .SendShopFunnelAnalytic(
                action,
                offer.Pack.Id,
                shopService.GetPurchaseType(offer.Pack),
                offer.TransactionId,
                ScreenId,
                offer.SequenceId
            )
            .Forget();

    /// <summary>
    /// SequenceId is shared by chained popups, while TransactionId belongs to one offer and also
    /// goes to the shop with the purchase.
    /// </summary>
    sealed record Offer(ShopItemData Pack, string SequenceId, string TransactionId);
}
