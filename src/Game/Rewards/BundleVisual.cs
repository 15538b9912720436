using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>What a shop item, level, milestone, task or article gives.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class BundleVisual
{
    public BundleVisual() { }

    public BundleVisual(BundleData data) =>
        Items = [
            .. (data.Sources ?? [])
                .OfType<BundleSourceData>()
                .Select(source => new BundleVisualItem
                {
                    Type = string.IsNullOrEmpty(data.OverrideAssetType) ? source.Type : data.OverrideAssetType,
                    Id = string.IsNullOrEmpty(data.OverrideAssetId) ? source.Id : data.OverrideAssetId,
                    Count = source.Quantity,
                    HideFromPreview = source.HideFromPreview,
                }),
        ];

    [JsonProperty("items")]
    public BundleVisualItem[] Items { get; set; } = [];

    /// <summary>Whether part of the reward is drawn at random, which only the server can do.</summary>
    public bool ContainsGacha() => Items.Any(item => item.IsGacha());
}

/// <summary>One item of a bundle's contents.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class BundleVisualItem
{
    /// <summary>A keyword such as "card" or "currency".</summary>
    [JsonProperty("type")]
    public string Type { get; set; } = "";

    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("count")]
    public int Count { get; set; }

    [JsonProperty("hide_from_preview")]
    public bool HideFromPreview { get; set; }

    public bool IsGacha() => AssetTypeExtensions.Parse(Type).IsGacha();
}
