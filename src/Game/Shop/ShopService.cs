/*
 * Holds the latest shop content in one observable state and drives the restock timer, art
 * downloads, badges and reminder from it. GetShopContents only sends a request; ProcessUpdate
 * turns a shop_content message into content with its rewards resolved, then publishes it. The
 * subscriptions made in Initialise react to that publication, and the timer they set calls
 * GetShopContents again at its deadline. Lookups such as FindBestFittingPack read the current
 * state and find nothing while it is null.
 */
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Audio.Mappings;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Notifications;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>Keeps the shop's content, with its restock timer, free-pack badges and art downloads.</summary>
public sealed partial class ShopService(ShopService.Settings settings, SceneObject? soundObject)
    : RewardingFeatureService,
        IShopService
{
    static readonly TimeSpan ReminderLead = TimeSpan.FromHours(2);

    readonly ClaimableState<ShopContent?> content = new(null);

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    INotificationsService notificationsService = null!;

    StoreConfig storeConfig = new();

    public IReadOnlyDictionary<string, int> SpendThresholds => storeConfig.SpendThresholds;
    public IObservable<ShopContent?> ShopContent => content;

    /// <summary>
    /// An item offered more than once is kept once, since ToDictionary throws on a duplicate id.
    /// </summary>
    public IObservable<Dictionary<string, ShopItemData>?> ShopItems =>
        content.Select(shop =>
            shop?.AllItems.Select(offer => offer.Item).DistinctBy(item => item.Id).ToDictionary(item => item.Id)
        );

    public ShopItemResponse? GetShopItem(string? itemId) => Find(content.Value, itemId);

    public string GetPurchaseType(ShopItemData? item) =>
        item?.Price is { Id: not "" } price ? price.Id.ToLowerInvariant() : "unknown";

    public Task GetShopContents() => CallAndDispatch("fetch_shop_items");

    public async Task GetStoreConfig()
    {
        var flag = await Connection.GetFlag("StoreConfig");
        // A flag that reads as null leaves the previous config in force.
        storeConfig = WireJson.Read<StoreConfig>(flag?.Value) ?? storeConfig;
    }

    /// <summary>
    /// Picks the smallest pack that covers the need: for 100, with packs of 80, 120 and 500, it
    /// returns the one of 120. Only narrow categories count, and sold-out offers are passed over,
    /// while offers without a purchase limit stay in. With no match, the default tuple gives null
    /// and an amount of 0.
    /// </summary>
    public ShopItemResponse? FindBestFittingPack(string currencyId, int requiredAmount, out int amountAwarded)
    {
        var packs =
            from category in content.Value?.Categories ?? []
            where category.ItemStyle == ShopItemStyle.Narrow
            from offer in category.Items
            where offer.LimitedPurchase is not { Remaining: 0 }
            let amount = CurrencyIn(offer.Item, currencyId)
            where amount >= requiredAmount
            orderby amount
            select (offer, amount);

        (var best, amountAwarded) = packs.FirstOrDefault();
        return best;
    }

    public override Task Reread() => GetShopContents();

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType != "shop_content")
            return;

        var shop = WireJson.Require<ShopContent>(payload);
        // The rewards must be filled in before Publish, because WishForArt reads BundleReward when
        // its subscription runs. The spread also runs the lazy LaterRewardsOf here.
        foreach (var offer in shop.AllItems)
            (offer.BundleReward, offer.LaterRewards) = (RewardsOf(offer.Item), [.. LaterRewardsOf(offer.Item)]);

        content.Publish(shop);
    }

    static ShopItemResponse? Find(ShopContent? shop, string? itemId) =>
        shop?.AllItems.FirstOrDefault(offer => offer.Item.Id == itemId);

    /// <summary>
    /// The nested pattern fails when LimitedPurchase or Price is null, so a zero-price offer
    /// without a purchase limit is not a free pack.
    /// </summary>
    static bool IsFreePack(ShopItemResponse offer) =>
        offer is { LimitedPurchase.Remaining: not 0, Item.Price.Amount: 0 };

    static void WishForArt(DownloadWishes wishes, ShopContent shop)
    {
        foreach (
            var texture in shop
                .AllItems.SelectMany(offer => offer.Item.GetBackgroundLayers().GetAssets())
                .OfType<TexturePath>()
        )
            wishes.Want(texture, texture.GetAssetType());

        foreach (var reward in shop.AllItems.SelectMany(offer => offer.BundleReward))
        {
            if (CardThumbnailAssetPath.CreateFromBundleReward(reward, level: 1) is { } thumbnail)
                wishes.Want(thumbnail, AssetType.CardThumbnail);
        }

        wishes.Publish();
    }

    [Inject]
    void Initialise(IAssetPrioritisationService prioritisation, IBaseAssetLoaderOptions<AssetType> loaderOptions)
    {
        var restock = new DeadlineTimer(GetShopContents).AddTo(Disposables);
        var art = new DownloadWishes(nameof(ShopService), prioritisation, loaderOptions).AddTo(Disposables);

        // Min skips offers without a refresh time and gives null when none has one; times of 14:00
        // and 18:00 set the timer to 14:00.
        content
            .Subscribe(shop => restock.Set(shop?.AllItems.Min(offer => offer.LimitedPurchase?.RefreshTime)))
            .AddTo(Disposables);
        content.WhereNotNull().Subscribe(shop => WishForArt(art, shop)).AddTo(Disposables);
        content.Subscribe(shop => AnnounceFreePacks([.. shop?.AllItems ?? []])).AddTo(Disposables);
    }

    int CurrencyIn(ShopItemData item, string currencyId) =>
        item
            .Contents.SelectMany(bundleId => bundleService.GetBundle(bundleId)?.Items ?? [])
            .Where(reward => reward.Type == "currency" && reward.Id == currencyId)
            .Sum(reward => reward.Count);

    /// <summary>
    /// A quick upgrade's first content entry is used directly as the asset id, whereas the entries
    /// of other items are looked up as bundle ids.
    /// </summary>
    BundleRewardItem[] RewardsOf(ShopItemData item) =>
        item.IsQuickUpgrade
            ?
            [
                .. item
                    .Contents.Take(1)
                    .Select(instanceId => new BundleRewardItem
                    {
                        AssetType = AssetType.QuickUpgrade,
                        AssetId = instanceId,
                    }),
            ]
            : [.. item.Contents.SelectMany(bundleId => bundleService.GetVisibleBundleRewardItems(bundleId) ?? [])];

    IEnumerable<BundleRewardItem> LaterRewardsOf(ShopItemData item)
    {
        foreach (var later in item.Showcase)
        foreach (var reward in bundleService.GetVisibleBundleRewardItems(later.BundleId) ?? [])
        {
            reward.SeasonLevel = later.Level;
            yield return reward;
        }
    }

    void AnnounceFreePacks(List<ShopItemResponse> offers)
    {
        callToActionService.SetCta(Consts.CallToActions.FreePacks, offers.Count(IsFreePack));
        // Zero is written as well, so that an offer's badge goes out once its free pack is used
        // up.
        foreach (var offer in offers)
            callToActionService.SetCta(offer.Item.Id, IsFreePack(offer) ? 1 : 0);

        var reminderTimes = offers
            .Where(IsFreePack)
            .Select(offer =>
                offer.LimitedPurchase is { Remaining: > 0 } stock ? stock.RefreshTime - ReminderLead : null
            );
        // A null time compares as false, so offers without remaining stock or a refresh time drop
        // out, as do reminders already past: a refresh at 18:00 gives 16:00, which no longer
        // counts at 17:00.
        if (reminderTimes.FirstOrDefault(time => time >= Time.UtcNow) is not { } reminder)
            return;

        // This runs on each publication, so the pending reminder is cancelled before its
        // replacement is scheduled.
        notificationsService.CancelNotification(LocalNotificationType.FreePack);
        notificationsService.ScheduleNotification(LocalNotificationType.FreePack, reminder.ToLocalTime()).Forget();
    }

    /// <summary>What a designer sets on the shop.</summary>
    public sealed class Settings
    {
        /// <summary>The sound of a purchase, by the item's audio id.</summary>
        public IdToWwiseEventMapping? OnPurchaseAudioMapping { get; init; }
    }
}
