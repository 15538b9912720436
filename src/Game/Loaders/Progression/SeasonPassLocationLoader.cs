/*
 * Builds the season pass screen from three streams, the active season, the shop's items and the
 * wallet, with a new model whenever one of them changes. CreateScreenModel picks the paid and the
 * free track and makes one row per level, and CreateReward gives each side of a row a press that
 * either claims the reward or shows it fullscreen. A purchase goes from the buy button through Buy
 * and Purchase, which then asks for the season again.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the season's track: a free reward and one of the pass at every level.</summary>
public sealed class SeasonPassLocationLoader()
    : RewardTrackLocationLoader<SeasonPassScreenViewModel, SeasonPassScreenModel>(
        UiCommandProcessReason.SeasonPassScreen,
        RewardScreenLocation.Season
    )
{
    /// <summary>
    /// Names this screen both in the shop purchase and in every analytics event sent from here.
    /// </summary>
    const string PurchaseScreen = "season_pass";
    /// <summary>
    /// The request key that Buy spends under and that CreateBuyButtonModel watches. If the two
    /// differed, the button would not show its own purchase as awaited.
    /// </summary>
    const string BuyButton = "pass";

    [Inject]
    ISeasonService seasonService = null!;

    [Inject]
    IShopService shopService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    bool scrollToReward = true;

    public override void OnFocusGained()
    {
        base.OnFocusGained();
        SendSeasonPassAnalytics("enter_season_pass");
    }

    public override void OnFocusLost()
    {
        base.OnFocusLost();
        SendSeasonPassAnalytics("exit_season_pass");
    }

    /// <summary>
    /// The value of the shop's items is ignored, but the stream is needed: CreateBuyButtonModel
    /// looks the pass up in the shop, so a change there has to rebuild the model. No model comes
    /// until the season, the items and the wallet have each given a value.
    /// </summary>
    protected override Task<IObservable<SeasonPassScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<SeasonPassScreenModel>?>(
            seasonService
                .ActiveSeason.WhereNotNull()
                .CombineLatest(
                    shopService.ShopItems,
                    walletService.Wallet,
                    (season, _, wallet) => CreateScreenModel(season, season.GetOwnedPassIds(wallet))
                )
        );

    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopLoadingTimer("season");
        return Task.CompletedTask;
    }

    SeasonPassScreenModel CreateScreenModel(CurrentSeason current, string[] ownedPassIds)
    {
        var season = current.Season;
        // A track with a PassId is the paid one, and a track without is free. First throws if
        // there is no match, so a season needs at least one of each kind.
        var (passTrackId, passTrack) = season.Tracks.First(track => !string.IsNullOrEmpty(track.Value.PassId));
        var freeTrackId = season.Tracks.First(track => string.IsNullOrEmpty(track.Value.PassId)).Key;
        var ownsPass = ownedPassIds.Contains(passTrack.PassId);
        var rows = season.Levels.Select(
            (_, index) => CreateRewardTrackItemModel(current, index, passTrackId, freeTrackId, ownsPass)
        );

        // Only the first model scrolls the list; later ones leave it where the player put it.
        int? startingIndex = scrollToReward ? current.GetScrollLevel(ownedPassIds) : null;
        // Building a model has this side effect, so an extra call to CreateScreenModel would use
        // up the scroll before the screen received it.
        scrollToReward = false;
        return new()
        {
            SeasonPassRewardTrackContainerModel = new([.. rows], startingIndex),
            SeasonName = season.Name,
            SeasonPassEndTime = season.EndTime,
            SeasonPassLevel = current.GetLevel(),
            SeasonPassLevelXp = current.GetNextLevelCurrentXp(),
            SeasonPassLevelXpRequired = current.GetNextLevelRequiredXp(),
            Purchased = ownsPass,
            PassId = passTrack.PassId,
            BuyButtonModel = CreateBuyButtonModel(passTrack.PassId),
        };
    }

    SeasonPassRewardTrackItemModel CreateRewardTrackItemModel(
        CurrentSeason current,
        int index,
        string passTrackId,
        string freeTrackId,
        bool ownsPass
    )
    {
        var (levels, xp) = (current.Season.Levels, current.SeasonProgress.Xp);
        // A row spans the XP from the previous level's requirement to its own, and the first row
        // starts at 0. With requirements of 100 and 250, the row at index 1 runs from 100 to 250,
        // and 175 XP gives Progress.Of(75, 150).
        var (from, to) = (index == 0 ? 0 : levels[index - 1].XpRequired, levels[index].XpRequired);
        var left = CreateReward(current, index, passTrackId, claimable: xp >= to && ownsPass);
        var right = CreateReward(current, index, freeTrackId, claimable: xp >= to);
        // XP below both ends of the span counts as 0, so a row that is not yet reached passes no
        // negative amount on: for a span of 100 to 250, 60 XP gives 0 and not Progress.Of(-40,
        // 150).
        return new()
        {
            Level = index + 1,
            Progress = xp < Math.Min(from, to) ? 0 : Progress.Of(xp - from, to - from),
            RewardVisualModelLeft = left.Tile,
            LeftClaimable = left.Claimable,
            LeftClaimed = left.Claimed,
            OnLeftRewardPressed = left.Press,
            RewardVisualModelRight = right.Tile,
            RightClaimable = right.Claimable,
            RightClaimed = right.Claimed,
            OnRightRewardPressed = right.Press,
        };
    }

    /// <summary>
    /// Only the first of the grouped visuals becomes the tile, and First throws if the bundle
    /// yields none. The press keeps the claim state of the model it was built for, so it changes
    /// only when a newer model replaces it.
    /// </summary>
    TrackReward CreateReward(CurrentSeason current, int index, string trackId, bool claimable)
    {
        var level = current.Season.Levels[index];
        var items = level.Rewards[trackId].GetBundleVisual(bundleService).ToBundleRewardItems();
        var claimed = current.SeasonProgress.RewardClaimed(level.Id, trackId);
        var tile = BundleUtils.ConvertToGroupedRewardVisuals(items).First();
        // One owned item anywhere in the bundle is enough to mark the tile, even if another item
        // is the one shown. A claimed reward is not marked as owned.
        tile.IsOwned = !claimed && items?.Exists(OwnedRewards.Contains) == true;
        return new(tile, claimable, claimed, Press);

        void Press()
        {
            // The key joins level and track, so the two rewards of one row are claimed under
            // different keys. Claiming passes the index from zero, the fullscreen view the level
            // from one: index 4 is shown as level 5.
            if (claimable && !claimed)
                Claim(
                    $"{level.Id} {trackId}",
                    () => seasonService.ClaimReward(current.Season.Id, level.Id, trackId, index)
                );
            else
                ShowFullscreenItem(items?.FirstOrDefault(), index + 1, claimable, claimed);
        }
    }

    /// <summary>
    /// Null when the shop does not offer the pass, which leaves the screen model without a buy
    /// button.
    /// </summary>
    ShopBuyButtonModel? CreateBuyButtonModel(string? passId)
    {
        if (shopService.GetShopItem(passId) is not { } offer)
            return null;

        var button = new ShopBuyButtonModel(offer.Item, offer.LimitedPurchase);
        button.UseHoldTap = button.ReachesThreshold(shopService.SpendThresholds);
        button.OnBuyPressed = _ => Buy(offer.Item, button);
        button.IsAwaited = Requests.IsAwaited(BuyButton);
        return button;
    }

    /// <summary>
    /// An unaffordable price ends the press here, before any request is started under the buy key.
    /// </summary>
    void Buy(ShopItemData item, ShopBuyButtonModel price)
    {
        if (notEnoughCurrencyService.CanAffordPurchase(price.CurrencyId ?? "", price.Cost, item, sequenceId: null))
            Requests.Spend(BuyButton, () => Purchase(item));
    }

    async Task Purchase(ShopItemData item)
    {
        // The same id goes to the analytics event and to the purchase, so that the two can be
        // matched.
        var transactionId = Guid.NewGuid().ToString();
        SendSeasonPassAnalytics("initiate_purchase", item.Id, purchaseType: "season_pass", transactionId);
        await shopService.PurchaseShopItem(item, transactionId, PurchaseScreen, sequenceId: null);
        // Comes after the purchase so that the season is fetched with the pass already bought. If
        // the purchase throws, this step is skipped.
        await seasonService.GetCurrentSeason().WarnOnFailure();
    }

    /// <summary>
    /// Nobody awaits the event, so focus changes and purchases are not held up by it.
    /// </summary>
    void SendSeasonPassAnalytics(
        string action,
        string? itemId = null,
        string? purchaseType = null,
        string? transactionId = null
    ) => analyticService.SendShopFunnelAnalytic(action, itemId, purchaseType, transactionId, PurchaseScreen).Forget();

    /// <summary>
    /// One side of a row. Claimable says that the XP suffices and, on the left, that the pass is
    /// owned. It stays true after claiming, so it must be read together with Claimed.
    /// </summary>
    readonly record struct TrackReward(RewardVisualModel Tile, bool Claimable, bool Claimed, Action Press);
}
