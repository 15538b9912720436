using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The way from any play button into matchmaking.</summary>
public static class MatchmakingNavigation
{
    public static void OpenMatchmaking(this INavigationService navigationService, MatchMakingOptions options) =>
        navigationService.PushState(
            Routes.Matchmaking,
            new() { [NavigationParams.MatchMakingOptions] = options, [NavigationParams.ShowLoadingScreen] = false }
        );
}
