using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Emotes;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// Brings the player into a match, and puts together what runs it: the planned turn, the states that wait for the
/// screen, the loop that shows them, and the controls.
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

    /// <summary>The question once the match goes on on another device.</summary>
    public ConfirmDialogSettings? otherDeviceSettings;

    /// <summary>What the player can open over the board, and the match's end closes.</summary>
    public List<SceneObject> dialogs = [];
    public Curve abilityComboSpeedCurve = Curve.Constant(1);
    public List<SceneObject> hideableUIObjects = [];
    public List<SceneObject> hideableHandObjects = [];
    public LocalisedString? playOneCardString;
    public List<AfterMatchTimelineSequence> afterMatchTimelineSequences = [];
    public SoundEvent? gameStartAudio;

    /// <summary>The loading screen's background as the player leaves for the outcome.</summary>
    public ITemplate<ISceneNode>? wayToOutcome;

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
    IMetricsService metricsService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    MatchArt art = null!;

    [Inject]
    Container container = null!;

    readonly BehaviorSubject<float?> loadingProgress = new(null);

    /// <summary>What is on screen, or moving there.</summary>
    readonly BehaviorSubject<GameModel?> shown = new(null);

    /// <summary>Everything that lasts until the player leaves: the state loop, and what listens to the match.</summary>
    CompositeDisposable visit = [];
    CancellationTokenSource cancellationTokenSource = new();
    TaskCompletionSource entered = new();
    RoundTimer rounds = null!;
    MatchExit exit = null!;
    StatePacing pacing = null!;
    MatchStateQueue states = null!;
    MatchStateLoop loop = null!;

    public IObservable<float?> LoadingProgress => loadingProgress;
    public IObservable<LocalisedString?>? LoadingText => null;

    /// <summary>The match as the screen shows it, or is about to once its effects have played out.</summary>
    public GameModel? CurrentModel => shown.Value;

    /// <summary>Whether the screen has shown everything that there is to show.</summary>
    public bool IsIdle => CurrentModel is not null && !states.Waiting.Any() && !loop.IsShowing;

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
        entered.TrySetResult();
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
        visit.Dispose();
        matchService.SetDeltaStoreActive(false).Forget();
        if (matchUICamera is not null)
            cameraService.DeactivateUICamera(matchUICamera);
    }

    void HandleError(Exception ex)
    {
        // The player is already on the way out, and knows why.
        if (ex.InnerException is OperationCanceledException)
            return;

        exit.DisconnectFromGame();
        if (!testMode)
        {
            exit.ReturnToFrontend();
            errorService.ReportException(ex);
        }

        visit.Dispose();
    }

    /// <summary>A state of the game that waits to be shown, with what the player was doing then.</summary>
    public readonly record struct MatchState(GameState GameState, InputState InputState);
}
