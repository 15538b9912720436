/*
 * Publishes the running season and reacts to what it publishes: card thumbnails are requested, the
 * season's end is timed and claimable rewards are reported. Initialise sets up these reactions and
 * then starts FollowSeasons, which loads the season once connected, makes the timer due at once
 * and then watches for a moment to lead the player to the hub. A single claim goes through the
 * base class's Claim, which either shows the reward ahead of the answer or leaves it to the
 * server. The field nextEnd ties the timer to the published seasons.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>Keeps the running season, claims its rewards, and brings the player to the hub when it ends.</summary>
public sealed class SeasonService : RewardingFeatureService, ISeasonService
{
    readonly ClaimableState<CurrentSeason?> activeSeason = new(null);
    /// <summary>
    /// Keeps its last value, so a screen that subscribes late still learns of an end not yet shown.
    /// </summary>
    readonly BehaviorSubject<SeasonTransitionData?> transition = new(null);

    readonly DeadlineTimer seasonEnd;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    INavigationBarService navigationBarService = null!;

    [Inject]
    IAwardedBundleService rewardSequences = null!;

    [Inject]
    ILocalGameDataService localData = null!;

    /// <summary>The first end of a season of which the player has yet to hear.</summary>
    DateTime? nextEnd;

    public SeasonService() => seasonEnd = new DeadlineTimer(RunTransition).AddTo(Disposables);

    public IObservable<CurrentSeason?> ActiveSeason => activeSeason;
    public IObservable<SeasonTransitionData?> SeasonTransitionData => transition;

    internal Season? Season => activeSeason.Value?.Season;

    public async Task GetCurrentSeason()
    {
        // A reply that reads as null leaves the last season in place, whereas a pushed update
        // publishes whatever it reads, null included.
        if (WireJson.Read<CurrentSeason>(await Connection.Call("get_current_season")) is { } current)
            activeSeason.Publish(current);
    }

    public async Task ClaimAllRewards(string seasonId)
    {
        // Nothing is marked as claimed locally here, so the season is read again after the server
        // has answered.
        await Changes.Make(
            $"season {seasonId}",
            () => Connection.Call("claim_all_season_rewards", new ClaimSeasonRewardRequest { SeasonId = seasonId })
        );
        await GetCurrentSeason();
    }

    /// <summary>
    /// The index finds the reward's contents locally while the id names the level to the server, so
    /// both must mean the same level.
    /// </summary>
    public async Task ClaimReward(string seasonId, string levelId, string trackId, int levelIndex)
    {
        var metric = new RewardMetric(Guid.NewGuid().ToString(), "season");
        metricsService.StartRedeemTimer(metric);

        // Null if the season, level, track or bundle is not known; Claim then waits for the server
        // to announce the reward.
        var reward = Season
            ?.Levels.ElementAtOrDefault(levelIndex)
            ?.Rewards.GetValueOrDefault(trackId)
            ?.GetBundleVisual(bundleService);
        await Claim($"season level {levelId} {trackId}", reward?.Items, metric, SendClaim, activeSeason, Mark);

        // Claim passes false for notify when the reward shows already, and true when the server is
        // to announce it.
        async Task SendClaim(bool notify)
        {
            var reply = await Connection.Call(
                "claim_season_reward",
                new ClaimSeasonRewardRequest
                {
                    SeasonId = seasonId,
                    LevelId = levelId,
                    TrackId = trackId,
                    MetricId = metric.Id,
                    Notify = notify,
                }
            );
            // Reached only if the call did not throw, so a refused claim does not meet the
            // condition. The id joins season, track and level: "s1", "free" and "l3" give
            // "s1_free_l3".
            ftueService.ReportCondition(
                Consts.FtuePassConditionTypes.SeasonRewardClaimed,
                "season_reward_id",
                Season.GetRewardId(seasonId, trackId, levelId)
            );
            Responses.ProcessServerResponse(reply);
        }

        // Runs again with false to take a claim back. By then another season may have been
        // published, whose progress must not be changed.
        void Mark(CurrentSeason? current, bool claimed)
        {
            if (current?.Season.Id == seasonId)
                current.SeasonProgress.SetRewardClaimed(levelId, trackId, claimed);
        }
    }

    public void CompleteSeasonTransition()
    {
        // Cleared before the server is told, so the player is not led to the hub again while the
        // answer is pending.
        transition.OnNext(null);
        Changes.UntilAnswered(() => CallAndDispatch("complete_season_transition")).Forget();
    }

    public override Task Reread() => GetCurrentSeason();

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType == "season")
            activeSeason.Publish(WireJson.Read<CurrentSeason>(payload));
        else if (eventType == "season_ranked_transition")
            transition.OnNext(WireJson.Read<SeasonTransitionData>(payload));
    }

    [Inject]
    void Initialise(IAssetPrioritisationService prioritisation, IBaseAssetLoaderOptions<AssetType> loaderOptions)
    {
        var thumbnails = new DownloadWishes(nameof(SeasonService), prioritisation, loaderOptions).AddTo(Disposables);
        activeSeason
            .WhereNotNull()
            .Subscribe(current => thumbnails.PublishCardsOf(RewardsOf(current.Season)))
            .AddTo(Disposables);
        activeSeason.Select(current => current?.Season.EndTime).Subscribe(AwaitEnd).AddTo(Disposables);
        // Runs on a change of either, because the wallet decides which passes are owned and so
        // which tracks can be claimed.
        activeSeason
            .CombineLatest(walletService.Wallet)
            .Subscribe(latest => ReportClaimableRewards(latest.First, latest.Second))
            .AddTo(Disposables);
        FollowSeasons().Forget();
    }

    async Task FollowSeasons()
    {
        await LoadOnceConnected(GetCurrentSeason);

        // One may have ended while the player was away.
        seasonEnd.Set(nextEnd = DateTime.MinValue);

        var isFree = Connection
            .UserMatchState.CombineLatest(
                rewardSequences.CurrentlyPlayingRewardsSequence,
                navigationBarService.CurrentUrl,
                // Before the first screen, the game is still loading, and a match that is over has a result to read.
                (matchState, showingRewards, url) =>
                    matchState == UserMatchStates.NotInMatch
                    && !showingRewards
                    && url?.AbsolutePath is not (null or Routes.Init or Routes.Match or Routes.PostMatch)
            )
            .DistinctUntilChanged();

        // The setting is checked at each change of any source, so switching it on while an end is
        // waiting leads to the hub at once if the player is free.
        transition
            .CombineLatest(isFree, localData.OnChanged, (ended, free, _) => ended is not null && free)
            .Where(due => due && localData.SeasonTransitionEnabled)
            .Subscribe(_ => MainThread.Run(() => navigationService.PushState(Routes.Frontend, [])))
            .AddTo(Disposables);
    }

    async Task RunTransition()
    {
        // For a player in the middle of a match, the season goes on.
        await Connection.UserMatchState.Where(state => state != UserMatchStates.InMatch).FirstValue();
        await Changes.UntilAnswered(() => CallAndDispatch("process_season_transition"));
        // Cleared before the season is read again: FollowSeasons sets it to the earliest possible
        // time, and since no end is earlier than that, AwaitEnd would ignore the end of the season
        // now published.
        nextEnd = null;
        await GetCurrentSeason();
    }

    // The next season can begin here before the player has heard of the last one's end.
    void AwaitEnd(DateTime? end)
    {
        // Only an earlier end moves the timer: with day 30 awaited, a season ending on day 60 is
        // ignored until RunTransition has cleared nextEnd, but one ending on day 20 is taken. A
        // null end fails the first comparison and leaves the timer alone.
        if (end > DateTime.MinValue && (nextEnd is null || end < nextEnd))
            seasonEnd.Set(nextEnd = end);
    }

    IEnumerable<BundleVisual?> RewardsOf(Season season) =>
        season.Levels.SelectMany(level => level.Rewards.Values).Select(reward => reward.GetBundleVisual(bundleService));

    void ReportClaimableRewards(CurrentSeason? current, IReadOnlyDictionary<string, int> wallet)
    {
        // Without a season both stay null, which is passed on as it is, and the count becomes 0.
        // With one, both are arrays, possibly empty.
        string[]? claimable = null,
            claimed = null;
        current?.ConvertSeasonToClaimedRewardIds(current.GetOwnedPassIds(wallet), out claimable, out claimed);

        ftueService.SetOrRemoveParameter(Consts.FtueStepRequirementTypes.SeasonRewardIsClaimable, claimable);
        ftueService.SetOrRemoveParameter(Consts.FtueStepRequirementTypes.SeasonRewardIsClaimed, claimed);
        ftueService.SetOrRemoveParameter(
            Consts.FtueStepRequirementTypes.SeasonRewardIsClaimedOrClaimable,
            claimable?.Union(claimed ?? []).ToArray()
        );
        callToActionService.SetCta(Consts.CallToActions.SeasonRewards, claimable?.Length ?? 0);
    }
}
