using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The ways from the hub into matchmaking, and back into a match.</summary>
public static class MatchmakingNavigation
{
    public static void OpenMatchmaking(this INavigationService navigationService, MatchMakingOptions options) =>
        navigationService.PushState(
            Routes.Matchmaking,
            new() { [NavigationParams.MatchMakingOptions] = options, [NavigationParams.ShowLoadingScreen] = false }
        );

    /// <summary>Shows a match that the player had been taken out of, and has rejoined.</summary>
    public static void OpenRejoinedMatch(this INavigationService navigationService, IMatchService matchService) =>
        navigationService.PushState(
            Routes.Match,
            new()
            {
                [NavigationParams.DisconnectedReconnection] = true,
                [NavigationParams.IsReplay] = matchService.IsReplay,
                [NavigationParams.TeamID] = matchService.GetUserTeam(),
            }
        );
}
