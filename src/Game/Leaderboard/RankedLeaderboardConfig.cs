using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Leaderboard;

/// <summary>The live-operations settings of the leaderboard.</summary>
public sealed class RankedLeaderboardConfig
{
    [JsonProperty("active")]
    public bool Active { get; set; }

    /// <summary>The rank from which the player sees it.</summary>
    [JsonProperty("starting_rank")]
    public int StartingRank { get; set; }
}
