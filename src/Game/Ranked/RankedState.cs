using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>The player's place on the ladder.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class RankedState
{
    [JsonProperty("rank")]
    public int Rank { get; set; }

    [JsonProperty("favour_in_rank")]
    public int FavourInRank { get; set; }

    [JsonProperty("highest_rank_achieved")]
    public int HighestRankAchieved { get; set; }

    /// <summary>The rewards up to this rank are earned, and a defeat takes none of them back.</summary>
    [JsonIgnore]
    public int EarnedRank => Math.Max(Rank, HighestRankAchieved);

    /// <summary>Its keys are the indexes of the milestones whose reward was claimed.</summary>
    [JsonProperty("rewards_claimed")]
    public Dictionary<int, object?> RewardsClaimed { get; set; } = [];

    [JsonProperty("next_reset_time_unix")]
    public long NextResetTimeUnix { get; set; }

    [JsonProperty("ranked_config_id")]
    public string? RankedConfigId { get; set; }
}

/// <summary>The player's place before and after a match.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class RankChangeNotificationContent
{
    [JsonProperty("starting_rank")]
    public RankedState StartingRank { get; set; } = new();

    [JsonProperty("new_rank")]
    public RankedState NewRank { get; set; } = new();
}
