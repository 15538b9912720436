using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The ways into matchmaking, the tutorial's match, and back into a match.</summary>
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

    /// <summary>Shows a match that the player had been taken out of, and has rejoined.</summary>
    public static void OpenRejoinedMatch(
        this INavigationService navigationService,
        IMatchService matchService,
        string returnUrl = Routes.Frontend
    ) =>
        navigationService.PushState(
            Routes.Match,
            new()
            {
                [NavigationParams.ReturnURL] = returnUrl,
                [NavigationParams.DisconnectedReconnection] = true,
                [NavigationParams.IsReplay] = matchService.IsReplay,
                [NavigationParams.TeamID] = matchService.GetUserTeam(),
            }
        );
}
