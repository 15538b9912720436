using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>An edition that a card can be shown on, and what it changes in the card's art.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CardBaseData
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("rarity")]
    [JsonConverter(typeof(StringEnumConverter))]
    public CardRarity Rarity { get; set; }

    [JsonProperty("hidden")]
    public bool Hidden { get; set; }

    [JsonProperty("art_override_config")]
    public CardArtConfigOverride CardArtConfigOverride { get; set; }
}
