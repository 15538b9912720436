using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>The live-operations settings of the shop.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class StoreConfig
{
    /// <summary>By currency, the price from which a purchase asks for a hold instead of a tap.</summary>
    [JsonProperty("spend_thresholds")]
    public Dictionary<string, int> SpendThresholds { get; set; } = [];

    [JsonProperty("categories")]
    public ShopCategory[]? Categories { get; set; }
}
