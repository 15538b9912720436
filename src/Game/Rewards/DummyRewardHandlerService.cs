using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;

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

    bool connected;

    public bool HandleShopPurchase(ShopItemData? item, Metric? metric, out Action reveal)
    {
        reveal = () => { };
        if (item is null || !CheckConnected())
            return false;

        if (item.Price is { } price && !walletService.MakeDummyPurchase(price.Id, price.Amount))
        {
            GameLogger.Error("DummyRewardHandlerService:: Failed to make dummy purchase");
            return false;
        }

        reveal = Apply(ContentsOf(item), metric);
        return true;
    }

    public void RevertShopPurchase(ShopItemData? item)
    {
        if (item is not null)
            changes.Reread().Forget();
    }

    public bool HandleCollectionLevelRewards(
        CollectionLevel.CollectionLevel? level,
        Metric? metric,
        out Action reveal
    ) => ConvertToRewards(level?.BundleVisual.Items ?? [], metric, out reveal) && level is not null;

    public void RevertCollectionLevelRewards(CollectionLevel.CollectionLevel? level) =>
        RevertRewards(level?.BundleVisual.Items ?? []);

    public bool ConvertToRewards(IReadOnlyList<BundleVisualItem> items, Metric? metric, out Action reveal)
    {
        var isConnected = CheckConnected();
        reveal = isConnected ? Apply(items, metric) : () => { };
        return isConnected;
    }

    public void RevertRewards(IReadOnlyList<BundleVisualItem> items)
    {
        if (items.Count > 0)
            changes.Reread().Forget();
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise() => connection.Connected.Subscribe(isConnected => connected = isConnected).AddTo(disposables);

    bool CheckConnected()
    {
        if (connected)
            return true;

        errorService.ReportException(new NoConnectionException());
        return false;
    }

    IEnumerable<BundleVisualItem> ContentsOf(ShopItemData item) =>
        item.Contents.SelectMany(bundleId => bundleService.GetBundle(bundleId)?.Items ?? []);

    Action Apply(IEnumerable<BundleVisualItem> items, Metric? metric)
    {
        var rewards = Classify(items);
        cosmeticsService.ProcessDummyAward(rewards.Cosmetics);
        walletService.ProcessDummyAward(rewards.Currencies);
        collection.ProcessDummyAward(rewards.Cards);

        List<SingleRewardData> shown =
        [
            .. rewards.Cosmetics,
            .. rewards.Currencies,
            .. rewards.Cards,
            .. rewards.SeasonXp,
        ];
        return () =>
        {
            if (shown.Count > 0 || rewards.CardXp.Count > 0)
                rewardSequences.ShowRewardSequence(commandId: "", shown, rewards.CardXp, returnUrl: "");

            metricsService.StopTimer(metric);
        };
    }

    SortedRewards Classify(IEnumerable<BundleVisualItem> items)
    {
        var rewards = new SortedRewards();
        foreach (var item in items)
        {
            var type = AssetTypeExtensions.Parse(item.Type);
            switch (type)
            {
                case AssetType.Character when cardDataService.FindCard(item.Id) is { } card:
                    rewards.Cards.Add(
                        new(localisation.LocaliseCard(card), new CardInstanceView(item.Id), item.Count, cardDataService)
                    );
                    break;
                case AssetType.Currency:
                    rewards.Currencies.Add(
                        new(item.Id, item.Count, RewardType.Currency, localisation.GetString(item.Id))
                    );
                    break;
                case AssetType.Avatar or AssetType.CardBack or AssetType.Title:
                    rewards.Cosmetics.Add(
                        new(CosmeticTypeExtensions.FromAssetType(type), item.Id, cosmeticsService, localisation)
                    );
                    break;
                case AssetType.SeasonPassExperience:
                    rewards.SeasonXp.Add(
                        new(
                            item.Id,
                            item.Count,
                            RewardType.SeasonPassXp,
                            localisation.GetString(AssetModel.SeasonPassXpAssetId)
                        )
                    );
                    break;
                case AssetType.SpecificCardExperience when FindInCollection(item.Id) is { Owned: true } owned:
                    var xp = owned.CardInstance.UpgradeView?.Xp ?? 0;
                    rewards.CardXp[owned.CardInstanceId] = new()
                    {
                        InitialXp = xp,
                        NextXp = xp + item.Count,
                        NewlyUpgradeable = true,
                    };
                    break;
            }
        }

        return rewards;
    }

    CardCollectionCardData? FindInCollection(string cardId) =>
        cardDataService.FindCard(cardId) is null ? null : collection.GetCardFromCardId(cardId);

    sealed class SortedRewards
    {
        public List<SingleRewardData> Cosmetics { get; } = [];
        public List<SingleRewardData> Currencies { get; } = [];
        public List<SingleRewardData> Cards { get; } = [];
        public List<SingleRewardData> SeasonXp { get; } = [];
        public Dictionary<string, CardXpGain> CardXp { get; } = [];
    }
}
