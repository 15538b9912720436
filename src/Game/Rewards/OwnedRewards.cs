using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Knows which rewards the player has already. In place of another, the server gives something that is of use.</summary>
public sealed class OwnedRewards(ICardCollectionService cards, ICosmeticsService cosmetics)
{
    public bool Contains(BundleRewardItem reward) => Contains(reward.AssetType, reward.AssetId);

    public bool Contains(BundleVisualItem item) => Contains(AssetTypeExtensions.Parse(item.Type), item.Id);

    bool Contains(AssetType type, string id) =>
        type == AssetType.Character
            ? cards.Owns(id)
            : cosmetics.GetCosmetic(CosmeticTypeExtensions.FromAssetType(type), id) is { Unlocked: true };
}
