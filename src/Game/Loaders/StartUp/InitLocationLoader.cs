/*
 * Takes the player from launch to the game's first screen. BeforeLoad reads the local data;
 * AfterLoad starts StartUp in the background and holds the navigation until the automatic sign-in
 * is over or a failure is being shown. StartUp then goes on by itself through server checks,
 * sign-in, account data, permissions, downloads and the first screen, in that order. Its steps
 * mostly run through PersistentSteps, which repeats a failed one, so they must bear being run
 * again. The screen is drawn from statusText and SignIn's streams, and destroying the loader
 * cancels the run.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UserAcquisition;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The start screen's loader: checks the server, signs in, loads the account and opens the first screen.</summary>
public sealed class InitLocationLoader : BaseScreenLocationLoader<InitScreenViewModel, InitScreenModel>
{
    const float PauseAfterDownload = 0.5f;

    public StatusStrings statusStrings;
    public LocalisedString? reconnectingToMatchLoadingString;
    public AssetLoadingBarOverlay? assetLoadingBarOverlay;
    public FrontendTimelineSequence? introTimelineSequence;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    IUserAcquisitionService userAcquisitionService = null!;

    [Inject]
    INotificationsService notificationsService = null!;

    [Inject]
    IGeneralLoginService generalLoginService = null!;

    [Inject]
    IDeviceScalingService deviceScalingService = null!;

    [Inject]
    IMiscAccountDataService miscAccountDataService = null!;

    [Inject]
    IMatchmakingService matchmakingService = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IAudioService audioService = null!;

    /// <summary>
    /// Null means that no text is shown and the player may act; a text blocks input and brings the
    /// spinner, as CreateScreenModel derives both from it.
    /// </summary>
    readonly ReactiveProperty<LocalisedString?> statusText = new();
    readonly LatestRun startUp = new();

    StartUpProgress progress = null!;
    ServerGate server = null!;
    PersistentSteps steps = null!;
    SignIn signIn = null!;
    PermissionPopups permissionPopups = null!;
    AccountFetch accountFetch = null!;
    FirstScreen firstScreen = null!;
    /// <summary>
    /// AfterLoad polls this and returns once it is false. A failure or the end of the automatic
    /// sign-in clears it, and a successful retry does not set it again.
    /// </summary>
    bool holdsNavigation;

    public override IObservable<LocalisedString?> LoadingText => statusText;

    protected override float? CustomTimeout => 60;

    /// <summary>
    /// Lifts the ban that BeforeLoad puts on the overlay, so that it can show again once this
    /// screen is left.
    /// </summary>
    public override Task NavigateAway(Uri url, Parameters? parameters, bool isPopup)
    {
        loadingSpinnerOverlay.AllowShow(true);
        return Task.CompletedTask;
    }

    protected override Task BeforeLoad(Parameters? parameters)
    {
        // This screen has a spinner of its own, so the shared overlay is kept away until
        // NavigateAway.
        loadingSpinnerOverlay.AllowShow(false);
        // SignInAutomatically depends on this data, as it reads ManualLogin from the same service.
        return localGameDataService.Load().FirstValue();
    }

    /// <summary>
    /// CombineLatest gives its first model once all three streams have a value, so the screen's
    /// model waits for the first sign-in choices.
    /// </summary>
    protected override Task<IObservable<InitScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<InitScreenModel>?>(
            Observable.CombineLatest(statusText, signIn.State, signIn.Choices, CreateScreenModel)
        );

    protected override Task AfterLoad(Parameters? parameters)
    {
        // Set before StartUp is called, because StartUp runs at once up to its first unfinished
        // wait, and setting the flag later could undo its clearing.
        holdsNavigation = true;

        // Not before the saved settings are loaded: they may ask for silence.
        audioService.StartMusicAndAmbience(AudioSection.Init);

        // The navigation's time limit is for the server's answers, not for the player's.
        steps
            .IsInterrupted.Where(interrupted => interrupted)
            .Subscribe(_ => holdsNavigation = false)
            .AddTo(Disposables);
        // Not awaited: the navigation ends when the flag falls, while account loading, permissions
        // and downloads go on after it.
        StartUp(startUp.Begin()).Forget();
        return Wait.While(() => holdsNavigation, DestroyToken);
    }

    protected override void OnDestroyed()
    {
        audioService.StopMusicAndAmbience(AudioSection.Init);
        // StartUp stops at its next check of the token; a step already under way is not broken off
        // unless it takes the token itself.
        startUp.Cancel();
    }

    /// <summary>
    /// The progress object comes first, since the permission prompts and the first screen are built
    /// with it and report to the same one. SignIn is tied to this object's life, so that a login
    /// still running is cancelled with it.
    /// </summary>
    [Inject]
    void Initialise(Container container)
    {
        progress = container.Create<StartUpProgress>();
        server = container.Create<ServerGate>();
        steps = container.Create<PersistentSteps>();
        signIn = container.Create<SignIn>().AddTo(this);
        permissionPopups = container.Create<PermissionPopups>(progress);
        accountFetch = container.Create<AccountFetch>();
        firstScreen = container.Create<FirstScreen>(progress);
    }

    /// <summary>
    /// With no status and the state Choosing, input is free, the spinner is off and the account
    /// choice is required. Pressing a login moves the state to InProgress, which brings the
    /// progress popup, and its cancel button leads back to Choosing.
    /// </summary>
    InitScreenModel CreateScreenModel(LocalisedString? status, SignInState state, AccountRetrievalModel choices) =>
        new()
        {
            StatusText = status,
            DisableInput = status is not null,
            ShowSpinner = status is not null,
            AccountRequired = state == SignInState.Choosing,
            AccountRetrievalModel = choices,
            LoginStatusModel = new()
            {
                IsLoginFailed = state == SignInState.Failed,
                OnCancelPressed = signIn.CancelLogin,
                OnClosePressed = signIn.CancelLogin,
            },
            ShowLoginInProgressPopup = state == SignInState.InProgress,
            ShowLoginFailedPopup = state == SignInState.Failed,
        };

    async Task StartUp(CancellationToken token)
    {
        statusText.Value = statusStrings.ProfileLoggingIn;
        await steps.Run(InitialiseAttribution, token);
        await CheckServer(token);
        await steps.Run(() => SignInAutomatically(token), token);

        // From here the start may wait for the player's choice for as long as it takes, which the
        // navigation must not do.
        holdsNavigation = false;
        await Loading(token);
    }

    /// <summary>
    /// Each steps.Run call is a retry unit of its own: a failed step is repeated alone, without the
    /// ones before it.
    /// </summary>
    async Task Loading(CancellationToken token)
    {
        await WaitForAccount(token);

        statusText.Value = statusStrings.ProfileLoading;
        await steps.Run(LoadInitialAccountData, token);
        await steps.Run(permissionPopups.Display, token);
        await steps.Run(LoadingStepDownloadRequiredUpdates, token);

        statusText.Value = statusStrings.ProfileLoading;
        await steps.Run(LoadingStepFetchAccountData, token);

        // While this is set, SignInAutomatically logs out of the platform and leaves the choice to
        // the player, so it is cleared only when the account data has loaded.
        localGameDataService.ManualLogin = false;
        statusText.Value = statusStrings.ProfileLoaded;
        await steps.Run(() => firstScreen.Open(introTimelineSequence, reconnectingToMatchLoadingString), token);
        progress.Reach(FirstBootStage.Finished, "finished_boot");
    }

    async Task InitialiseAttribution()
    {
        await userAcquisitionService.Initialise();
        notificationsService.FetchFirebaseToken();
        progress.Reach(FirstBootStage.InitialisedUserAcquisition, "user_acquisition_initialised");
    }

    async Task CheckServer(CancellationToken token)
    {
        // Not wrapped in a step, as it logs its own failures and lets the start go on with the
        // settings unchanged.
        await server.FetchSettingsConfig();
        progress.Track("fetched_settings_config");

        // A refusal is a returned value here, not a thrown one: Pass shows it and polls until the
        // server admits the game, whereas a failed request is reported and tried again.
        await steps.Pass(server.CheckMaintenance, token);
        progress.Track("passed_maintenance_mode");

        await steps.Pass(() => server.CheckClientVersion(token), token);
        progress.Reach(FirstBootStage.CheckedClientVersion, "passed_version_check");
        progress.Track("logging_in");
    }

    /// <summary>
    /// Ends in one of three ways: signed in, left to the player's choice, or thrown to steps.Run.
    /// From the login itself, only a cancellation or a lost connection is thrown on.
    /// </summary>
    async Task SignInAutomatically(CancellationToken token)
    {
        if (localGameDataService.ManualLogin)
        {
            await generalLoginService.PlatformLogOut();
            return;
        }

        try
        {
            await signIn.TryAutoLogin(token);
        }
        catch (Exception exception) when (exception is not OperationCanceledException && !exception.IsOffline())
        {
            // Not tried again, as the player can still choose. After a lost line it is: they would take the choice of
            // "New player" for the loss of their account.
            await steps.Report(exception, token);
        }
    }

    async Task WaitForAccount(CancellationToken token)
    {
        if (!signIn.HasAccount)
        {
            progress.Track("account_required");
            statusText.Value = null;
            // Outside steps.Run, because SignIn reports a failed login itself and keeps the choice
            // open for another try.
            await signIn.LetPlayerChoose(token);
        }

        progress.Reach(FirstBootStage.LoginSuccessful, "logged_in");
    }

    async Task LoadInitialAccountData()
    {
        // Not awaited, and a failure is only logged, so scaling cannot hold up the start. The two
        // calls below are awaited, and a failure in either repeats the whole method.
        deviceScalingService.RefreshConfig().Forget(GameLogger.Exception);
        await miscAccountDataService.Load().FirstValue();
        await matchmakingService.GetMatchmakingConfig();
    }

    async Task LoadingStepDownloadRequiredUpdates()
    {
        statusText.Value = statusStrings.CheckingForUpdates;
        var download = assetDownloadService.SetGameStage(GameStage.Ftue, showInputBlocker: false);
        // Ends when the task is over or a size is known. If nothing needs downloading, the task
        // completes with the size at 0 and no bar is shown; a size of 5,000,000 ends the wait
        // early, so that the bar can follow the download.
        await Wait.Until(() => download.IsCompleted || assetDownloadService.RequiredUpdatesTotalSize > 0, DestroyToken);

        var size = assetDownloadService.RequiredUpdatesTotalSize;
        if (size > 0)
        {
            // Without a status the spinner goes, and the bar alone shows the progress.
            statusText.Value = null;
            assetLoadingBarOverlay?.ShowLoadingBar(
                Streams.Watch(() => assetDownloadService.RequiredUpdatesDownloaded),
                size
            );
        }

        // Throws if the download failed, so that steps.Run reports it and starts again from the
        // update check.
        await download;
        if (assetLoadingBarOverlay is not null)
            await assetLoadingBarOverlay.HideLoadingBarAsync(PauseAfterDownload);
        // With no event name given, Reach tracks the stage's own name.
        progress.Reach(FirstBootStage.RequiredUpdatesDownloaded);
    }

    /// <summary>
    /// Both fetches form one step: if the account details fail, the content is fetched again too.
    /// </summary>
    async Task LoadingStepFetchAccountData()
    {
        await accountFetch.GetContent();
        progress.Reach(FirstBootStage.CardDataInitialised);

        await accountFetch.GetAccountDetails();
        progress.Reach(FirstBootStage.NakamaAccountUpdated);
    }

    /// <summary>What the start screen says while the player waits.</summary>
    public readonly record struct StatusStrings(
        LocalisedString? ProfileLoggingIn,
        LocalisedString? ProfileLoading,
        LocalisedString? ProfileLoaded,
        LocalisedString? CheckingForUpdates
    );
}
