/*
 * Builds the hub's play area from the selected deck and the modes on offer, and decides what a
 * press on it does. CreatePlayArea closes over the matchmaking options and hands them to Play,
 * which tries the forced address, then the tutorial's match, then matchmaking. Play reads only the
 * address that FollowForcedNavigation stored last, so that method has to be called again whenever
 * the tutorial's step changes.
 */
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class FrontendLocationLoader
{
    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    readonly GameModeInfo gameModeInfo = new();

    string? forcedNavigationUrl;
    bool transitioningToMatchmaking;

    LocationPlayAreaModel CreatePlayArea(DeckInfo? deck, List<GameMode> gameModes, bool connected)
    {
        var options = gameModeInfo.CreateMatchMakingOptions(deck, gameModes);
        var isValid = deck?.IsValid(gameModeInfo.GameMode) == true;
        return new(marker: null)
        {
            CanPlay = isValid && connected && options is not null,
            DeckInvalid = !isValid,
            OnPlayPressed = options is null ? null : () => Play(options),
        };
    }

    /// <summary>
    /// The path is compared when this is called, not when the button is pressed. A null step, or
    /// one meant for another path, clears the address stored before.
    /// </summary>
    void FollowForcedNavigation(FtueStep? step) =>
        forcedNavigationUrl =
            step?.FtueForceNavigation is { } forced && forced.FromPath == Url?.AbsolutePath ? forced.ToPath : null;

    void Play(MatchMakingOptions options)
    {
        if (BaseTimelineSequence.IsPlaying || loadingSpinnerOverlay.Counter.Value > 0 || transitioningToMatchmaking)
            return;

        if (forcedNavigationUrl is not null)
        {
            NavigationService.PushState(forcedNavigationUrl, new() { [NavigationParams.IsPopup] = true });
            return;
        }

        // Set before either way into a match, so that a second press returns at the check above.
        // PlayFtueMatch clears it when the start fails, and the button works again.
        transitioningToMatchmaking = true;
        if (
            ftueService.HasFtueMatch(out var stepId)
            && ftueService.GetFtueMatchFromStepId(stepId) is { ShouldShowMatchmaking: false }
        )
        {
            PlayFtueMatch(stepId).Forget();
            return;
        }

        metricsService.StartMatchmakingTimer(GameMode.Ranked);
        NavigationService.OpenMatchmaking(options);
    }

    async Task PlayFtueMatch(string stepId)
    {
        try
        {
            await ftueService.PlayFtueMatchFromStepId(stepId).ConvertExceptions();
            NavigationService.PushState(
                Routes.Match,
                new() { [NavigationParams.ReturnURL] = Routes.Frontend, [NavigationParams.IsFtue] = true }
            );
        }
        catch (Exception exception)
        {
            transitioningToMatchmaking = false;
            GameLogger.Exception(exception);
        }
    }
}
