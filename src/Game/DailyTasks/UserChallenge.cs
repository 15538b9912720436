using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>The server's state of one task handed to the player.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class UserChallenge
{
    /// <summary>The id of its definition.</summary>
    [JsonProperty("challenge_id")]
    public string ChallengeId { get; set; } = "";

    [JsonProperty("stat_id")]
    public string? StatId { get; set; }

    [JsonProperty("location_id")]
    public string? LocationId { get; set; }

    [JsonProperty("target")]
    public int Target { get; set; }

    [JsonProperty("current")]
    public int Current { get; set; }

    [JsonProperty("bundle_visual")]
    public BundleVisual BundleVisual { get; set; } = new();

    [JsonProperty("claimed")]
    public bool Claimed { get; set; }
}

/// <summary>The server's state of one challenge event for the player.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class UserChallengeEvent
{
    [JsonProperty("challenge_event_id")]
    public string ChallengeEventId { get; set; } = "";

    [JsonProperty("expire_time")]
    public DateTime? ExpireTime { get; set; }

    /// <summary>A flag for each milestone.</summary>
    [JsonProperty("rewards_claimed")]
    public bool[] RewardsClaimed { get; set; } = [];

    [JsonProperty("points")]
    public int Points { get; set; }

    [JsonProperty("user_challenge_ids")]
    public string[] UserChallengeIds { get; set; } = [];

    [JsonProperty("tab_name")]
    public string? TabName { get; set; }

    [JsonProperty("max_challenges")]
    public int MaxChallenges { get; set; }

    [JsonProperty("refresh_data")]
    public UserChallengeEventRefreshData? RefreshData { get; set; }
}

/// <summary>The cadence on which an event's tasks are replaced.</summary>
public sealed class UserChallengeEventRefreshData
{
    [JsonProperty("refresh_time")]
    public DateTime? LastRefresh { get; set; }

    [JsonProperty("cadence_seconds")]
    public int CadenceSeconds { get; set; }

    /// <summary>The most tasks that one replacement brings.</summary>
    [JsonProperty("max_challenge_refresh")]
    public int MaxChallengeRefresh { get; set; }
}
