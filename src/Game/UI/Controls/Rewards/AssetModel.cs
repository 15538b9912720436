/*
 * Settles which picture stands for a reward, a bundle item or a card, as an asset id with its
 * type. RewardKinds makes the choice for rewards and bundle items, and currency in a bundle can
 * first be given the id of a bigger pile. The cosmetic and visual types are worked out from
 * AssetType on each read, so they follow it when it is set.
 */
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The picture of a reward or an owned item.</summary>
public sealed class AssetModel
{
    public const string GenericCardXpAssetId = "GENERIC_CARD_XP";
    public const string GenericCardAssetId = "GENERIC_CARD";

    /// <summary>The server's text on where a card comes from that the player does not own.</summary>
    public const string CardSourceKey = $"{GenericCardAssetId}_source";

    public const string SeasonPassXpAssetId = "SEASON_PASS_EXPERIENCE";

    // The amounts from which a currency is drawn as a bigger pile.
    static readonly Dictionary<string, int[]> CurrencyStacks = new()
    {
        ["GEMS"] = [120, 300, 700, 1450, 3850, 8000],
        ["COINS"] = [500, 1500],
    };

    public AssetModel() { }

    public AssetModel(string? assetId, AssetType assetType) => (AssetId, AssetType) = (assetId, assetType);

    /// <summary>
    /// The pile is chosen before PictureOf is asked, so that method receives an id such as GEMS_700
    /// in place of GEMS.
    /// </summary>
    public AssetModel(BundleRewardItem item, bool useCurrencyStacks) =>
        (AssetId, AssetType) = RewardKinds.PictureOf(
            item.AssetType,
            useCurrencyStacks ? StackOf(item.AssetId, item.Count) : item.AssetId
        );

    public AssetModel(CardBaseControllerModel card)
        : this(card.ThumbnailAssetId, AssetType.Character) => CardBaseControllerModel = card;

    public AssetModel(SingleRewardData reward)
    {
        (AssetId, AssetType) = RewardKinds.PictureOf(RewardKinds.AssetOf(reward), reward.Id);
        // Only a reward with card data gets a card model, and HasCardModel tells the two apart.
        if (reward.CardData is { } card)
            CardBaseControllerModel = new(card, reward.CardInstance);
    }

    public string? AssetId { get; set; }
    public AssetType AssetType { get; set; }
    public CardBaseControllerModel? CardBaseControllerModel { get; set; }
    public bool ShowBackground { get; set; }

    public bool HasCardModel => CardBaseControllerModel is not null;
    public CosmeticType CosmeticType => CosmeticTypeExtensions.FromAssetType(AssetType);
    public AssetVisualType AssetVisualType => AssetType.GetVisualType();
    public bool IsCardAssetType => AssetVisualType is AssetVisualType.Card or AssetVisualType.SpecificCardXp;

    /// <summary>
    /// Takes the last threshold that the amount reaches, which is the largest only while each list
    /// stays in ascending order. 800 GEMS give GEMS_700 and 120 give GEMS_120. An amount below the
    /// first threshold yields 0 and an unlisted currency yields null; both fail the test, so the
    /// plain id is returned, as for 499 COINS.
    /// </summary>
    static string StackOf(string currency, int amount) =>
        CurrencyStacks.GetValueOrDefault(currency)?.LastOrDefault(least => amount >= least) is > 0 and var stack
            ? $"{currency}_{stack}"
            : currency;
}
