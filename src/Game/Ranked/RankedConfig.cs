using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>The definition of the ranked ladder.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class RankedConfig
{
    /// <summary>A five-field cron expression.</summary>
    [JsonProperty("reset_schedule")]
    public string? ResetSchedule { get; set; }

    [JsonProperty("season_loc_name")]
    public string? LocName { get; set; }

    /// <summary>The rank groups, in ascending order of rank.</summary>
    [JsonProperty("milestones")]
    public RankedConfigMilestone[] Milestones { get; set; } = [];

    /// <summary>The first rank from which floors apply.</summary>
    [JsonProperty("protected_rank_end")]
    public int ProtectedRankEnd { get; set; }

    [JsonProperty("rank_floor_interval")]
    public int RankFloorInterval { get; set; }

    [JsonProperty("display_leaderboard")]
    public DisplayLeaderboardConfig? DisplayLeaderboard { get; set; }

    [JsonIgnore]
    public int MaxRankFromMilestones => Milestones.LastOrDefault()?.Rank ?? 0;

    /// <summary>Whether the player cannot fall below this rank once they have reached it.</summary>
    public bool IsRankFloor(int rank) =>
        RankFloorInterval >= 1 && rank >= ProtectedRankEnd && rank % RankFloorInterval == 0;

    /// <summary>The most favour that a defeat can take: a beginner keeps their rank, and nobody falls through a floor.</summary>
    public int FavourAtRisk(RankedState place)
    {
        var favour = place.FavourInRank;
        for (var rank = place.Rank; rank > ProtectedRankEnd && !IsRankFloor(rank); rank--)
            favour += GetFavourForRank(rank - 1);
        return favour;
    }

    /// <summary>How many rewards that the player has earned wait to be claimed.</summary>
    public int CountUnclaimedRewards(RankedState place) =>
        Milestones
            .Index()
            .Count(milestone =>
                milestone.Item.HasBundle()
                && milestone.Item.Rank <= place.EarnedRank
                && !place.RewardsClaimed.ContainsKey(milestone.Index)
            );

    public RankedConfigMilestone? GetNextMilestoneForRank(int rank) => GetNextMilestoneForRank(rank, out _);

    public RankedConfigMilestone? GetNextMilestoneForRank(int rank, out int index)
    {
        index = Array.FindIndex(Milestones, milestone => milestone.Rank > rank);
        return Milestones.ElementAtOrDefault(index);
    }

    public RankedConfigMilestone? GetCurrentMilestoneForRank(int rank) => GetCurrentMilestoneForRank(rank, out _);

    public RankedConfigMilestone? GetCurrentMilestoneForRank(int rank, out int index)
    {
        index = Array.FindLastIndex(Milestones, milestone => milestone.Rank <= rank);
        return Milestones.ElementAtOrDefault(index);
    }

    public int GetFavourForRank(int rank) => GetCurrentMilestoneForRank(rank)?.FavourPerRank ?? 0;
}

/// <summary>The start of a rank group, and the reward for reaching it.</summary>
public sealed class RankedConfigMilestone : BundleOrBundleId
{
    [JsonProperty("rank")]
    public int Rank { get; set; }

    [JsonProperty("icon_id")]
    public string? IconId { get; set; }

    [JsonProperty("loc_name")]
    public string? LocName { get; set; }

    /// <summary>The favour that completes one rank of the group.</summary>
    [JsonProperty("favour_per_rank")]
    public int FavourPerRank { get; set; }
}

/// <summary>The leaderboard that the ranked screens show.</summary>
public sealed class DisplayLeaderboardConfig
{
    [JsonProperty("id")]
    public string? Id { get; set; }
}
