using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The ways into matchmaking and the tutorial's match.</summary>
public static class MatchmakingNavigation
{
    public static void OpenMatchmaking(this INavigationService navigationService, MatchMakingOptions options) =>
        navigationService.PushState(
            Routes.Matchmaking,
            new() { [NavigationParams.MatchMakingOptions] = options, [NavigationParams.ShowLoadingScreen] = false }
        );

    /// <summary>Shows the tutorial's match, in place of any other that is on screen. Its way out leads to the hub.</summary>
    public static void OpenTutorialMatch(
        this INavigationService navigationService,
        LoadingScreenOptions? loadingScreen = null
    ) =>
        navigationService.PushState(
            Routes.Match,
            new()
            {
                [NavigationParams.ReturnURL] = Routes.Frontend,
                [NavigationParams.IsFtue] = true,
                [NavigationParams.ForceReload] = true,
                [NavigationParams.LoadingScreenOptions] = loadingScreen,
            }
        );

    /// <summary>Says of a lesson that cannot begin that there is no match.</summary>
    public static async Task OrNoMatch(this Task beginning)
    {
        try
        {
            await beginning;
        }
        catch (Exception exception) when (exception is not (OperationCanceledException or AlreadyInMatch))
        {
            throw new MatchMakingDisconnect(exception);
        }
    }
}
