using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>The kinds of granted reward.</summary>
public enum RewardType
{
    Invalid,
    Card,
    CardXp,
    Currency,
    SeasonPassXp,
    Cosmetic,
    Story,
}

/// <summary>What a kind of asset is as a reward.</summary>
/// <param name="Type">What the player is shown to have got. Invalid if it turns into other rewards, or is none.</param>
/// <param name="Granted">Its amounts among the rewards that the server has granted. Cosmetics have none, and are listed apart.</param>
/// <param name="Keywords">What the server calls it in a bundle.</param>
public sealed record RewardKind(
    RewardType Type,
    Func<BundleRewards, Dictionary<string, int>?>? Granted,
    AssetVisualType Visual,
    params string[] Keywords
)
{
    /// <summary>The picture and name that all rewards of the kind share. Without it, each has those of its id.</summary>
    public (string Id, AssetType Type)? Picture { get; init; }
}

/// <summary>Declares each kind of reward.</summary>
public static class RewardKinds
{
    static readonly RewardKind None = new(RewardType.Invalid, Granted: null, AssetVisualType.Invalid);

    static readonly Dictionary<AssetType, RewardKind> Kinds = Enum.GetValues<AssetType>()
        .ToDictionary(type => type, Declare);

    static readonly Dictionary<string, AssetType> Keywords = Kinds
        .SelectMany(kind => kind.Value.Keywords, (kind, keyword) => (keyword, kind.Key))
        .ToDictionary();

    public static RewardKind Of(AssetType type) => Kinds.GetValueOrDefault(type, None);

    public static AssetType? Named(string keyword) => Keywords.TryGetValue(keyword, out var type) ? type : null;

    public static (string Id, AssetType Type) PictureOf(AssetType type, string id) => Of(type).Picture ?? (id, type);

    /// <summary>The asset that stands for a granted reward. A story has none of its own, and shows its character.</summary>
    public static AssetType AssetOf(SingleRewardData reward) =>
        Kinds.Keys.FirstOrDefault(type =>
            Of(type).Type == reward.RewardType && CosmeticTypeExtensions.FromAssetType(type) == reward.CosmeticType
        );

    /// <summary>What the server has granted of every kind that is counted.</summary>
    public static IEnumerable<BundleRewardItem> ItemsIn(BundleRewards rewards) =>
        from kind in Kinds
        from amount in kind.Value.Granted?.Invoke(rewards) ?? []
        select new BundleRewardItem
        {
            AssetType = kind.Key,
            AssetId = amount.Key,
            Count = amount.Value,
        };

    static RewardKind Declare(AssetType type) =>
        type switch
        {
            AssetType.Character => new(
                RewardType.Card,
                rewards => rewards.Cards,
                AssetVisualType.Card,
                "card",
                "character",
                "quick_upgrade"
            ),
            AssetType.Currency => new(
                RewardType.Currency,
                rewards => rewards.Currencies,
                AssetVisualType.Image,
                "currency"
            ),
            AssetType.SpecificCardExperience => new(
                RewardType.CardXp,
                rewards => rewards.CardExperiencePoints,
                AssetVisualType.SpecificCardXp,
                "specific_card_experience"
            ),
            AssetType.SeasonPassExperience => new(
                RewardType.SeasonPassXp,
                rewards => rewards.SeasonPassExperience,
                AssetVisualType.Invalid,
                "season_pass_experience"
            )
            {
                Picture = (AssetModel.SeasonPassXpAssetId, AssetType.Currency),
            },
            AssetType.Avatar => new(RewardType.Cosmetic, null, AssetVisualType.Image, "avatar"),
            AssetType.CardBack => new(RewardType.Cosmetic, null, AssetVisualType.CardBack, "card_back"),
            AssetType.Title => new(RewardType.Cosmetic, null, AssetVisualType.Text, "title"),
            AssetType.GenericCardExperience => None with
            {
                Visual = AssetVisualType.Image,
                Keywords = ["generic_card_experience"],
                Picture = (AssetModel.GenericCardXpAssetId, AssetType.Pack),
            },
            AssetType.Pack => None with
            {
                Visual = AssetVisualType.Image,
                Keywords = ["pack", "cache", "card_table", "item_table"],
            },
            AssetType.CardTable => None with { Picture = (AssetModel.GenericCardAssetId, AssetType.Pack) },
            AssetType.ChallengeEventPoints => None with { Keywords = ["challenge_event_points"] },
            AssetType.QuickUpgrade => None with { Visual = AssetVisualType.Card },
            AssetType.Icon => None with { Visual = AssetVisualType.Image },
            AssetType.CharacterDepthMap
            or AssetType.DataFile
            or AssetType.MapPinFeaturedImage
            or AssetType.Background
            or AssetType.MapPinBackground
            or AssetType.CardTexture
            or AssetType.BackgroundLayer
            or AssetType.CardThumbnail
            or AssetType.LocationNameplate
            or AssetType.ShopBackground
            or AssetType.LocationStoryImage => None,
        };
}
