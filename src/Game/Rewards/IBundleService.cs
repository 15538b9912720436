namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>The catalogue of reward bundles. Every lookup gives null for an id that it lacks.</summary>
public interface IBundleService
{
    Task UpdateBundles();

    BundleVisual? GetBundle(string? bundleId);

    BundleRewardItem? GetBundleRewardItem(string? bundleId);

    List<BundleRewardItem>? GetBundleRewardItems(string? bundleId);

    List<BundleRewardItem>? GetVisibleBundleRewardItems(string? bundleId);
}
