using Nakama;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>The player's progress in one chronicle.</summary>
public sealed class ChronicleProgress
{
    /// <summary>The player's leaderboard record, whose score is the number of levels passed.</summary>
    public IApiLeaderboardRecord? CurrentRecord { get; set; }

    public int NextLevel { get; set; } = 1;
    public ChronicleProgressStats? Stats { get; set; }

    /// <summary>The last level whose reward the player has been given, while the server may not know of it yet.</summary>
    public int GivenLevel { get; set; }

    public int ClaimedLevel => Math.Max(Stats?.RewardsClaimedLevel ?? 0, GivenLevel);
}

/// <summary>The part of the progress that the server stores.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ChronicleProgressStats
{
    /// <summary>When each life was lost, oldest first.</summary>
    [JsonProperty("strikes")]
    public DateTime[] Strikes { get; set; } = [];

    [JsonProperty("rewards_claimed_level")]
    public int RewardsClaimedLevel { get; set; }
}
