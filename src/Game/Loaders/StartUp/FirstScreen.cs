/*
 * Decides which screen follows the start-up and opens it. Open tries the cases in a fixed order:
 * restored tutorial progress, an intro that waits to play, a tutorial match, and last the main
 * game. OpenMainGame in turn prefers a running match to the outcome of a finished one, and that to
 * the hub. Challenge events are refreshed on each path except that of restored progress.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Leads from the start screen to where the player left off: in the tutorial, a match, its outcome, or the hub.</summary>
sealed class FirstScreen(
    IFtueService ftueService,
    IChallengeEventService challengeEventService,
    IPostMatchService postMatchService,
    IAssetDownloadService assetDownloadService,
    INakamaConnection nakamaConnection,
    INavigationService navigationService,
    StartUpProgress progress
)
{
    /// <summary>
    /// Returns early when progress was restored, since navigating again would replace the history
    /// just set up; the stage is then not reached either.
    /// </summary>
    public async Task Open(FrontendTimelineSequence? intro, LocalisedString? reconnectingText)
    {
        // A tutorial step that was left half done restores its own history.
        if (await ftueService.CheckAndLoadProgress())
            return;
        progress.Reach(FirstBootStage.CheckedFtueProgress);

        // Both conditions are needed: an intro ready to play, and a current step that has a match.
        // Otherwise the step's match, if any, is opened directly.
        if (intro is { WaitingToPlay: true } && ftueService.CurrentFtueStep.Current() is { Match: not null })
        {
            await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);
            assetDownloadService.StartOptionalUpdatesDownload();
            intro.Play();
        }
        else if (ftueService.HasFtueMatch(out var stepId))
            await OpenTutorialMatch(stepId);
        else
            await OpenMainGame(reconnectingText);
    }

    async Task OpenTutorialMatch(string stepId)
    {
        // A failure, even of the challenge update, is logged and leads to the hub, so the player
        // is not left on the start screen.
        try
        {
            await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);
            await ftueService.PlayFtueMatchFromStepId(stepId).ConvertExceptions();
            ftueService.SendFtueAnalytic("ftue_intro_sequence", "ftue_match_created");
            navigationService.OpenTutorialMatch(new LoadingScreenOptions { ShowSpinner = true });
        }
        catch (Exception exception)
        {
            GameLogger.Exception(exception);
            navigationService.PushState(Routes.Frontend);
        }
    }

    /// <summary>
    /// Has no fallback of its own, unlike the tutorial: a failed download or refresh goes up to the
    /// caller of Open, and no screen is pushed.
    /// </summary>
    async Task OpenMainGame(LocalisedString? reconnectingText)
    {
        await assetDownloadService.SetGameStage(GameStage.MainGame, showInputBlocker: false);

        // Or the hub would know of no finished task until their screen had been opened.
        await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);

        // Comes before the post-match check, so a match still in play wins over the outcome of an
        // earlier one.
        if (await nakamaConnection.TryRejoinMatches() == RejoinOutcome.Rejoined)
        {
            navigationService.PushState(
                Routes.Match,
                new()
                {
                    [NavigationParams.LoadingScreenOptions] = new LoadingScreenOptions
                    {
                        LoadingText = reconnectingText,
                        ShowSpinner = true,
                    },
                    [NavigationParams.Reconnecting] = true,
                }
            );
        }
        else if (postMatchService.CheckForPostMatches(out var postMatch))
            postMatch.Navigate(navigationService);
        else
            navigationService.PushState(Routes.Frontend);
    }
}
