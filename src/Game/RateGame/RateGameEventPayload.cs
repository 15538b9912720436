using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>The fields of the "rate_game_popup" analytics event.</summary>
public sealed record RateGameEventPayload(
    [property: JsonProperty("action")] string Action,
    [property: JsonProperty("response")] string Response,
    [property: JsonProperty("trigger_condition")] RateGameTrigger Condition,
    [property: JsonProperty("trigger_value")] string Value,
    [property: JsonProperty("trigger_count")] int Count
);
