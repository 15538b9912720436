using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Replay;

/// <summary>A search of the stored matches. What is left empty matches them all.</summary>
public sealed class FindReplayRequest
{
    [JsonProperty("query_match_id")]
    public string? QueryMatchId { get; set; }

    /// <summary>The earliest creation time, in the round-trip format.</summary>
    [JsonProperty("start_time")]
    public string? StartTime { get; set; }

    [JsonProperty("user")]
    public string? User { get; set; }
}

/// <summary>What a search of the stored matches found.</summary>
public sealed record FindReplayResponse([property: JsonProperty("results")] FindReplayResult[]? Results);

/// <summary>One stored match.</summary>
public sealed record FindReplayResult(
    [property: JsonProperty("match_id")] string MatchId,
    [property: JsonProperty("create_time")] DateTime? CreateTime
);
