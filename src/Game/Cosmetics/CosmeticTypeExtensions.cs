/*
 * Maps avatar, card back and title assets to their cosmetic types; any other asset type gives
 * Invalid instead of an exception, so callers must expect it.
 */
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Cosmetics;

/// <summary>Relates cosmetics to the kinds of downloaded asset.</summary>
public static class CosmeticTypeExtensions
{
    public static CosmeticType FromAssetType(AssetType type) =>
        type switch
        {
            AssetType.Avatar => CosmeticType.Avatar,
            AssetType.CardBack => CosmeticType.CardBack,
            AssetType.Title => CosmeticType.Title,
            _ => CosmeticType.Invalid,
        };
}
