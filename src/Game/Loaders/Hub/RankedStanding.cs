/*
 * Joins the ranked and leaderboard services into a stream of button models, and opens the rewards
 * and leaderboard screens through the navigation service. It keeps no state of its own: the
 * refresh asks the leaderboard service to load, and rankings that the service then publishes come
 * back through the stream.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The player's badge and place, as the hub and the location drawer show them, and the screens that they open.</summary>
public sealed class RankedStanding(
    IRankedService rankedService,
    ILeaderboardService leaderboardService,
    INavigationService navigationService
)
{
    /// <summary>
    /// Emits nothing until all four sources have a value. While the leaderboard is hidden the model
    /// gets null, even when rankings are loaded.
    /// </summary>
    public IObservable<RankedButtonModel> Buttons =>
        Observable.CombineLatest(
            rankedService.RankedState,
            rankedService.RankedConfig,
            leaderboardService.IsVisible,
            leaderboardService.LeaderboardRankings,
            (state, config, hasLeaderboard, rankings) =>
                new RankedButtonModel(state, config, hasLeaderboard ? rankings : null)
                {
                    OnPressed = () => navigationService.Open(Routes.RankedRewards),
                }
        );

    public async Task RefreshLeaderboardPosition()
    {
        // A failed load is logged here, so awaiting callers see the task complete normally.
        try
        {
            var config = await rankedService.RankedConfig.FirstValue();
            await leaderboardService.RefreshLeaderboardRanking(config?.DisplayLeaderboard?.Id);
        }
        catch (Exception exception)
        {
            GameLogger.Error(exception);
        }
    }

    public void OpenLeaderboard() =>
        navigationService.Open(
            Routes.Leaderboard,
            new()
            {
                [Consts.NavigationParams.LeaderboardId] = rankedService.RankedConfig.Current()?.DisplayLeaderboard?.Id,
            }
        );
}
