/*
 * Builds the ranked ladder from six live sources: state, configuration, claimed milestones, scroll
 * flag, leaderboard visibility and rankings. BeforeLoad refreshes the state and resets scrolling,
 * CreateModel notes whether the player has just risen, and AfterLoad closes the rank change and
 * refreshes the leaderboard. CreateScreenModel runs on each change and makes a milestone model for
 * every entry of the configuration. Claims and detail cards go through the base class.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the ranked ladder: its milestones, their rewards, and the ranks between them.</summary>
public sealed class RankedRewardsScreenLocationLoader()
    : RewardTrackLocationLoader<RankedScreenViewModel, RankedScreenModel>(
        UiCommandProcessReason.RankedRewardsScreen,
        RewardScreenLocation.Ranked
    )
{
    /// <summary>
    /// Equals what FindLastIndex returns when nothing matches, so ScrollTarget can pass on a failed
    /// search unchanged. It also stands in for index 0, where a waiting first reward needs no
    /// scrolling.
    /// </summary>
    const int NoScroll = -1;

    /// <summary>
    /// True from the load until the view reports its scroll. After that, models rebuilt by a claim
    /// or a new ranking carry NoScroll and leave the player's position alone.
    /// </summary>
    readonly ReactiveProperty<bool> shouldScrollToRank = new(true);

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    ILeaderboardService leaderboardService = null!;

    string? returnUrl;
    bool justReachedRank;

    protected override async Task BeforeLoad(Parameters? parameters)
    {
        await rankedService.UpdateRankedState().WarnOnFailure();
        shouldScrollToRank.Value = true;
        viewModel
            ?.RankedTrackMilestoneContainerViewModel?.HasScrolledToIndex.Subscribe(_ =>
                shouldScrollToRank.Value = false
            )
            .AddTo(Disposables);
    }

    protected override async Task<IObservable<RankedScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        returnUrl = parameters?.GetParam<string>(Consts.NavigationParams.ReturnURL) ?? returnUrl;
        // The id is removed once the command is completed, so that reading the same parameters
        // again does not complete it twice.
        if (parameters?.GetParam<string>(Consts.NavigationParams.UICommandId) is { } commandId)
        {
            await UiCommandService.CompleteUICommand(commandId, null);
            parameters.Remove(Consts.NavigationParams.UICommandId);
        }

        // Kept in a field because AfterLoad completes the rank change while models are still being
        // built. Going from 12 to 13 counts as reached; going from 12 to 11, or having no change,
        // does not.
        justReachedRank = rankedService.RankChange is { } change && change.NewRank.Rank > change.StartingRank.Rank;
        // CombineLatest gives its first model only when all six sources have a value.
        return Observable.CombineLatest(
            rankedService.RankedState,
            rankedService.RankedConfig,
            rankedService.ClaimedMilestoneIndexes,
            shouldScrollToRank,
            leaderboardService.IsVisible,
            leaderboardService.LeaderboardRankings,
            CreateScreenModel
        );
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        rankedService.CompleteRankChangeNotification().Forget();
        return RefreshLeaderboardRanking().WarnOnFailure();
    }

    /// <summary>The last reward that waits; failing that, the last milestone reached short of the top.</summary>
    static int ScrollTarget(List<RankedTrackMilestoneModel> milestones) =>
        milestones.FindLastIndex(milestone => milestone.RankedMilestoneRewardModel is { Claimable: true }) switch
        {
            < 0 => milestones.FindLastIndex(milestone => milestone is { Reached: true, IsLast: false }),
            0 => NoScroll,
            var waiting => waiting,
        };

    static RankedMilestoneProgressChunkContainerModel? MakeRankedMilestoneProgressChunkContainerModel(
        RankedConfig config,
        int index,
        int playerRank
    )
    {
        // The top milestone has no next one to lead to, so it gets no chunks.
        if (index == config.Milestones.Length - 1)
            return null;

        // The chunks run from the rank after this milestone up to and including the next. Between
        // 5 and 8 they stand for 6, 7 and 8, and a player at 7 fills the first two. Rank 8 is not
        // marked as a checkpoint even if it is a floor, since it has a milestone of its own.
        var (from, to) = (config.Milestones[index].Rank, config.Milestones[index + 1].Rank);
        return new([
            .. Enumerable
                .Range(from + 1, Math.Max(to - from, 0))
                .Select(rank => new RankedMilestoneProgressChunkModel(playerRank >= rank)
                {
                    IsCheckpoint = rank != to && config.IsRankFloor(rank),
                }),
        ]);
    }

    async Task RefreshLeaderboardRanking()
    {
        // Waits for the configuration's first value; without a displayed leaderboard the id passed
        // on is null.
        var config = await rankedService.RankedConfig.FirstValue();
        await leaderboardService.RefreshLeaderboardRanking(config?.DisplayLeaderboard?.Id);
    }

    RankedScreenModel CreateScreenModel(
        RankedState? state,
        RankedConfig? config,
        List<int> claimed,
        bool scroll,
        bool showLeaderboard,
        CachedLeaderboardRankings rankings
    )
    {
        // Null values do get through CombineLatest, and no ladder can be built from them.
        if (state is null || config is null)
            throw new InvalidOperationException("The ranked season is not known.");

        // Claimed milestones are matched by their index in the configuration, not by rank, so the
        // order of Milestones matters here.
        var milestones = config
            .Milestones.Select((_, index) => MakeMilestone(config, index, state, claimed.Contains(index)))
            .ToList();
        var leaderboardId = config.DisplayLeaderboard?.Id;
        // While a rank change is pending, the header takes its new rank, whereas the milestones
        // follow the ranked state.
        return new()
        {
            SeasonNameId = config.LocName,
            RankAndFavourModel = new(rankedService.RankChange?.NewRank ?? state, config)
            {
                RankedIconModel = { JustReachedRank = justReachedRank },
            },
            RankedTrackMilestoneContainerModel = new(milestones)
            {
                ScrollToIndex = scroll ? ScrollTarget(milestones) : NoScroll,
            },
            OnBackPressed = Close,
            ShowLeaderboard = showLeaderboard,
            LeaderboardButtonModel = new()
            {
                LeaderboardPosition = rankings.GetRanking(leaderboardId),
                OnPressed = () =>
                    NavigationService.Open(
                        Routes.Leaderboard,
                        new() { [Consts.NavigationParams.LeaderboardId] = leaderboardId }
                    ),
            },
        };
    }

    RankedTrackMilestoneModel MakeMilestone(RankedConfig config, int index, RankedState state, bool claimed)
    {
        var milestone = config.Milestones[index];
        // A milestone without a bundle has no item, so it shows no reward and cannot be claimed.
        var item = milestone.HasBundle() ? milestone.GetBundleVisual(bundleService).ToBundleRewardItem() : null;
        // The track follows the current rank, the reward the earned rank, and the two can differ.
        // With a rank of 8 and an earned rank of 10, the milestone at 10 is not reached, yet its
        // reward is unlocked.
        var reached = state.Rank >= milestone.Rank;
        var earned = state.EarnedRank >= milestone.Rank;
        var available = earned && !claimed && item is not null;
        // Pressing an available reward claims at once; any other press opens the card, which is
        // therefore never claimable from here.
        return new()
        {
            RankedIconModel = new(rankedService.GetRankInfo(milestone.Rank)),
            RankedMilestoneProgressChunkContainerModel = MakeRankedMilestoneProgressChunkContainerModel(
                config,
                index,
                state.Rank
            ),
            Reached = reached,
            IsLast = index == config.Milestones.Length - 1,
            HasReward = item is not null,
            RankedMilestoneRewardModel = new()
            {
                RewardVisualModel = item is null ? null : new(item),
                Locked = !earned,
                Claimable = available,
                Claimed = claimed,
                OnClaimPressed = available
                    ? ClaimRewards
                    : () => ShowFullscreenItem(item, milestone.Rank, claimable: false, claimed),
            },
        };
    }

    /// <summary>
    /// One request covers all waiting rewards, whichever milestone was pressed.
    /// </summary>
    void ClaimRewards() => Claim("all", rankedService.ClaimRewards);

    void Close()
    {
        if (string.IsNullOrEmpty(returnUrl))
            NavigationService.Back();
        else
            NavigationService.PushState(returnUrl);
    }
}
