using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

public sealed partial class FrontendTimelineSequence
{
    static readonly TimeSpan ConnectionWaitTime = TimeSpan.FromSeconds(5);

    public string? matchFoundAnalyticStep;

    /// <summary>The background of the loading screen on the way to the match.</summary>
    public ITemplate<ISceneNode>? loadingScreenAfterPlayTemplate;

    /// <summary>Falls over whatever the player saw last, while the match that follows is made.</summary>
    public SceneObject? dusk;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    MatchArt art = null!;

    FtueStep? currentFtueStep;

    /// <summary>Fetches what the match shows first. For a timeline to call ahead of its end, which does so at the latest.</summary>
    public void PreloadScene()
    {
        if (string.IsNullOrEmpty(currentFtueStep?.Match))
        {
            GameLogger.Info("No match to preload!");
            return;
        }

        sceneNavigator.PreloadScene(Routes.Match);
        deckService.SelectedDeck.Current()?.Deck.Cards.ForEach(art.Fetch);
        art.FetchTable(FtueService.GetFtueMatch(currentFtueStep.Match)?.Location?.Id);
    }

    /// <summary>Opens the tutorial match that follows this cut-scene; false when none does.</summary>
    async Task<bool> CheckForFtueMatch()
    {
        // The start screen shows its own spinner instead, and is covered by now.
        loadingSpinnerOverlay.AllowShow(true);
        await WaitForConnection();
        if (
            !FtueService.HasFtueMatch(out var stepId)
            || FtueService.GetFtueStep(stepId)?.FrontendTimelineSequence != id
        )
            return false;

        dusk?.SetActive(true);
        PreloadScene();
        await FtueService.PlayFtueMatchFromStepId(stepId).OrNoMatch();

        // What is about to leave would otherwise be held in sight.
        if (!skipped)
            await playableDirector.WaitUntilFinished(token: DestroyToken);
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
}
