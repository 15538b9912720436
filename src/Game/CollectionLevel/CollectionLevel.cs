using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>The player's collection score, and the track of rewards that it unlocks.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PlayerCollectionLevelData
{
    [JsonProperty("score")]
    public int Score { get; set; }

    /// <summary>Indexes into the table of levels.</summary>
    [JsonProperty("levels_claimed")]
    public int[] LevelsClaimed { get; set; } = [];

    [JsonProperty("collection_level_data")]
    public CollectionLevelData? CollectionLevelData { get; set; }

    [JsonIgnore]
    public CollectionLevel[] Levels => CollectionLevelData?.Levels ?? [];

    /// <summary>The index of the last level reached; -1 when none is.</summary>
    [JsonIgnore]
    public int LastUnlockedIndex => Array.FindLastIndex(Levels, level => level.ScoreRequired <= Score);

    public bool IsClaimed(int index) => LevelsClaimed.Contains(index);

    public bool IsClaimable(int index) => index >= 0 && index <= LastUnlockedIndex && !IsClaimed(index);
}

/// <summary>The table of collection levels.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CollectionLevelData
{
    [JsonProperty("levels")]
    public CollectionLevel[] Levels { get; set; } = [];
}

/// <summary>A reward, and the score that unlocks it.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CollectionLevel
{
    [JsonProperty("score_required")]
    public int ScoreRequired { get; set; }

    [JsonProperty("bundle")]
    public BundleVisual BundleVisual { get; set; } = new();
}

/// <summary>The payload of "claim_collection_reward".</summary>
public sealed record ClaimCollectionLevelRewardPayload(
    [property: JsonProperty("level_index")] int LevelIndex,
    [property: JsonProperty("metric_id")] string MetricId,
    [property: JsonProperty("notify")] bool Notify
);
