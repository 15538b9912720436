/*
 * Holds the player's collection data in one observable state, to which loads, server updates and
 * reward claims all go. Its subscribers derive the thumbnails to download, the tutorial parameters
 * and the call-to-action count. A change of score that arrives as an update is also kept as a
 * pending increase until the player has seen it. Initialise subscribes before it starts the first
 * load, and ProcessUpdate compares scores before it publishes.
 */
using System.Globalization;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>Keeps the collection score and its reward track, and remembers which score the player has seen.</summary>
public sealed class CollectionLevelService : RewardingFeatureService, ICollectionLevelService
{
    const string LevelsProcedure = "get_collection_levels";
    const string LevelUpdate = "collection_level";

    /// <summary>
    /// Starts as empty data, so until the first load the score is 0 and there are no levels.
    /// </summary>
    readonly ClaimableState<PlayerCollectionLevelData> playerData = new(new());
    readonly BehaviorSubject<CollectionLevelIncrease> increase = new(default);

    [Inject]
    ILocalGameDataService localData = null!;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    INavigationService navigationService = null!;

    public int CollectionLevelScore => playerData.Value.Score;
    public IObservable<CollectionLevelIncrease> CollectionLevelIncreased => increase;

    /// <summary>
    /// A change in either source asks the question again; the value from OnChanged is only a
    /// trigger and is ignored.
    /// </summary>
    public IObservable<bool> OnUnseenCollectionLevelsUpdated =>
        localData.OnChanged.CombineLatest(
            playerData,
            (_, data) => !localData.HasSeenCollectionLevel(UserId, data.Score, true)
        );

    internal string UserId { get; private set; } = "";

    public IObservable<PlayerCollectionLevelData> GetPlayerCollectionLevel() => playerData;

    public CollectionLevelIncrease GetCollectionLevelsIncrease() => increase.Value;

    /// <summary>
    /// Besides storing the score, this resets the pending increase, so the next one starts from the
    /// score held at that time.
    /// </summary>
    public void SetCollectionLevelsSeen(int score)
    {
        localData.SetCollectionLevelSeen(UserId, score);
        increase.OnNext(default);
    }

    public async Task UpdateCollectionLevel()
    {
        playerData.Publish(await Connection.Call<PlayerCollectionLevelData>(LevelsProcedure));
        // Must follow the publish, because CollectionLevelScore reads the published data. A load
        // therefore counts its score as seen and leaves the pending increase alone.
        localData.SetCollectionLevelSeen(UserId, CollectionLevelScore);
    }

    public async Task ClaimCollectionLevelReward(int levelIndex)
    {
        // A negative or too large index yields null here, so it throws before the timer starts or
        // anything is sent.
        var level =
            playerData.Value.Levels.ElementAtOrDefault(levelIndex)
            ?? throw new ArgumentOutOfRangeException(
                nameof(levelIndex),
                levelIndex,
                "There is no such collection level"
            );
        // The same metric id goes to the redeem timer, to Claim and into the payload that
        // SendClaim builds.
        var metric = new RewardMetric(Guid.NewGuid().ToString(), "collection_rewards");
        metricsService.StartRedeemTimer(metric);

        if (
            !await Claim(
                $"collection level {levelIndex}",
                level.BundleVisual.Items,
                metric,
                SendClaim,
                playerData,
                Mark
            )
        )
            return;

        // Reached only when Claim returned true. The level is identified by its required score,
        // not its index, and the invariant culture keeps that text the same on every device.
        ftueService.ReportCondition(
            Consts.FtuePassConditionTypes.CollectionLevelClaimed,
            "score_required",
            level.ScoreRequired.ToString(CultureInfo.InvariantCulture)
        );

        Task SendClaim(bool notify) =>
            CallAndDispatch(
                "claim_collection_reward",
                new ClaimCollectionLevelRewardPayload(levelIndex, metric.Id, notify)
            );

        // Removes the index before adding it, so marking twice leaves one entry. With [0, 1] and
        // level 1, claimed gives [0, 1] and unclaimed gives [0].
        void Mark(PlayerCollectionLevelData data, bool claimed)
        {
            var others = data.LevelsClaimed.Where(index => index != levelIndex);
            data.LevelsClaimed = claimed ? [.. others, levelIndex] : [.. others];
        }
    }

    public void ShowCollectionLevelIncrease(string? returnUrl, Parameters? returnParams)
    {
        // If the rewards screen is the previous entry, going back avoids stacking a second one,
        // and the return arguments are not used. At index 0 the lookup of -1 gives null, so the
        // screen is pushed.
        var history = navigationService.GetHistory(out var currentIndex);
        if (history.ElementAtOrDefault(currentIndex - 1)?.AbsolutePath == Routes.CollectionRewards)
            navigationService.Back();
        else
            navigationService.PushState(
                Routes.CollectionRewards,
                new()
                {
                    [Consts.NavigationParams.ReturnURL] = returnUrl,
                    [Consts.NavigationParams.ReturnParams] = returnParams,
                }
            );
    }

    /// <summary>
    /// Passes the fetched levels through ProcessUpdate, so a score that changed in the meantime
    /// still becomes a pending increase, which UpdateCollectionLevel would not record.
    /// </summary>
    public override async Task Reread() => ProcessUpdate(LevelUpdate, await Connection.Call(LevelsProcedure));

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType != LevelUpdate)
            return;

        var data = WireJson.Require<PlayerCollectionLevelData>(payload);
        if (data.Score != CollectionLevelScore)
        {
            // Several rises before the player looks add up to one.
            var pending = increase.Value;
            // From score 100, an update to 120 gives (100, 120), and a further one to 150 gives
            // (100, 150). With nothing pending, the start is the score still held.
            increase.OnNext(new(pending.Start < pending.End ? pending.Start : CollectionLevelScore, data.Score));
        }

        // Published last, since the comparison above needs the old score in playerData.
        playerData.Publish(data);
    }

    [Inject]
    void Initialise(IAssetPrioritisationService prioritisation, IBaseAssetLoaderOptions<AssetType> loaderOptions)
    {
        var thumbnails = new DownloadWishes(nameof(CollectionLevelService), prioritisation, loaderOptions).AddTo(
            Disposables
        );
        playerData
            .Subscribe(data => thumbnails.PublishCardsOf(data.Levels.Select(level => level.BundleVisual)))
            .AddTo(Disposables);
        playerData.Subscribe(ReportClaimableLevels).AddTo(Disposables);
        // Subscribed before the load begins, because the load stores the seen score under UserId.
        Connection.UserId.Subscribe(userId => UserId = userId).AddTo(Disposables);
        LoadOnceConnected(UpdateCollectionLevel).Forget();
    }

    void ReportClaimableLevels(PlayerCollectionLevelData data)
    {
        // Sorts the reached levels by whether they are claimed, keeping required scores instead of
        // indices. With levels at 10, 20 and 30, a score of 25 and index 0 claimed, claimed is
        // [10] and claimable is [20]. When no level is reached the index is -1, the range is empty
        // and so are both arrays.
        var reached = Enumerable
            .Range(0, data.LastUnlockedIndex + 1)
            .ToLookup(data.IsClaimed, index => data.Levels[index].ScoreRequired);
        int[] claimable = [.. reached[false]];
        int[] claimed = [.. reached[true]];

        // Separates a missing table, which passes null, from a table with nothing reached, which
        // passes empty arrays.
        var hasTable = data.CollectionLevelData is not null;
        ftueService.SetOrRemoveParameter(
            Consts.FtueStepRequirementTypes.CollectionLevelClaimable,
            hasTable ? claimable : null
        );
        ftueService.SetOrRemoveParameter(
            Consts.FtueStepRequirementTypes.CollectionLevelClaimed,
            hasTable ? claimed : null
        );
        ftueService.SetOrRemoveParameter(
            Consts.FtueStepRequirementTypes.CollectionLevelClaimedOrClaimable,
            hasTable ? claimable.Union(claimed).ToArray() : null
        );
        callToActionService.SetCta(Consts.CallToActions.CollectionLevelRewards, claimable.Length);
    }
}
