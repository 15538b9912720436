using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Names the flat picture of a card in one variant and at one visual level.</summary>
public sealed class CardThumbnailAssetPath(string? cardId, string? variantId, int visualLevel, string? baseId)
    : AssetPath(ToAssetID(cardId, variantId, visualLevel, baseId))
{
    public static string ToAssetID(string? cardId, string? variantId, int visualLevel, string? baseId)
    {
        var id =
            $"{cardId}/{(string.IsNullOrEmpty(variantId) ? Consts.DefaultCustomisations.DefaultVariant : variantId)}/{visualLevel}";
        return string.IsNullOrEmpty(baseId) ? id : $"{id}/{baseId}";
    }

    /// <summary>The thumbnail of the card that the item is about, or null if it is about none.</summary>
    public static CardThumbnailAssetPath? CreateFromBundleVisual(BundleVisualItem bundleVisualItem, int level) =>
        Create(AssetTypeExtensions.Parse(bundleVisualItem.Type), bundleVisualItem.Id, level);

    /// <inheritdoc cref="CreateFromBundleVisual"/>
    public static CardThumbnailAssetPath? CreateFromBundleReward(BundleRewardItem bundleRewardItem, int level) =>
        Create(bundleRewardItem.AssetType, bundleRewardItem.AssetId, level);

    static CardThumbnailAssetPath? Create(AssetType type, string? id, int level)
    {
        if (type is not (AssetType.Character or AssetType.SpecificCardExperience))
            return null;

        var card = new CardInstanceView(id ?? "");
        return new CardThumbnailAssetPath(card.CardID, card.GetVariantId(), level, card.BaseId);
    }
}
