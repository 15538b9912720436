using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game;

/// <summary>The envelope in which procedure results and notifications carry changes of the player's state.</summary>
public sealed class ServerResponse
{
    [JsonProperty("success")]
    public bool Success { get; set; }

    [JsonProperty("updates")]
    public ServerResponseUpdate[]? Updates { get; set; }

    /// <summary>The procedure's own result, for its caller.</summary>
    [JsonProperty("additional_data")]
    public JObject? AdditionalData { get; set; }

    /// <summary>The payloads of one event type, parsed, in the server's order.</summary>
    public IEnumerable<T> PayloadsOf<T>(string eventType) =>
        (Updates ?? [])
            .Where(update => update.EventType == eventType)
            .Select(update => JsonConvert.DeserializeObject<T>(update.Payload))
            .OfType<T>();
}

/// <summary>One change of state. The payload is JSON text, parsed by the handler of the event type.</summary>
public sealed class ServerResponseUpdate
{
    [JsonProperty("event_type")]
    public string EventType { get; set; } = "";

    [JsonProperty("payload")]
    public string Payload { get; set; } = "";
}
