using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>The definition of a challenge event, from its data file.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ChallengeEventData
{
    [JsonProperty("start_time")]
    public DateTime StartTime { get; set; }

    [JsonProperty("duration_hours")]
    public int DurationHours { get; set; }

    /// <summary>The currency in which the event's points are counted.</summary>
    [JsonProperty("currency_id")]
    public string? CurrencyId { get; set; }

    [JsonProperty("reward_milestones")]
    public ChallengeEventDataMilestone[] RewardMilestones { get; set; } = [];

    /// <summary>When set, the art of every milestone instead of its first reward.</summary>
    [JsonProperty("milestones_asset_id")]
    public string? MilestonesAssetId { get; set; }

    [JsonProperty("milestones_asset_type")]
    public string? MilestonesAssetType { get; set; }
}

/// <summary>A number of points, and the bundle that it earns.</summary>
public sealed class ChallengeEventDataMilestone
{
    [JsonProperty("amount")]
    public int Amount { get; set; }

    [JsonProperty("bundle_id")]
    public string? BundleId { get; set; }
}

/// <summary>The definition of a challenge, from its data file.</summary>
public sealed class ChallengeData
{
    /// <summary>A server localisation key.</summary>
    [JsonProperty("description")]
    public string? Description { get; set; }

    /// <summary>The route of the screen on which it is done. Without one that is the hub.</summary>
    [JsonProperty("url")]
    public string? Url { get; set; }
}
