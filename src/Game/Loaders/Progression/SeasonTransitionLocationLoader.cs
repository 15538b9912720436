using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Shows the end of a season once, in whichever scene holds it, and then hands out what was left unclaimed.</summary>
public sealed class SeasonTransitionLocationLoader
    : BaseScreenLocationLoader<SeasonTransitionViewModel, SeasonTransitionModel?>
{
    [Inject]
    ISeasonService seasonService = null!;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    protected override Task<IObservable<SeasonTransitionModel?>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<SeasonTransitionModel?>?>(
            seasonService.SeasonTransitionData.Select(data =>
                data is null ? null : new SeasonTransitionModel(data) { OnClosePressed = () => Close(data) }
            )
        );

    void Close(SeasonTransitionData data)
    {
        // First, so that it cannot show again when the reward sequence comes back here.
        seasonService.CompleteSeasonTransition();
        if (data is { HasUnclaimedRewards: true, Rewards: { } rewards })
            awardedBundleService.ShowRewardSequence(commandId: null, rewards, Routes.Frontend);
    }
}
