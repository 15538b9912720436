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

    public async Task<bool> PurchaseShopItem(
        ShopItemData? item,
        string? transactionId,
        string? purchaseScreen,
        string? sequenceId,
        OnUpgradeCompleted? onUpgradeCompleted = null,
        bool bypassUiCommands = false
    )
    {
        if (item is null)
            return false;

        if (bypassUiCommands && transactionId is not null)
            uiCommandService.AddUiCommandBypass(transactionId);

        try
        {
            var payload = new BuyItemPayload(item.Id, Notify: false, Guid.NewGuid().ToString(), transactionId);
            return await Purchase(
                payload,
                onUpgradeCompleted,
                onConfirmed: () => SendFunnelEvent("purchase_confirmed")
            );
        }
        catch (NotEnoughFunds e)
        {
            _ = ErrorService.ReportException(e);
        }
        catch (Exception e)
        {
            SendFunnelEvent("purchase_failed");
            await ErrorService
                .ReportException(e is NoSocketException ? new NoConnectionException() : e)
                .DefaultIfEmpty()
                .FirstValue();
        }
        return false;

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

    async Task<bool> Purchase(BuyItemPayload payload, OnUpgradeCompleted? onUpgradeCompleted, Action onConfirmed)
    {
        // The player may still look at an offer that the next day's have replaced.
        var offer = GetShopItem(payload.Id) ?? throw new FailedPurchaseFinished();
        var serverDecided = offer.BundleReward.FirstOrDefault(reward =>
            reward.AssetType.IsGacha() || reward.AssetType == AssetType.QuickUpgrade || Owned.Contains(reward)
        );

        var metric = new PurchaseMetric(payload.MetricId, serverDecided is null ? "nongacha" : "gacha");
        metricsService.StartRedeemTimer(metric);

        if (serverDecided is null)
            return await BuyAheadOfServer(offer, payload, metric, onConfirmed);

        ServerResponse? envelope = null;
        await Changes.Make(
            $"purchase {payload.Id}",
            async () =>
                envelope = Responses.GetServerResponse(
                    await Connection.Call(BuyProcedure, payload with { Notify = true })
                )
        );
        if (serverDecided.AssetType == AssetType.QuickUpgrade)
            await collection.PlayUpgradeCardAnim(
                envelope,
                envelope?.AdditionalData?.ToObject<UpgradeCardResponse>(),
                new Metric(MetricType.ClaimReward),
                serverDecided.AssetId,
                onUpgradeCompleted
            );
        else
            Responses.ProcessServerResponse(envelope);

        PlayPurchaseSound(offer.Item);
        onConfirmed();
        return true;
    }

    async Task<bool> BuyAheadOfServer(ShopItemResponse offer, BuyItemPayload payload, Metric metric, Action onConfirmed)
    {
        if (!LocalRewards.HandleShopPurchase(offer.Item, metric, out var reveal))
            return false;

        offer.LimitedPurchase?.Remaining -= 1;
        content.OnNext(content.Value);
        PlayPurchaseSound(offer.Item);

        var confirmation = Confirm();
        ConfirmShown(confirmation, takeBack: () => LocalRewards.RevertShopPurchase(offer.Item));
        var wait = Changes.ShowWait(confirmation);
        wait.Forget(notice => ErrorService.ReportException(notice));
        await Task.WhenAny(wait);
        return confirmation.IsCompletedSuccessfully;

        async Task Confirm()
        {
            await Changes.Confirm(() => CallAndDispatch(BuyProcedure, payload));
            reveal();
            onConfirmed();
        }
    }

    void PlayPurchaseSound(ShopItemData item) =>
        settings.OnPurchaseAudioMapping?.GetDataForId(item.Audio)?.Post(soundObject);
}
