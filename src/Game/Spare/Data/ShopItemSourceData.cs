using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>A shop item in the form in which it is authored for the server.</summary>
public sealed class ShopItemSourceData : ShopItemData
{
    [JsonProperty("stats")]
    public Dictionary<string, int>? Stats { get; set; }

    [JsonProperty("limited_purchase")]
    public LimitedPurchaseSourceData? LimitedPurchase { get; set; }

    [JsonProperty("availability_triggers")]
    public AvailabilityTriggers? AvailabilityTriggers { get; set; }
}

/// <summary>The authored stock of a limited item.</summary>
public sealed class LimitedPurchaseSourceData
{
    [JsonProperty("amount")]
    public int Amount { get; set; }

    [JsonProperty("refresh_interval")]
    public int RefreshInterval { get; set; }

    [JsonProperty("refresh_offset")]
    public int RefreshOffset { get; set; }
}

/// <summary>What makes an item available, and for how long.</summary>
public sealed class AvailabilityTriggers
{
    [JsonProperty("triggers")]
    public AvailabilityTrigger[]? Triggers { get; set; }

    [JsonProperty("duration")]
    public int Duration { get; set; }
}

/// <summary>One condition of an item's availability.</summary>
public sealed class AvailabilityTrigger
{
    [JsonProperty("id")]
    public string? Id { get; set; }

    [JsonProperty("value")]
    public float Value { get; set; }
}
