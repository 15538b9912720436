using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>The player's experience in a season, and the rewards they have claimed.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class SeasonProgress
{
    [JsonProperty("xp")]
    public int Xp { get; set; }

    /// <summary>By level id.</summary>
    [JsonProperty("claimed_rewards")]
    public Dictionary<string, ClaimedRewardTrack?> ClaimedRewards { get; set; } = [];

    public bool RewardClaimed(string levelId, string trackId) =>
        ClaimedRewards.GetValueOrDefault(levelId)?.GetValueOrDefault(trackId) ?? false;

    public void SetRewardClaimed(string levelId, string trackId, bool claimed)
    {
        var tracks = ClaimedRewards.GetValueOrDefault(levelId) ?? [];
        tracks[trackId] = claimed;
        ClaimedRewards[levelId] = tracks;
    }
}

/// <summary>Whether one level's reward is claimed, by track id.</summary>
public sealed class ClaimedRewardTrack : Dictionary<string, bool>;
