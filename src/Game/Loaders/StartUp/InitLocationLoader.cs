using Games.Quillmoor.Navigation;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UserAcquisition;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The start screen's loader: checks the server, signs in, loads the account and opens the first screen.</summary>
public sealed partial class InitLocationLoader : BaseScreenLocationLoader<InitScreenViewModel, InitScreenModel>
{
    static readonly TimeSpan RetryDelay = TimeSpan.FromMilliseconds(500);

    public StatusStrings statusStrings;
    public LocalisedString? reconnectingToMatchLoadingString;
    public AssetLoadingBarOverlay? assetLoadingBarOverlay;
    public FrontendTimelineSequence? introTimelineSequence;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    IGeneralLoginService generalLoginService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IFirstBootService firstBootService = null!;

    [Inject]
    IUserAcquisitionService userAcquisitionService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    readonly ReactiveProperty<LocalisedString?> statusText = new();
    readonly LatestRun startUp = new();

    bool holdsNavigation;

    public override IObservable<LocalisedString?> LoadingText => statusText;

    protected override float? CustomTimeout => 60;

    public override Task NavigateAway(Uri url, Parameters? parameters, bool isPopup)
    {
        loadingSpinnerOverlay.AllowShow(true);
        return Task.CompletedTask;
    }

    protected override Task BeforeLoad(Parameters? parameters)
    {
        loadingSpinnerOverlay.AllowShow(false);
        return localGameDataService.Load().FirstValue();
    }

    protected override Task<IObservable<InitScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<InitScreenModel>?>(
            Observable.CombineLatest(
                statusText,
                loginState,
                generalLoginService.PlatformLoginButtonModel,
                CreateScreenModel
            )
        );

    protected override Task AfterLoad(Parameters? parameters)
    {
        holdsNavigation = true;
        StartUp(startUp.Begin()).Forget();
        return Wait.While(() => holdsNavigation, DestroyToken);
    }

    protected override void OnDestroyed()
    {
        startUp.Cancel();
        login.Cancel();
    }

    InitScreenModel CreateScreenModel(
        LocalisedString? status,
        LoginState state,
        PlatformLoginButtonModel? platformButton
    ) =>
        new()
        {
            StatusText = status,
            DisableInput = status is not null,
            ShowSpinner = status is not null,
            AccountRequired = state == LoginState.Choosing,
            AccountRetrievalModel = CreateAccountRetrievalModel(platformButton),
            LoginStatusModel = new()
            {
                IsLoginFailed = state == LoginState.Failed,
                OnCancelPressed = CancelLogin,
                OnClosePressed = CancelLogin,
            },
            ShowLoginInProgressPopup = state == LoginState.InProgress,
            ShowLoginFailedPopup = state == LoginState.Failed,
        };

    async Task StartUp(CancellationToken token)
    {
        statusText.Value = statusStrings.ProfileLoggingIn;
        await Persist(InitialiseAttribution, token);
        await CheckServer(token);
        await Persist(SignInAutomatically, token);

        holdsNavigation = false;
        await Loading(token);
    }

    async Task Loading(CancellationToken token)
    {
        await WaitForAccount(token);

        statusText.Value = statusStrings.ProfileLoading;
        await Persist(LoadInitialAccountData, token);
        await Persist(LoadingStepDisplayPermissionPopups, token);
        await Persist(LoadingStepDownloadRequiredUpdates, token);

        statusText.Value = statusStrings.ProfileLoading;
        await Persist(LoadingStepFetchAccountData, token);

        localGameDataService.ManualLogin = false;
        statusText.Value = statusStrings.ProfileLoaded;
        await Persist(OpenFirstScreen, token);
        Reach(FirstBootStage.Finished, "finished_boot");
    }

    /// <summary>Runs a step until it succeeds. The player sees each failure, and dismissing it tries again.</summary>
    async Task Persist(Func<Task> step, CancellationToken token)
    {
        while (true)
        {
            token.ThrowIfCancellationRequested();
            try
            {
                await step();
                return;
            }
            catch (Exception exception) when (!token.IsCancellationRequested)
            {
                await Report(Network.Utils.ConvertException(exception), token);
                // A filtered error counts as dismissed at once.
                await Wait.For(RetryDelay, token);
            }
        }
    }

    async Task Report(Exception exception, CancellationToken token)
    {
        // Nothing that the player did hangs on the answer.
        if (exception is NoAnswer)
            exception = new ServerConnectionFailed(inner: exception);

        // The navigation's time limit is for the server's answers, not for the player's.
        holdsNavigation = false;

        var status = statusText.Value;
        statusText.Value = null;
        var dismissal = ErrorService.ReportException(exception).FirstValue(token);
        if (exception is NoConnectionException or ServerConnectionFailed)
        {
            // A line that works again lets the player in without a click.
            await Task.WhenAny(dismissal, WaitForServer(token));
            ErrorService.DismissError(((ClientException)exception).ErrorInstance);
        }

        await dismissal;
        statusText.Value = status;
    }

    void Track(string attributionEvent) => userAcquisitionService.TrackFirebaseEvent(attributionEvent);

    void Reach(string firstBootStage, string? attributionEvent = null)
    {
        firstBootService.CompleteStage(firstBootStage);
        Track(attributionEvent ?? firstBootStage);
    }

    /// <summary>What the start screen says while the player waits.</summary>
    public readonly record struct StatusStrings(
        LocalisedString? ProfileLoggingIn,
        LocalisedString? ProfileLoading,
        LocalisedString? ProfileLoaded,
        LocalisedString? CheckingForUpdates
    );
}
