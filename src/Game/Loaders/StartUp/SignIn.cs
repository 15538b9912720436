/*
 * Signs the player in, either silently with the device's account or by a choice made on the
 * screen, and publishes the state that the screen draws. TryAutoLogin comes first; if HasAccount
 * is still false, LetPlayerChoose waits while the buttons built in CreateAccountRetrievalModel
 * start logins through Run. Both paths share HasAccount, which a successful login sets and nothing
 * clears.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What the start screen shows of a sign-in.</summary>
enum SignInState
{
    Idle,
    Choosing,
    InProgress,
    Failed,
}

/// <summary>The way into an account: this device's own without a word, or what the player chooses on the start screen.</summary>
sealed class SignIn(IGeneralLoginService generalLoginService, IErrorService errorService) : IDisposable
{
    readonly ReactiveProperty<SignInState> state = new();
    readonly LatestRun login = new();

    public bool HasAccount { get; private set; }
    public IObservable<SignInState> State => state;
    public IObservable<AccountRetrievalModel> Choices =>
        generalLoginService.PlatformLoginButtonModel.Select(CreateAccountRetrievalModel);

    public async Task TryAutoLogin(CancellationToken token)
    {
        state.Value = SignInState.Idle;
        try
        {
            // The caller's token is used here, so CancelLogin does not touch the automatic login.
            await UseDeviceId(create: false, token);
        }
        catch (AuthenticationError)
        {
            // This device has no account yet, so the player will choose.
        }
    }

    public async Task LetPlayerChoose(CancellationToken token)
    {
        state.Value = SignInState.Choosing;
        // A failed or cancelled login leaves this waiting, so the player can try again until one
        // succeeds.
        await Wait.Until(() => HasAccount, token);
        state.Value = SignInState.Idle;
    }

    public void CancelLogin()
    {
        // Run only logs the cancellation and leaves the state alone, so Choosing stands. With no
        // login running, this just closes the failure popup.
        login.Cancel();
        state.Value = SignInState.Choosing;
    }

    public void Dispose() => login.Cancel();

    AccountRetrievalModel CreateAccountRetrievalModel(PlatformLoginButtonModel? platformButton)
    {
        platformButton?.OnPressed = () => Run(UsePlatformLogin, "Login cancelled by user").Forget();
        return new()
        {
            ShowPlatformLogins = platformButton is not null,
            PlatformLoginButtonContainerModel = new(platformButton, loggingIn: false),
            OnNewPlayerPressed = () =>
                Run(token => UseDeviceId(create: true, token), "Device login cancelled by user").Forget(),
        };
    }

    /// <summary>
    /// On success the state stays InProgress until LetPlayerChoose sees HasAccount and sets Idle.
    /// </summary>
    async Task Run(Func<CancellationToken, Task> method, string cancelledMessage)
    {
        state.Value = SignInState.InProgress;
        try
        {
            await method(login.Begin());
        }
        catch (OperationCanceledException)
        {
            GameLogger.Error(cancelledMessage);
        }
        catch (Exception exception)
        {
            // Another attempt does no harm, even if this one has reached the server.
            var reason = exception is NoAnswer ? new ServerConnectionFailed(inner: exception) : exception;
            // Not awaited, so the failed state shows without waiting for the report to be
            // dismissed.
            _ = errorService.ReportException(reason);
            state.Value = SignInState.Failed;
        }
    }

    async Task UseDeviceId(bool create, CancellationToken token)
    {
        // Cancelling ends only this wait, as the login itself is not given the token; HasAccount
        // then stays unset.
        await generalLoginService.LoginWithDevice(create).ConvertExceptions().WaitAsync(token);
        GameLogger.Info("logged in with device id");
        HasAccount = true;
    }

    async Task UsePlatformLogin(CancellationToken token)
    {
        await generalLoginService.LoginWithPlatform(silent: false, create: true).ConvertExceptions().WaitAsync(token);
        GameLogger.Info("logged in with platform login");
        HasAccount = true;
    }
}
