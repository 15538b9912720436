using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;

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
            .. CardRewards(rewards.Cards, localisation, cardDataService),
            .. PlainRewards(rewards.Currencies, RewardType.Currency, localisation.GetString),
            .. PlainRewards(rewards.CardExperiencePoints, RewardType.CardXp, localisation.GetString),
            .. PlainRewards(
                rewards.SeasonPassExperience,
                RewardType.SeasonPassXp,
                _ => localisation.GetString(AssetModel.SeasonPassXpAssetId)
            ),
            .. (rewards.StorySequences ?? []).Keys.Select(id => new SingleRewardData(id, 1, RewardType.Story)),
            .. from kind in rewards.Cosmetics ?? []
            from id in (kind.Value ?? []).Keys
            select new SingleRewardData(kind.Key, id, cosmeticsService, localisation),
        ];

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

    static IEnumerable<SingleRewardData> PlainRewards(
        Dictionary<string, int>? amounts,
        RewardType type,
        Func<string, string?> name
    ) => (amounts ?? []).Select(entry => new SingleRewardData(entry.Key, entry.Value, type, name(entry.Key)));

    static IEnumerable<SingleRewardData> CardRewards(
        Dictionary<string, int>? copies,
        IServerLocalisationService localisation,
        ICardDataService cardDataService
    )
    {
        foreach (var (id, amount) in copies ?? [])
        {
            if (localisation.LocaliseCard(cardDataService.FindCard(id)) is { } card)
                yield return new(card, new CardInstanceView(id), amount, cardDataService);
        }
    }
}
