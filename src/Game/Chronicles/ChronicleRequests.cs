/*
 * Defines the JSON that ChronicleService sends and receives when it starts a match or redeems
 * rewards.
 */
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>The payload of "play_chronicles_game".</summary>
public sealed class CreateChronicleGameRequest(string deckId, string chronicleId)
{
    [JsonProperty("chronicle_id")]
    public string ChronicleId { get; set; } = chronicleId;

    [JsonProperty("deck_id")]
    public string DeckId { get; set; } = deckId;

    /// <summary>
    /// The constructor does not set it, so it stays null unless the caller assigns it.
    /// </summary>
    [JsonProperty("match_type")]
    public string? MatchType { get; set; }
}

/// <summary>The reply of "play_chronicles_game": the match to join.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CreateChronicleGameResponse
{
    /// <summary>
    /// Stays empty when the reply omits the id or sends null, as nulls are ignored on reading.
    /// </summary>
    [JsonProperty("match_id")]
    public string MatchId { get; set; } = "";
}

/// <summary>The payload of "redeem_chronicle_rewards".</summary>
public sealed record RedeemChronicleRewardsRequest(
    [property: JsonProperty("chronicle_id")] string ChronicleId,
    [property: JsonProperty("metric_id")] string MetricId,
    [property: JsonProperty("notify")] bool Notify
);
