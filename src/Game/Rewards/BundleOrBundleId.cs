using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>A reward: either a bundle of the catalogue or inline data.</summary>
public class BundleOrBundleId
{
    [JsonProperty("bundle_id")]
    public string? BundleId { get; set; }

    [JsonProperty("bundle_data", NullValueHandling = NullValueHandling.Ignore)]
    public BundleData BundleData { get; set; }

    public bool HasBundle() => !string.IsNullOrEmpty(BundleId) || BundleData.HasSources;

    /// <summary>The contents; null when they are named by an id that the catalogue lacks.</summary>
    public BundleVisual? GetBundleVisual(IBundleService bundleService) =>
        string.IsNullOrEmpty(BundleId) ? new BundleVisual(BundleData) : bundleService.GetBundle(BundleId);
}
