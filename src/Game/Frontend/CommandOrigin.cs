using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>What any command of the server may say of the request that led to it.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Ignore)]
sealed class CommandOrigin
{
    [JsonProperty("metric_id")]
    public string? MetricId { get; set; }

    [JsonProperty("transaction_id")]
    public string? TransactionId { get; set; }
}
