using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Turns granted rewards and bundle contents into what the screens show.</summary>
public static partial class BundleUtils
{
    /// <summary>The item types that never become a tile.</summary>
    public static IReadOnlySet<string> IgnoredTypes { get; } = new HashSet<string> { "challenge_event_points" };

    /// <summary>Whether an item of this kind is drawn at random by the server.</summary>
    public static bool IsGacha(this AssetType type) => type is AssetType.GenericCardExperience or AssetType.Pack;

    /// <summary>The granted rewards in the order in which they are revealed.</summary>
    public static List<SingleRewardData> ToBundleRewardDataList(
        this BundleRewards rewards,
        IServerLocalisationService localisation,
        ICardDataService cardDataService,
        ICosmeticsService cosmeticsService
    ) =>
        [
            .. RewardKinds.ItemsIn(rewards).ToRewardData(localisation, cardDataService, cosmeticsService),
            .. (rewards.StorySequences ?? []).Keys.Select(id => new SingleRewardData(id, 1, RewardType.Story)),
            .. from kind in rewards.Cosmetics ?? []
            from id in (kind.Value ?? []).Keys
            select new SingleRewardData(kind.Key, id, cosmeticsService, localisation),
        ];

    /// <summary>The items as they are shown once the player has them, without those that turn into other rewards.</summary>
    public static IEnumerable<SingleRewardData> ToRewardData(
        this IEnumerable<BundleRewardItem> items,
        IServerLocalisationService localisation,
        ICardDataService cardDataService,
        ICosmeticsService cosmeticsService
    )
    {
        foreach (var item in items)
        {
            var (id, type) = (item.AssetId, RewardKinds.Of(item.AssetType).Type);
            if (type == RewardType.Card)
            {
                if (localisation.LocaliseCard(cardDataService.FindCard(id)) is { } card)
                    yield return new(card, new CardInstanceView(id), item.Count, cardDataService);
            }
            else if (type == RewardType.Cosmetic)
                yield return new(
                    CosmeticTypeExtensions.FromAssetType(item.AssetType),
                    id,
                    cosmeticsService,
                    localisation
                );
            else if (type != RewardType.Invalid)
                yield return new(
                    id,
                    item.Count,
                    type,
                    localisation.GetString(RewardKinds.PictureOf(item.AssetType, id).Id)
                );
        }
    }

    public static BundleRewardItem? ToBundleRewardItem(this BundleVisual? bundle) => bundle.ToBundleRewardItems()?[0];

    public static BundleRewardItem? ToBundleRewardItem(this BundleVisual? bundle, string type) =>
        RewardItems(bundle, item => item.Type == type)?[0];

    /// <summary>The bundle's items; null rather than empty when there is nothing to show.</summary>
    public static List<BundleRewardItem>? ToBundleRewardItems(this BundleVisual? bundle) =>
        RewardItems(bundle, _ => true);

    /// <summary>The items that a preview may show; null rather than empty.</summary>
    public static List<BundleRewardItem>? ToVisibleBundleRewardItems(this BundleVisual? bundle) =>
        RewardItems(bundle, item => !item.HideFromPreview);

    static List<BundleRewardItem>? RewardItems(BundleVisual? bundle, Func<BundleVisualItem, bool> wanted)
    {
        var items = bundle
            ?.Items.Where(item => !IgnoredTypes.Contains(item.Type) && wanted(item))
            .Select(item => new BundleRewardItem(item))
            .ToList();
        return items is [] ? null : items;
    }
}
