/*
 * Applies rewards to the client's own wallet, cosmetics and card collection, and plays their
 * reward sequence. Purchases, collection levels and plain item lists all pass a connection check
 * and then meet in Apply. The Revert methods don't undo those changes one by one but ask
 * ServerChanges to reread. Callers learn from the returned bool whether the reward was applied.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Changes the client's own holdings so that a reward shows at once. It sends nothing to the server.</summary>
public sealed class DummyRewardHandlerService : IDummyRewardHandlerService, IDisposable
{
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IServerLocalisationService localisation = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ICardCollectionService collection = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IAwardedBundleService rewardSequences = null!;

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    ServerChanges changes = null!;

    /// <summary>
    /// Follows connection.Connected. It is false until that delivers a value, and rewards are
    /// refused until then.
    /// </summary>
    bool connected;

    /// <summary>
    /// The connection is checked before the wallet is charged, so a refused purchase takes no
    /// currency. A null item gives false without an error report.
    /// </summary>
    public bool HandleShopPurchase(ShopItemData? item, Metric? metric)
    {
        if (item is null || !CheckConnected())
            return false;

        // An item without a price skips the wallet. A failed charge returns before Apply, so
        // nothing is awarded.
        if (item.Price is { } price && !walletService.MakeDummyPurchase(price.Id, price.Amount))
        {
            GameLogger.Error("DummyRewardHandlerService:: Failed to make dummy purchase");
            return false;
        }

        Apply(ContentsOf(item), metric);
        return true;
    }

    public void RevertShopPurchase(ShopItemData? item)
    {
        if (item is not null)
            changes.Reread().Forget();
    }

    /// <summary>
    /// A null level gives false without a report; a missing connection gives false and is reported
    /// by CheckConnected.
    /// </summary>
    public bool HandleCollectionLevelRewards(CollectionLevel.CollectionLevel? level, Metric? metric) =>
        level is not null && ConvertToRewards(level.BundleVisual.Items, metric);

    public void RevertCollectionLevelRewards(CollectionLevel.CollectionLevel? level) =>
        RevertRewards(level?.BundleVisual.Items ?? []);

    /// <summary>
    /// An empty list still counts as success while connected, and still stops the metric's timer.
    /// </summary>
    public bool ConvertToRewards(IReadOnlyList<BundleVisualItem> items, Metric? metric)
    {
        if (!CheckConnected())
            return false;

        Apply(items, metric);
        return true;
    }

    /// <summary>
    /// An empty list, which is also what a null collection level becomes, causes no reread.
    /// </summary>
    public void RevertRewards(IReadOnlyList<BundleVisualItem> items)
    {
        if (items.Count > 0)
            changes.Reread().Forget();
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise() => connection.Connected.Subscribe(isConnected => connected = isConnected).AddTo(disposables);

    /// <summary>
    /// Reports the missing connection itself, so callers just return false.
    /// </summary>
    bool CheckConnected()
    {
        if (connected)
            return true;

        errorService.ReportException(new NoConnectionException());
        return false;
    }

    /// <summary>
    /// A bundle id that the catalogue lacks adds nothing, and the other bundles still count.
    /// </summary>
    IEnumerable<BundleVisualItem> ContentsOf(ShopItemData item) =>
        item.Contents.SelectMany(bundleId => bundleService.GetBundle(bundleId)?.Items ?? []);

    void Apply(IEnumerable<BundleVisualItem> items, Metric? metric)
    {
        // ToRewardData is lazy. ToList runs it once, so the lists, Union and Except below work on
        // the same reward objects.
        var rewards = items
            .Select(item => new BundleRewardItem(item))
            .ToRewardData(localisation, cardDataService, cosmeticsService)
            .ToList();
        var (cosmetics, currencies, cards) = (Of(RewardType.Cosmetic), Of(RewardType.Currency), Of(RewardType.Card));
        // Card experience is handed to no ProcessDummyAward method. It reaches the sequence as
        // xpGains and is left out of the shown rewards.
        var experience = Of(RewardType.CardXp);
        var xpGains = GainsFrom(experience);
        cosmeticsService.ProcessDummyAward(cosmetics);
        walletService.ProcessDummyAward(currencies);
        collection.ProcessDummyAward(cards);

        // The other kinds are only shown, and come last.
        List<SingleRewardData> shown =
        [
            .. cosmetics.Concat(currencies).Concat(cards).Union(rewards).Except(experience),
        ];
        // Experience for cards that the player doesn't own yields no gain, so a bundle of nothing
        // else plays no sequence.
        if (shown.Count > 0 || xpGains.Count > 0)
            rewardSequences.ShowRewardSequence(commandId: "", shown, xpGains, returnUrl: "");

        metricsService.StopTimer(metric);

        List<SingleRewardData> Of(RewardType type) => rewards.FindAll(reward => reward.RewardType == type);
    }

    /// <summary>
    /// Builds the experience gains by card instance id. For an owned card with 30 points, a reward
    /// of 20 gives InitialXp 30 and NextXp 50.
    /// </summary>
    Dictionary<string, CardXpGain> GainsFrom(List<SingleRewardData> experience)
    {
        var gains = new Dictionary<string, CardXpGain>();
        foreach (var reward in experience)
        {
            if (FindInCollection(reward.Id) is not { Owned: true } owned)
                continue;

            // A card without an UpgradeView counts from zero.
            var xp = owned.CardInstance.UpgradeView?.Xp ?? 0;
            gains[owned.CardInstanceId] = new()
            {
                InitialXp = xp,
                NextXp = xp + reward.Amount,
                NewlyUpgradeable = true,
            };
        }

        return gains;
    }

    /// <summary>
    /// The card data is asked first, so that an id unknown there gives null and isn't passed to
    /// GetCardFromCardId, which can throw CardNotFound.
    /// </summary>
    CardCollectionCardData? FindInCollection(string cardId) =>
        cardDataService.FindCard(cardId) is null ? null : collection.GetCardFromCardId(cardId);
}
