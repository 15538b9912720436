using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

public sealed partial class FrontendTimelineSequence
{
    static readonly TimeSpan ConnectionWaitTime = TimeSpan.FromSeconds(5);

    public string? matchFoundAnalyticStep;

    /// <summary>The background of the loading screen on the way to the match.</summary>
    public ITemplate<ISceneNode>? loadingScreenAfterPlayTemplate;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    FtueStep? currentFtueStep;

    /// <summary>For a timeline to call ahead of its end.</summary>
    public void PreloadScene()
    {
        if (string.IsNullOrEmpty(currentFtueStep?.Match))
            GameLogger.Info("No match to preload!");
        else
            sceneNavigator.PreloadScene(Routes.Match);
    }

    /// <summary>Opens the tutorial match that follows this cut-scene; false when none does.</summary>
    async Task<bool> CheckForFtueMatch()
    {
        await WaitForConnection();
        if (
            !FtueService.HasFtueMatch(out var stepId)
            || FtueService.GetFtueStep(stepId)?.FrontendTimelineSequence != id
        )
            return false;

        await CreateMatch(stepId);
        SendAnalytic(matchFoundAnalyticStep);
        FtueService.SendFtueAnalytic("ftue_intro_sequence", "ftue_match_created");
        navigationService.OpenTutorialMatch(
            new LoadingScreenOptions { BackgroundTemplate = loadingScreenAfterPlayTemplate, ShowSpinner = true }
        );
        return true;
    }

    async Task WaitForConnection()
    {
        try
        {
            await nakamaConnection.Connected.Where(connected => connected).FirstValue().Timeout(ConnectionWaitTime);
        }
        catch (TimeoutException exception)
        {
            throw new MatchMakingDisconnectNoInternet(exception);
        }
    }

    async Task CreateMatch(string stepId)
    {
        try
        {
            await FtueService.PlayFtueMatchFromStepId(stepId).ConvertExceptions();
        }
        catch (Exception exception)
        {
            throw new MatchMakingDisconnect(exception);
        }
    }
}
