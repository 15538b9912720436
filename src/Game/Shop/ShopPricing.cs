using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>An amount of one of the wallet's currencies.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ShopPricing
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("amount")]
    public int Amount { get; set; }

    public ShopPricing Clone() => (ShopPricing)MemberwiseClone();
}
