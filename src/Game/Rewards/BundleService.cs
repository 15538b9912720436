/*
 * Keeps the reward bundle catalogue in memory and answers lookups by bundle id. Until
 * UpdateBundles has completed, the getters return null, as they do for a null or unknown id.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Reads the catalogue of reward bundles from the server's storage.</summary>
public sealed class BundleService(INakamaConnection connection) : IBundleService
{
    Dictionary<string, BundleVisual>? bundles;

    /// <summary>
    /// Swaps in the newly read dictionary instead of merging, so an id that the new catalogue lacks
    /// is no longer found.
    /// </summary>
    public async Task UpdateBundles() =>
        bundles = await connection.GetStorageObject<Dictionary<string, BundleVisual>>(
            Consts.StorageCollections.StaticData,
            "bundle_visuals",
            isUser: false
        );

    public BundleVisual? GetBundle(string? bundleId) => bundleId is null ? null : bundles?.GetValueOrDefault(bundleId);

    public BundleRewardItem? GetBundleRewardItem(string? bundleId) => GetBundle(bundleId).ToBundleRewardItem();

    public List<BundleRewardItem>? GetBundleRewardItems(string? bundleId) => GetBundle(bundleId).ToBundleRewardItems();

    public List<BundleRewardItem>? GetVisibleBundleRewardItems(string? bundleId) =>
        GetBundle(bundleId).ToVisibleBundleRewardItems();
}
