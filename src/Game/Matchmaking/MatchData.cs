using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>What the server wants the player's next search to be.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class MatchData
{
    public MatchmakerData? MatchmakerData { get; set; }
    public TrainingData? TrainingData { get; set; }
}

/// <summary>Search for a person, for this long before the computer may step in.</summary>
public readonly record struct MatchmakerData([property: JsonProperty("wait_time_ms")] int WaitTimeMs);

/// <summary>Play this training match, after appearing to search for a while.</summary>
public readonly record struct TrainingData(
    [property: JsonProperty("id")] string? TrainingMatchId,
    [property: JsonProperty("delay_time_ms")] int DelayTimeMs
);

/// <summary>The player's record, as the matchmaker sees it.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class MatchmakingStats
{
    public int Mmr { get; set; }
    public int[]? MmrHistory { get; set; }
    public int[]? RecentGames { get; set; }
    public float WinRate { get; set; }
    public float StakeRate { get; set; }
    public float CombinedRate { get; set; }
    public float BotWaitTimeMs { get; set; }
}

/// <summary>The code by which a friend finds a private lobby.</summary>
public sealed record CreateLobbyCodeResponse([property: JsonProperty("code")] string? Code);
