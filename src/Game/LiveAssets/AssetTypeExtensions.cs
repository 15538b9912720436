using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Relates asset kinds to the server's reward keywords and to reward displays.</summary>
public static class AssetTypeExtensions
{
    /// <summary>The kind of asset that stands for a reward of this keyword.</summary>
    public static AssetType Parse(string? itemType) =>
        string.IsNullOrEmpty(itemType) ? AssetType.Icon : RewardKinds.Named(itemType) ?? Unhandled(itemType);

    public static AssetVisualType GetVisualType(this AssetType type) => RewardKinds.Of(type).Visual;

    static AssetType Unhandled(string itemType)
    {
        GameLogger.Error("Unhandled BundleVisualItem.Type: " + itemType);
        return AssetType.Icon;
    }
}
