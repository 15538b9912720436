/*
 * Turns reward items into tile models, listing items with a tile of their own before the shared
 * ones.
 */
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Rewards;

public static partial class BundleUtils
{
    /// <summary>A tile for each item, except that random card experience and cosmetics of a kind share one.</summary>
    public static List<RewardVisualModel> ConvertToGroupedRewardVisuals(IEnumerable<BundleRewardItem>? rewardItems)
    {
        List<BundleRewardItem> items = [.. rewardItems ?? []];
        // The SEASON_PASS test applies to singles alone; the groups below don't look at it.
        var singles = items.Where(item =>
            !IsCosmetic(item) && !IsCardExperience(item) && !item.AssetId.Contains("SEASON_PASS")
        );
        // Card experience is grouped by id, cosmetics by type. Two avatars and one title therefore
        // give two tiles, and experience under two different ids also gives two.
        IEnumerable<IEnumerable<BundleRewardItem>> groups =
        [
            .. items.Where(IsCardExperience).GroupBy(item => item.AssetId),
            .. items.Where(IsCosmetic).GroupBy(item => item.AssetType),
        ];

        return
        [
            .. singles.Select(item => new RewardVisualModel(item, useCurrencyStacks: false)),
            .. groups.Select(group => new RewardVisualModel(group.ToList(), useCurrencyStacks: false)),
        ];
    }

    static bool IsCardExperience(BundleRewardItem item) => item.AssetType == AssetType.GenericCardExperience;

    static bool IsCosmetic(BundleRewardItem item) =>
        CosmeticTypeExtensions.FromAssetType(item.AssetType) != CosmeticType.Invalid;
}
