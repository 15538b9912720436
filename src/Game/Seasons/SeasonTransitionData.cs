using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>What the end of a season did to the player's rank, and the rewards they left unclaimed.</summary>
public sealed class SeasonTransitionData
{
    [JsonProperty("old_rank")]
    public RankInfo? OldRank { get; set; }

    [JsonProperty("new_rank")]
    public RankInfo? NewRank { get; set; }

    [JsonProperty("rewards")]
    public BundleRewards? Rewards { get; set; }

    /// <summary>The same rewards in one list, in which a pack stands for what it held.</summary>
    [JsonProperty("unclaimed")]
    public BundleVisualItem[] Unclaimed { get; set; } = [];

    [JsonProperty("has_unclaimed_rewards")]
    public bool HasUnclaimedRewards { get; set; }

    /// <summary>The new season is the player's first.</summary>
    [JsonProperty("starter_season")]
    public bool StarterSeason { get; set; }
}
