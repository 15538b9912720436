using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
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

    /// <summary>Says of a lesson that cannot begin that there is no match.</summary>
    public static async Task OrNoMatch(this Task beginning)
    {
        try
        {
            await beginning;
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            throw new MatchMakingDisconnect(exception);
        }
    }

    /// <summary>Gets the player back into a match that they had been taken out of. False if there is none.</summary>
    public static async Task<bool> TryReturnToMatch(
        this INavigationService navigationService,
        INakamaConnection nakamaConnection,
        IMatchService matchService,
        CancellationToken visit,
        string returnUrl = Routes.Frontend
    )
    {
        switch (await nakamaConnection.TryRejoinMatches(visit))
        {
            case RejoinOutcome.NoMatch:
                return false;
            case RejoinOutcome.Unanswered:
                throw new NoConnectionException();
            case RejoinOutcome.Refused:
                throw new SomethingWentWrong();
            case RejoinOutcome.Rejoined:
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
                break;
        }

        return true;
    }
}
