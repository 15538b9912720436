using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Emotes;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Replay;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// Runs a match on screen. Every state from the server passes through here on its way to the match screen, and every
/// move of the player on its way to the server.
/// </summary>
public sealed partial class MatchLocationLoader : Component, ILocationLoader
{
    public Camera? matchUICamera;
    public MatchScreenViewModel? matchScreen;
    public DisplayEmotesViewModel? emotes;
    public PlayerInteractionsViewModel? playerInteractions;
    public MatchCardFullscreenViewModel? detailCardScreen;
    public NeverBeforeSeenFullscreenViewModel? neverBeforeSeenScreen;
    public ConfirmDialogViewModel? confirmSurrenderDialog;
    public ConfirmDialogSettings? confirmSurrenderSettings;

    /// <summary>The question for a lesson, in which there is nothing to lose.</summary>
    public ConfirmDialogSettings? leaveLessonSettings;

    /// <summary>What the player can open over the board. The match's end closes it, and so does a lesson that goes on.</summary>
    public List<SceneObject> dialogs = [];
    public Curve abilityComboSpeedCurve = Curve.Constant(1);
    public List<SceneObject> hideableUIObjects = [];
    public List<SceneObject> hideableHandObjects = [];
    public LocalisedString? playOneCardString;
    public List<AfterMatchTimelineSequence> afterMatchTimelineSequences = [];
    public SoundEvent? gameStartAudio;

    /// <summary>Set while a full-screen card is open in the tutorial.</summary>
    public SoundState? enterState;
    public SoundState? exitState;

    [Inject]
    ICameraService cameraService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IReplayService replayService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IGameLocationService gameLocationService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    Container container = null!;

    readonly BehaviorSubject<float?> loadingProgress = new(null);
    readonly CompositeDisposable disposables = [];
    CancellationTokenSource cancellationTokenSource = new();

    int playerIndex = -1;
    int opponentIndex = -1;
    string? matchId;
    TutorialStages stages = null!;
    PlannedTurn plan = null!;

    public IObservable<float?> LoadingProgress => loadingProgress;
    public IObservable<LocalisedString?>? LoadingText => null;

    public Task NavigateAway(Uri url, Parameters? parameters, bool isPopup)
    {
        loadingSpinnerOverlay.AllowShow(true);
        cancellationTokenSource.Cancel();
        BaseDialogueSystem.GlobalDismiss();
        return Task.CompletedTask;
    }

    public void OnLoaded(Uri url, Parameters? parameters)
    {
        navigationService.DeleteHistoryExceptCurrent();
        metricsService.StopFirstLoadTimer();
        metricsService.StopMatchmakingTimer();
        navigationService.ForgetCurrent();
    }

    public void OnFocusGained() { }

    public void OnFocusLost() { }

    public void OnError(Exception ex)
    {
        if (ex is not LoaderException failure || failure.SourceLoader == this)
            HandleError(ex);
    }

    protected override void OnDestroyed()
    {
        Stop();
        matchService.SetDeltaStoreActive(false).Forget();
        if (matchUICamera is not null)
            cameraService.DeactivateUICamera(matchUICamera);
        RemoveFtueResult();
    }

    void HandleError(Exception ex)
    {
        DisconnectFromGame();
        if (!testMode)
        {
            ReturnToFrontend();
            errorService.ReportException(ex);
        }

        Stop();
    }

    /// <summary>Ends the state loop and every subscription of this visit.</summary>
    void Stop()
    {
        cancellationTokenSource.Cancel();
        disposables.Clear();
        detailCardUpdates.Disposable = null;
    }
}
