using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>A bundle given inline instead of by id.</summary>
public struct BundleData
{
    [JsonProperty("sources")]
    public BundleSourceData[]? Sources { get; set; }

    /// <summary>When set, every item shows as this type.</summary>
    [JsonProperty("override_asset_type")]
    public string? OverrideAssetType { get; set; }

    /// <summary>When set, every item shows with this id.</summary>
    [JsonProperty("override_asset_id")]
    public string? OverrideAssetId { get; set; }

    [JsonIgnore]
    public readonly bool HasSources => Sources is { Length: > 0 };
}

/// <summary>An amount of something that a bundle can give.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public class BundleSource
{
    [JsonProperty("type")]
    public string Type { get; set; } = "";

    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("quantity")]
    public int Quantity { get; set; }
}

/// <summary>One source of an inline bundle.</summary>
public class BundleSourceData : BundleSource
{
    [JsonProperty("hide_from_preview")]
    public bool HideFromPreview { get; set; }
}
