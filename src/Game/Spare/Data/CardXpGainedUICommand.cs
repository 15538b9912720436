using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The content of a UI command that lists experience gains, by card instance id.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CardXpGainedUICommand
{
    [JsonProperty("changes")]
    public Dictionary<string, CardXpGain> Changes { get; set; } = [];
}
