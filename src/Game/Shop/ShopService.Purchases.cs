/*
 * Carries out a purchase by one of two routes. PurchaseShopItem builds the payload and reports
 * failures, while Purchase looks at the offer's contents. If they are known, BuyAheadOfServer
 * grants them locally, marks the stock as sold and leaves the server call to ConfirmShown. If the
 * server must decide them, the purchase runs as a named change and BuyFromServer takes the price
 * locally while the answer is awaited.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Shop;

public sealed partial class ShopService
{
    const string BuyProcedure = "buy_shop_items";

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    ICardCollectionService collection = null!;

    /// <summary>Names the purchase of an item whose contents the server decides, among all changes.</summary>
    public static string PurchaseOf(string itemId) => $"purchase {itemId}";

    public async Task PurchaseShopItem(
        ShopItemData? item,
        string? transactionId,
        string? purchaseScreen,
        string? sequenceId,
        OnUpgradeCompleted? onUpgradeCompleted = null,
        bool bypassUiCommands = false
    )
    {
        if (item is null)
            return;

        if (bypassUiCommands && transactionId is not null)
            uiCommandService.AddUiCommandBypass(transactionId);

        // Only a quick upgrade sends its price to be checked; for other items it is null and left
        // out of the JSON. The new Guid also goes into the PurchaseMetric, so both carry the same
        // id.
        var payload = new BuyItemPayload(
            item.Id,
            Notify: false,
            Guid.NewGuid().ToString(),
            transactionId,
            item.IsQuickUpgrade ? item.Price?.Amount : null,
            item.EndTime
        );

        // Who asks again for a purchase that is open has it followed already.
        await Purchase(payload, onUpgradeCompleted, onConfirmed: () => SendFunnelEvent("purchase_confirmed"))
            .Follow(leadOn: () => { }, Tell)
            .SuppressCancellation();

        // A lack of funds or an answer still to come is not counted as a failed purchase. Except
        // for a lack of funds, the purchase task lasts until the message is dismissed;
        // DefaultIfEmpty lets it end even if the dismissal stream closes without a value.
        async Task Tell(Exception failure)
        {
            if (failure is not (NotEnoughFunds or NoAnswerYet))
                SendFunnelEvent("purchase_failed");
            var dismissal = ErrorService.ReportException(failure.Explain());
            if (failure is not NotEnoughFunds)
                await dismissal.DefaultIfEmpty().FirstValue();
        }

        // Without a transaction id nothing is sent. The sending is not awaited, so it does not
        // delay the purchase.
        void SendFunnelEvent(string action)
        {
            if (!string.IsNullOrEmpty(transactionId))
                analyticService
                    .SendShopFunnelAnalytic(
                        action,
                        item.Id,
                        GetPurchaseType(item),
                        transactionId,
                        purchaseScreen,
                        sequenceId
                    )
                    .Forget();
        }
    }

    async Task Purchase(BuyItemPayload payload, OnUpgradeCompleted? onUpgradeCompleted, Action onConfirmed)
    {
        // The player may still look at an offer that the next day's have replaced.
        var offer = GetShopItem(payload.Id) ?? throw new FailedPurchaseFinished();
        // One reward that is random, a quick upgrade or already owned is enough to send the whole
        // offer down the server's route. The metric then says "gacha" in all three cases.
        var serverDecided = offer.BundleReward.FirstOrDefault(reward =>
            reward.AssetType.IsGacha() || reward.AssetType == AssetType.QuickUpgrade || Owned.Contains(reward)
        );

        var metric = new PurchaseMetric(payload.MetricId, serverDecided is null ? "nongacha" : "gacha");
        metricsService.StartRedeemTimer(metric);

        if (serverDecided is null)
        {
            BuyAheadOfServer(offer, payload, metric, onConfirmed);
            return;
        }

        // CanAffordPurchase asks for the same name, so a repeated tap is not refused for a price
        // that is already taken.
        await Changes.Begin(PurchaseOf(payload.Id), Buy);

        async Task Buy()
        {
            // Looked up before the server is asked, so the lookup cannot see the result of the
            // upgrade.
            var card = collection.GetCardFromCardInstanceId(serverDecided.AssetId);
            // Nothing has been shown to the player yet on this route, so Notify is turned on and
            // the server announces the rewards.
            var envelope = await BuyFromServer(offer.Item.Price, payload with { Notify = true });
            if (serverDecided.AssetType == AssetType.QuickUpgrade)
                await collection.PlayUpgradeCardAnim(
                    envelope,
                    envelope?.AdditionalData?.ToObject<UpgradeCardResponse>(),
                    new Metric(MetricType.ClaimReward),
                    card,
                    onUpgradeCompleted
                );
            else
                Responses.ProcessServerResponse(envelope);

            // A failed call throws before this point, so neither the sound nor the confirmation
            // follows it.
            PlayPurchaseSound(offer.Item);
            onConfirmed();
        }
    }

    /// <summary>The price is taken from the first moment, or it could be spent twice before the server answers.</summary>
    async Task<ServerResponse?> BuyFromServer(ShopPricing? price, BuyItemPayload payload)
    {
        // The hold lasts until the method is left, by return or by exception, so the wallet
        // updates below happen within it.
        using var untilAnswered = Wallet.HoldBalances();
        if (price is not null)
            Wallet.MakeDummyPurchase(price.Id, price.Amount);
        try
        {
            ServerResponse? envelope = null;
            await Changes.Send(async () =>
                envelope = Responses.GetServerResponse(await Connection.Call(BuyProcedure, payload))
            );

            // Or the end of the hold would show a balance from before this purchase.
            if (envelope is not null)
                Wallet.ProcessServerResponse(envelope);
            return envelope;
        }
        catch (Exception failure) when (failure.IsOffline())
        {
            // It was never sent, and no reading of the balances follows.
            if (price is not null)
                Wallet.ApplyWalletUpdatesLocal([new() { Changeset = { [price.Id] = price.Amount } }]);
            // With a price of 50, the 50 taken above has been given back by now. The failure goes
            // on to the caller, which tells the player.
            throw;
        }
    }

    void BuyAheadOfServer(ShopItemResponse offer, BuyItemPayload payload, Metric metric, Action onConfirmed)
    {
        // If the rewards cannot be granted locally, it stops here: no stock is marked, no sound
        // plays and nothing is sent.
        if (!LocalRewards.HandleShopPurchase(offer.Item, metric))
            return;

        // The remaining count is fixed before the content is marked. MarkSold writes this number
        // instead of subtracting, so with 3 in stock it sets 2 however often it runs on the same
        // stock.
        var (renewal, left) = offer.LimitedPurchase is { } limit ? (limit.RefreshTime, limit.Remaining - 1) : default;
        var sale = content.ShowClaimed(MarkSold);
        PlayPurchaseSound(offer.Item);

        // The rewards are already the player's, so a purchase that fails has to be undone through
        // takeBack.
        ConfirmShown(Send, takeBack: () => LocalRewards.RevertShopPurchase(offer.Item), untilAnswered: sale);

        async Task Send()
        {
            await CallAndDispatch(BuyProcedure, payload);
            onConfirmed();
        }

        // The next day's stock is another, as is the next season's pass, and the answer may bring them already.
        void MarkSold(ShopContent? shop, bool _)
        {
            if (
                Find(shop, offer.Item.Id) is { LimitedPurchase: { } stock } sold
                && (stock.RefreshTime, sold.Item.EndTime) == (renewal, offer.Item.EndTime)
            )
                stock.Remaining = left;
        }
    }

    /// <summary>
    /// Stays silent when there is no mapping or no sound for the id.
    /// </summary>
    void PlayPurchaseSound(ShopItemData item) =>
        settings.OnPurchaseAudioMapping?.GetDataForId(item.Audio)?.Post(soundObject);
}
