using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>A list of tasks with a bar of points milestones, as the screens show it.</summary>
public sealed class ChallengeEvent
{
    int countedPoints;

    public required string Id { get; init; }
    public string? CurrencyId { get; init; }
    public DateTime? ExpireTime { get; init; }
    public ChallengeEventReward[] Rewards { get; private set; } = [];

    /// <summary>With those of the tasks that the player has just claimed.</summary>
    public int Points => countedPoints + Challenges.Sum(task => task.PointsAhead);
    public Challenge[] Challenges { get; init; } = [];
    public string? TabName { get; init; }
    public string? AssetId { get; init; }
    public AssetType AssetType { get; init; }
    public DateTime? NextRefresh { get; init; }

    /// <summary>How many tasks the next refresh brings; 0 or less means none.</summary>
    public int RefreshNumChallenges { get; init; }

    public int MaxChallenges { get; init; }

    /// <summary>The points of the last milestone; without milestones, a target never reached.</summary>
    public int Target => Rewards.Length > 0 ? Rewards.Max(reward => reward.Points) : int.MaxValue;

    /// <summary>Joins the server's state of an event with its definition and the player's tasks.</summary>
    public static ChallengeEvent From(
        UserChallengeEvent state,
        ChallengeEventData? definition,
        IReadOnlyDictionary<string, Challenge> knownChallenges,
        IBundleService bundleService
    )
    {
        Challenge[] challenges =
        [
            .. state.UserChallengeIds.Select(knownChallenges.GetValueOrDefault).OfType<Challenge>(),
        ];
        var freeSlots = state.MaxChallenges - challenges.Count(challenge => !challenge.Claimed);
        var shown = new ChallengeEvent
        {
            Id = state.ChallengeEventId,
            CurrencyId = definition?.CurrencyId,
            ExpireTime = state.ExpireTime,
            countedPoints = state.Points,
            Challenges = challenges,
            TabName = state.TabName,
            AssetId = definition?.MilestonesAssetId,
            AssetType = AssetTypeExtensions.Parse(definition?.MilestonesAssetType),
            NextRefresh = state.RefreshData?.LastRefresh?.AddSeconds(state.RefreshData.CadenceSeconds),
            RefreshNumChallenges = Math.Min(state.RefreshData?.MaxChallengeRefresh ?? 0, freeSlots),
            MaxChallenges = state.MaxChallenges,
        };
        shown.Rewards = [.. (definition?.RewardMilestones ?? []).Zip(state.RewardsClaimed, ToReward)];
        return shown;

        ChallengeEventReward ToReward(ChallengeEventDataMilestone milestone, bool claimed) =>
            new(shown)
            {
                Points = milestone.Amount,
                Claimed = claimed,
                BundleRewardItems = bundleService.GetBundleRewardItems(milestone.BundleId),
            };
    }

    /// <summary>The number on the event's badge: tasks and milestones that wait to be claimed.</summary>
    public int GetCtaAmount() =>
        Rewards.Count(reward => reward.Claimable && !reward.Claimed)
        + Challenges.Count(challenge => challenge.AwaitsClaim);
}

/// <summary>One points milestone of an event.</summary>
public sealed class ChallengeEventReward(ChallengeEvent challengeEvent)
{
    public int Points { get; init; }

    /// <summary>The milestone is reached. This stays true after the claim.</summary>
    public bool Claimable => challengeEvent.Points >= Points;

    public bool Claimed { get; init; }
    public List<BundleRewardItem>? BundleRewardItems { get; init; }
}
