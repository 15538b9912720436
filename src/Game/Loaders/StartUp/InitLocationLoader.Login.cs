/*
 * Gets the player into an account, automatically or by choice. SignInAutomatically tries the
 * device's existing account unless manual login is set; WaitForAccount then offers the choice if
 * that gave none, and waits. The buttons go through SignIn, which tracks the attempt in
 * loginState. Only a successful login sets hasAccount, and that flag ends the wait.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class InitLocationLoader
{
    readonly ReactiveProperty<LoginState> loginState = new();
    /// <summary>
    /// Supplies the token of a player's login attempt, through which CancelLogin can end it.
    /// </summary>
    readonly LatestRun login = new();

    bool hasAccount;

    enum LoginState
    {
        /// <summary>
        /// Comes first because a new ReactiveProperty starts with the enum's zero value.
        /// </summary>
        Idle,
        Choosing,
        InProgress,
        Failed,
    }

    /// <summary>
    /// Manual login signs out of the platform and leaves hasAccount false, so WaitForAccount will
    /// show the choice.
    /// </summary>
    Task SignInAutomatically() =>
        localGameDataService.ManualLogin ? generalLoginService.PlatformLogOut() : TryAutoLogin();

    async Task TryAutoLogin()
    {
        loginState.Value = LoginState.Idle;
        try
        {
            await UseDeviceId(create: false, DestroyToken);
        }
        catch (AuthenticationError)
        {
            // This device has no account yet, so the player will choose.
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            await Report(exception, DestroyToken);
        }
    }

    /// <summary>
    /// A failed or cancelled attempt does not end this wait, so the player can try again until one
    /// succeeds.
    /// </summary>
    async Task WaitForAccount(CancellationToken token)
    {
        if (!hasAccount)
        {
            Track("account_required");
            statusText.Value = null;
            loginState.Value = LoginState.Choosing;
        }

        await Wait.Until(() => hasAccount, token);
        loginState.Value = LoginState.Idle;
        Reach(FirstBootStage.LoginSuccessful, "logged_in");
    }

    AccountRetrievalModel CreateAccountRetrievalModel(PlatformLoginButtonModel? platformButton)
    {
        platformButton?.OnPressed = () => SignIn(UsePlatformLogin, "Login cancelled by user").Forget();
        return new()
        {
            ShowPlatformLogins = platformButton is not null,
            PlatformLoginButtonContainerModel = new(platformButton, loggingIn: false),
            OnNewPlayerPressed = () =>
                SignIn(token => UseDeviceId(create: true, token), "Device login cancelled by user").Forget(),
        };
    }

    async Task SignIn(Func<CancellationToken, Task> method, string cancelledMessage)
    {
        loginState.Value = LoginState.InProgress;
        try
        {
            await method(login.Begin());
        }
        catch (OperationCanceledException)
        {
            // The state is left alone here, as CancelLogin has already set it back to Choosing.
            GameLogger.Error(cancelledMessage);
        }
        catch (Exception exception)
        {
            _ = ErrorService.ReportException(exception);
            loginState.Value = LoginState.Failed;
        }
    }

    void CancelLogin()
    {
        login.Cancel();
        loginState.Value = LoginState.Choosing;
    }

    async Task UseDeviceId(bool create, CancellationToken token)
    {
        // Cancelling ends only the wait, not the login call itself. The exception skips the lines
        // below, so hasAccount stays unset.
        await generalLoginService.LoginWithDevice(create).ConvertExceptions().WaitAsync(token);
        GameLogger.Info("logged in with device id");
        hasAccount = true;
    }

    async Task UsePlatformLogin(CancellationToken token)
    {
        await generalLoginService.LoginWithPlatform(silent: false, create: true).ConvertExceptions().WaitAsync(token);
        GameLogger.Info("logged in with platform login");
        hasAccount = true;
    }
}
