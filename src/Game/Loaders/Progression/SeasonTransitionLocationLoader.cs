using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Shows the end of a season once, in whichever scene holds it, and then hands out what was left unclaimed.</summary>
public sealed class SeasonTransitionLocationLoader
    : BaseScreenLocationLoader<SeasonTransitionViewModel, SeasonTransitionModel?>
{
    [Inject]
    ISeasonService seasonService = null!;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    [Inject]
    IServerLocalisationService localisation = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    protected override Task<IObservable<SeasonTransitionModel?>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<SeasonTransitionModel?>?>(
            seasonService.SeasonTransitionData.Select(data =>
                data is null
                    ? null
                    : new SeasonTransitionModel(data)
                    {
                        Rewards = data.Rewards is { } rewards ? new(Tiles(rewards)) : null,
                        OnClosePressed = () => Close(data),
                    }
            )
        );

    /// <summary>What a pack held is left to be revealed.</summary>
    List<RewardVisualModel> Tiles(BundleRewards rewards)
    {
        var packs = rewards.Packs ?? [];
        var experience = rewards.CardXpGains?.Values.Sum(gain => gain.NextXp - gain.InitialXp) ?? 0;
        List<RewardVisualModel> tiles =
        [
            .. rewards
                .ToBundleRewardDataList(localisation, cardDataService, cosmeticsService)
                .Where(reward => packs.Count == 0 || !reward.CanView)
                .Select(reward => new RewardVisualModel(reward)),
            .. packs.Select(pack => Tile(AssetType.Pack, pack.Key, amount: 1, times: pack.Value)),
        ];
        if (experience > 0)
            tiles.Add(Tile(AssetType.GenericCardExperience, "", experience));
        return tiles;

        static RewardVisualModel Tile(AssetType type, string id, int amount, int times = 1)
        {
            var item = new BundleRewardItem
            {
                AssetType = type,
                AssetId = id,
                Count = amount,
            };
            return new(item) { RewardVisualAmountModel = new(item, times) };
        }
    }

    void Close(SeasonTransitionData data)
    {
        // First, so that it cannot show again when the reward sequence comes back here.
        seasonService.CompleteSeasonTransition();
        if (data is { HasUnclaimedRewards: true, Rewards: { } rewards })
            awardedBundleService.ShowRewardSequence(commandId: null, rewards, Routes.Frontend);
    }
}
