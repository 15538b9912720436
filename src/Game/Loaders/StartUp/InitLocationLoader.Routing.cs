/*
 * Picks the screen that the loader hands over to when start-up is done. OpenFirstScreen asks the
 * tutorial first, since it may restore its own history, start a waiting intro or need a match;
 * only then does OpenMainGame look for a match to rejoin, an outcome to show, or the hub.
 * Challenge events are refreshed before the intro plays or a screen opens, except when the
 * tutorial restored its progress.
 */
using QuillmoorGames.Velk.Game.Challenges;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class InitLocationLoader
{
    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IChallengeEventService challengeEventService = null!;

    [Inject]
    IPostMatchService postMatchService = null!;

    /// <summary>
    /// Expects the tutorial data to be fetched already, as its branches depend on the player's
    /// current step.
    /// </summary>
    async Task OpenFirstScreen()
    {
        // A tutorial step that was left half done restores its own history.
        if (await ftueService.CheckAndLoadProgress())
            return;
        Reach(FirstBootStage.CheckedFtueProgress);

        // A null sequence fails the pattern, so a start without an intro goes on to the next
        // cases.
        if (
            introTimelineSequence is { WaitingToPlay: true }
            && ftueService.CurrentFtueStep.Current() is { Match: not null }
        )
        {
            await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);
            introTimelineSequence.Play();
        }
        else if (ftueService.HasFtueMatch(out var stepId))
            await OpenTutorialMatch(stepId);
        else
            await OpenMainGame();
    }

    /// <summary>
    /// Creates the match before navigating, so the match screen never opens for one that could not
    /// be made. An error in any step is logged and ends in the hub.
    /// </summary>
    async Task OpenTutorialMatch(string stepId)
    {
        try
        {
            await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);
            await ftueService.PlayFtueMatchFromStepId(stepId).ConvertExceptions();
            ftueService.SendFtueAnalytic("ftue_intro_sequence", "ftue_match_created");
            // The return address leads to the hub once the match is left, and the tutorial flag
            // tells the match screen what it is opening.
            NavigationService.PushState(
                Routes.Match,
                new()
                {
                    [NavigationParams.ReturnURL] = Routes.Frontend,
                    [NavigationParams.IsFtue] = true,
                    [NavigationParams.LoadingScreenOptions] = new LoadingScreenOptions { ShowSpinner = true },
                }
            );
        }
        catch (Exception exception)
        {
            GameLogger.Exception(exception);
            NavigationService.PushState(Routes.Frontend);
        }
    }

    /// <summary>
    /// Waits for the main game's assets before any of its screens opens. Errors are not caught here
    /// and reach the caller.
    /// </summary>
    async Task OpenMainGame()
    {
        await assetDownloadService.SetGameStage(GameStage.MainGame, showInputBlocker: false);

        // Or the hub would know of no finished task until their screen had been opened.
        await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);

        // Only the Rejoined outcome opens the match; every other one falls through to the
        // post-match check and then to the hub.
        if (await nakamaConnection.TryRejoinMatches() == RejoinOutcome.Rejoined)
        {
            NavigationService.PushState(
                Routes.Match,
                new()
                {
                    [NavigationParams.LoadingScreenOptions] = new LoadingScreenOptions
                    {
                        LoadingText = reconnectingToMatchLoadingString,
                        ShowSpinner = true,
                    },
                    [NavigationParams.Reconnecting] = true,
                }
            );
        }
        else if (postMatchService.CheckForPostMatches(out var postMatch))
            postMatch.Navigate(NavigationService);
        else
            NavigationService.PushState(Routes.Frontend);
    }
}
