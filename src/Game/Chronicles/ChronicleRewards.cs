using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>What the levels of a chronicle give.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ChronicleRewards
{
    /// <summary>In ascending order of level.</summary>
    [JsonProperty("levels")]
    public ChronicleLevelReward[] Levels { get; set; } = [];

    [JsonProperty("final_reward")]
    public ChronicleFinalReward? FinalReward { get; set; }

    /// <summary>The reward that follows the last one claimed, and the level that earns it.</summary>
    public (int Level, BundleOrBundleId Reward)? NextAfter(int claimedLevel)
    {
        if (Levels.FirstOrDefault(reward => reward.Level > claimedLevel) is { } next)
            return (next.Level, next);

        return FinalReward is null ? null : (claimedLevel + 1, FinalReward);
    }
}

/// <summary>The reward of one level.</summary>
public sealed class ChronicleLevelReward : BundleOrBundleId
{
    [JsonProperty("level")]
    public int Level { get; set; }

    /// <summary>The text key of what leads to the level.</summary>
    [JsonProperty("story")]
    public string? Story { get; set; }
}

/// <summary>The reward of every level past the last rewarded one.</summary>
public sealed class ChronicleFinalReward : BundleOrBundleId
{
    /// <summary>The text key of how the chronicle ends.</summary>
    [JsonProperty("story")]
    public string? Story { get; set; }
}
