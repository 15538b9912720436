using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>One item of a bundle's contents, as a tile shows it.</summary>
public sealed class BundleRewardItem
{
    public BundleRewardItem() { }

    public BundleRewardItem(BundleVisualItem item) =>
        (AssetId, AssetType, Count) = (item.Id, AssetTypeExtensions.Parse(item.Type), item.Count);

    public BundleRewardItem(BundleSource source) =>
        (AssetId, AssetType, Count) = (source.Id, AssetTypeExtensions.Parse(source.Type), source.Quantity);

    public string AssetId { get; set; } = "";
    public AssetType AssetType { get; set; }
    public int Count { get; set; }

    /// <summary>The season's level that gives it, for a reward that does not come at once.</summary>
    public int? SeasonLevel { get; set; }
}
