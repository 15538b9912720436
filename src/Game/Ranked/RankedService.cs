/*
 * Holds the ladder's configuration and the player's state in streams from which the badges, the
 * claimed rewards and the tutorial's rank parameter are derived. Initialise wires those
 * subscriptions and then starts the first load. Later values come from UpdateRankedState, which
 * replaces both configuration and state, or from ProcessUpdate and rank change notifications,
 * which replace the state alone. A rank change also stays in pendingChange until
 * CompleteRankChangeNotification has deleted it on the server.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>Keeps the ladder's configuration and the player's state, and follows the server's rank changes.</summary>
public sealed class RankedService : ServerFeatureService, IRankedService
{
    const int RankedNotificationCode = 2;
    const string RankChangedNotificationSubject = "rank_changed";
    const string RankedResetNotificationSubject = "ranked_reset";
    const string RankedRewardsUiCommandSubject = "ranked_reward";

    readonly BehaviorSubject<RankedConfig?> config = new(null);
    readonly BehaviorSubject<RankedState?> state = new(null);
    readonly BehaviorSubject<RankInfo?> rankInfo = new(null);
    readonly BehaviorSubject<NextRankInfo?> nextRankInfo = new(null);
    readonly Subject<RankChangeNotificationContent> rankChanges = new();

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    IGameLocationService locationService = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    IFtueService ftueService = null!;

    (string NotificationId, RankChangeNotificationContent Content)? pendingChange;

    /// <summary>
    /// Gives 0 until a state and a matching rank group have produced a badge.
    /// </summary>
    public int RankLevel => rankInfo.Value?.Rank ?? 0;
    public IObservable<RankInfo?> RankInfo => rankInfo;
    public IObservable<RankedState?> RankedState => state;
    public IObservable<NextRankInfo?> NextRankInfo => nextRankInfo;
    public IObservable<RankedConfig?> RankedConfig => config;
    public IObservable<List<int>> ClaimedMilestoneIndexes =>
        state.Select(current => current?.RewardsClaimed.Keys.ToList() ?? []);
    public RankChangeNotificationContent? RankChange => pendingChange?.Content;
    public IObservable<RankChangeNotificationContent> RankChangeObservable => rankChanges;

    internal RankedState? CurrentState => state.Value;

    /// <summary>
    /// The badge takes its image and name from the last milestone at or below the rank, but keeps
    /// the rank itself: with milestones at 0 and 5, rank 7 shows the group of 5 and the number 7.
    /// Negative ranks count as 0. The result is null without a configuration, or when the first
    /// milestone lies above the rank.
    /// </summary>
    public static RankInfo? GetRankInfo(int rank, RankedConfig? config)
    {
        rank = Math.Max(rank, 0);
        return config?.GetCurrentMilestoneForRank(rank) is { } group
            ? new()
            {
                Rank = rank,
                ImageId = group.IconId,
                NameLocId = group.LocName,
            }
            : null;
    }

    /// <summary>
    /// Uses the next milestone's own rank, so the badge shows the first rank of that group. In the
    /// last group there is no next one, and the result is null.
    /// </summary>
    public static NextRankInfo? GetNextRankInfo(int rank, RankedConfig? config) =>
        config?.GetNextMilestoneForRank(rank) is { } next ? new(GetRankInfo(next.Rank, config)) : null;

    public RankInfo? GetRankInfo(int rank) => GetRankInfo(rank, config.Value);

    public bool HasNewRewards() => RankChange is { } change && ReachesMilestone(change);

    public Task ClaimRewards() => Changes.Make("ranked rewards", () => CallAndDispatch("redeem_ranked_rewards"));

    /// <summary>
    /// A user whom the reply leaves out is treated as rank 0. Cancelling the token ends the wait,
    /// not the request already sent.
    /// </summary>
    public async Task<RankInfo?> GetRankInfoOfUser(string userId, CancellationToken token = default)
    {
        var reply = await Connection
            .Call<GetRankOfUsersResponse>("get_rank_of_users", new GetRankOfUsersRequest([userId]))
            .WaitAsync(token);
        return GetRankInfo(reply.UserRanks.GetValueOrDefault(userId));
    }

    /// <summary>
    /// Switches to the main thread before it touches the streams, whose subscribers run inside
    /// OnNext. If the procedure does not exist, both streams are set to null; other failures leave
    /// this method before either stream changes.
    /// </summary>
    public async Task UpdateRankedState()
    {
        await MainThread.Switch();
        ServerResponse? envelope = null;
        try
        {
            envelope = WireJson.Read<ServerResponse>(await Connection.Call("get_ranked_config_and_state"));
        }
        catch (RpcNotFound e)
        {
            // A server without a ladder: the screens show no ranked data.
            GameLogger.Exception(e);
        }

        var ladder = envelope?.AdditionalData?.ToObject<GetRankedConfigAndStateResponse>();
        // The configuration goes out before the state, so whoever reacts to the new state already
        // finds the configuration that belongs to it.
        config.OnNext(ladder?.Config);
        state.OnNext(ladder?.State);
        Responses.ProcessServerResponse(envelope);
    }

    /// <summary>
    /// Returns at once when nothing is pending. If the deletion fails with an exception, the change
    /// stays pending and can be completed later.
    /// </summary>
    public async Task CompleteRankChangeNotification()
    {
        if (pendingChange is not { NotificationId: var id })
            return;

        // Left pending, it would be announced again after the next match.
        await Changes.UntilAnswered(async () =>
            await Connection.Client.DeleteNotificationsAsync(await Connection.GetConnectedSession(), [id])
        );

        // A newer change may have arrived meanwhile, and that one has not been shown.
        if (pendingChange?.NotificationId == id)
            pendingChange = null;
    }

    public override Task Reread() => UpdateRankedState();

    /// <summary>
    /// The pushed state replaces the whole held state. The configuration stays, and the badges are
    /// worked out again from the two.
    /// </summary>
    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType == "ranked_state")
            state.OnNext(WireJson.Read<RankedState>(payload));
    }

    /// <summary>
    /// The subscriptions come before the load, so its results reach them. Both streams replay their
    /// current null on subscribing, which is why PublishBadges and ReportRank must accept a missing
    /// state.
    /// </summary>
    [Inject]
    void Initialise(IAssetPrioritisationService prioritisation, IBaseAssetLoaderOptions<AssetType> loaderOptions)
    {
        var thumbnails = new DownloadWishes(nameof(RankedService), prioritisation, loaderOptions).AddTo(Disposables);
        config
            .WhereNotNull()
            .Subscribe(ladder =>
                thumbnails.PublishCardsOf(
                    ladder.Milestones.Select(milestone => milestone.GetBundleVisual(bundleService))
                )
            )
            .AddTo(Disposables);

        // The code selects the ranked notifications, and OnNotification then tells them apart by
        // subject. The move to the main thread comes before the handler because it publishes to
        // the streams.
        Connection
            .Notification.Where(notification => notification.Code == RankedNotificationCode)
            .ObserveOnMainThread()
            .Subscribe(OnNotification)
            .AddTo(Disposables);
        state.CombineLatest(config).Subscribe(latest => PublishBadges(latest.First, latest.Second)).AddTo(Disposables);
        state.Subscribe(ReportRank).AddTo(Disposables);
        uiCommandService.OnQueueUpdated.Subscribe(_ => DismissRewardCommands()).AddTo(Disposables);
        LoadOnceConnected(UpdateRankedState).Forget();
    }

    /// <summary>
    /// Looks for the first milestone above the starting rank and asks whether the new rank has got
    /// that far. With milestones at 5 and 10, 4 to 5 is true and 5 to 7 is false. With no
    /// configuration or no higher milestone, the comparison with null gives false.
    /// </summary>
    bool ReachesMilestone(RankChangeNotificationContent change) =>
        config.Value?.GetNextMilestoneForRank(change.StartingRank.Rank)?.Rank <= change.NewRank.Rank;

    void PublishBadges(RankedState? current, RankedConfig? ladder)
    {
        // Without a state there is no rank to show, so the badge streams keep their last values.
        if (current is null)
            return;

        rankInfo.OnNext(GetRankInfo(current.Rank, ladder));
        nextRankInfo.OnNext(GetNextRankInfo(current.Rank, ladder));
    }

    void ReportRank(RankedState? current)
    {
        // The parameter is removed rather than set to 0, so an unknown rank is not taken for a
        // real one.
        if (current is null)
            ftueService.RemoveParameter(Consts.FtueStepRequirementTypes.CurrentRank);
        else
            ftueService.SetParameter(Consts.FtueStepRequirementTypes.CurrentRank, current.Rank);
    }

    void OnNotification(IApiNotification notification)
    {
        // Content that cannot be read is logged here, so the exception does not escape into the
        // notification subscription.
        try
        {
            if (notification.Subject == RankChangedNotificationSubject)
                OnRankChanged(notification.Id, WireJson.Require<RankChangeNotificationContent>(notification.Content));
            else if (notification.Subject == RankedResetNotificationSubject)
                UpdateRankedState().Forget();
        }
        catch (JsonException e)
        {
            GameLogger.Exception(e);
        }
    }

    void OnRankChanged(string notificationId, RankChangeNotificationContent change)
    {
        // Set before the change is announced, so a listener that reads RankChange or calls
        // HasNewRewards gets this change. The state follows the announcement, so during it
        // CurrentState still holds the earlier place.
        pendingChange = (notificationId, change);
        rankChanges.OnNext(change);
        state.OnNext(change.NewRank);
        locationService.RefreshLocations().Forget();

        if (ReachesMilestone(change))
            rateGameService.RegisterRateGameTriggers([new NewRankData(change.NewRank.Rank)]);
    }

    // The ranked rewards screen shows these rewards itself, so their commands would only block the queue.
    void DismissRewardCommands()
    {
        // Completes at most one matching command for each queue update.
        if (
            uiCommandService.UICommandQueue.FirstOrDefault(command =>
                command.Subject == RankedRewardsUiCommandSubject
            ) is
            { } reward
        )
            uiCommandService.CompleteUICommand(reward.Id, RankedRewardsUiCommandSubject).Forget();
    }
}
