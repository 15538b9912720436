/*
 * Chooses the credential that each login, link or unlink sends to Nakama: a Google token, a native
 * Steam or Game Center proof, or the device id. The device methods go through SignInNatively,
 * whose null result selects the device id, and the platform methods go through EnsureLogin and
 * then TokenOf, which throw rather than return nothing. Swapping one credential for another links
 * the new one before it unlinks the old. A subscription made at injection keeps the button model
 * in step with the account.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Authentication;

/// <inheritdoc cref="IGeneralLoginService"/>
public sealed class GeneralLoginService : IGeneralLoginService, IDisposable
{
    /// <summary>
    /// The longest that a logout waits for the token to disappear, in seconds.
    /// </summary>
    const float LogOutSeconds = 3;

    /// <summary>
    /// Starts as null and stays so when no Google sign-in is bound, because Initialise then
    /// subscribes to nothing.
    /// </summary>
    readonly BehaviorSubject<PlatformLoginButtonModel?> platformLoginButtonModel = new(null);
    readonly CompositeDisposable disposables = [];

    [Inject(Optional = true, Id = IPlatformLoginService.Google)]
    IPlatformLoginService? googleLoginService = null;

    [Inject(Optional = true)]
    INativeLoginService? nativeLoginService = null;

    [Inject]
    IDebugService debugService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    public IObservable<PlatformLoginButtonModel?> PlatformLoginButtonModel => platformLoginButtonModel;

    public async Task LoginWithDevice(bool create)
    {
        var native = await SignInNatively();
        // Both are true only when Steam is bound but unavailable in a debug session. With no
        // native service bound, the device id is the normal route and nothing is logged.
        if (native is null && nativeLoginService is not null)
            GameLogger.Error(
                "Native login instead of device id was unavailable! However since debug we're continuing anyway..."
            );

        // A null service gives a null platform, which falls to the last arm and so to the device
        // id.
        await (
            native?.Platform switch
            {
                NativeLoginPlatform.Steam => nakamaConnection.AuthenticateWithSteam(native.IdToken, create),
                NativeLoginPlatform.GameCenter => nakamaConnection.AuthenticateWithGameCenter(
                    native.GameCenterLoginCredentials,
                    create
                ),
                _ => nakamaConnection.AuthenticateWithDevice(create),
            }
        );
    }

    public async Task LinkDevice()
    {
        var native = await SignInNatively();
        await (
            native?.Platform switch
            {
                NativeLoginPlatform.Steam => nakamaConnection.LinkWithSteam(native.IdToken),
                NativeLoginPlatform.GameCenter => nakamaConnection.LinkWithGameCenter(
                    native.GameCenterLoginCredentials
                ),
                _ => nakamaConnection.LinkWithDevice(),
            }
        );
    }

    public async Task UnlinkDevice()
    {
        // Steam that is unavailable in debug yields null here, so the device id is unlinked,
        // matching what LoginWithDevice and LinkDevice use in that case.
        if (nativeLoginService?.Platform == NativeLoginPlatform.Steam && await SignInNatively() is { } steam)
            await nakamaConnection.UnlinkSteam(steam.IdToken);
        else
            await nakamaConnection.UnlinkDevice();
    }

    public async Task LoginWithPlatform(bool silent, bool create)
    {
        // A failed sign-in or an empty token throws here, before the server is contacted.
        var token = await TokenOf(await EnsureLogin(silent));
        GameLogger.Info("Authenticating with the platform token");
        await nakamaConnection.AuthenticateWithGoogle(token, create);
        // Runs after authentication because the link is added to the account that has just been
        // logged in.
        await TryLinkDevice();
    }

    public async Task LinkPlatform(bool silent)
    {
        // Google is linked first, so a failure here leaves the device as a working credential.
        await nakamaConnection.LinkWithGoogle(await TokenOf(await EnsureLogin(silent)));
        await UnlinkDevice();

        // A record that still lists this device would have a switch of account unlink it again, which the server refuses.
        await nakamaConnection.UpdateAccount();
    }

    public async Task UnlinkPlatform()
    {
        // Signing in comes first, so a cancelled or failed sign-in throws before any link has
        // changed.
        var platform = await EnsureLogin(silent: false);

        // If this fails the platform must stay linked, or the account would have no credential left.
        await LinkDevice();
        await nakamaConnection.UnlinkGoogle(await TokenOf(platform));
        await PlatformLogOut();
    }

    public async Task PlatformLogOut()
    {
        if (googleLoginService is null)
            return;

        googleLoginService.Logout();
        var deadline = Time.Now + LogOutSeconds;
        // Ends when the token is gone or after three seconds, whichever is first. Running out of
        // time raises no error.
        await Wait.Until(() => googleLoginService.IdToken is null || Time.Now >= deadline);
    }

    public void Dispose() => disposables.Dispose();

    static string? GetPlatformId(IApiAccount? account) => account?.User?.GoogleId;

    /// <summary>
    /// Null and empty tokens both count as a failed sign-in, so callers always receive text to
    /// send.
    /// </summary>
    static async Task<string> TokenOf(IPlatformLoginService platform) =>
        await platform.GetIdTokenAsync() is { Length: > 0 } token ? token : throw new PlatformLoginFailed();

    /// <summary>
    /// Emits once both the sign-in and the account have produced a value, then on each change of
    /// either. The sign-in's own value only triggers a refresh: whether the button shows as
    /// connected depends on the account having a Google id, so a player who is signed in to Google
    /// with an unlinked account sees it unconnected.
    /// </summary>
    [Inject]
    void Initialise() =>
        googleLoginService
            ?.LoggedIn.CombineLatest(
                nakamaConnection.Account,
                (_, account) => !string.IsNullOrEmpty(GetPlatformId(account))
            )
            .Subscribe(connected =>
                platformLoginButtonModel.OnNext(
                    new(googleLoginService.Visuals, connected, googleLoginService.Interactable)
                )
            )
            .AddTo(disposables);

    // Null means that the device id is to be used.
    async Task<INativeLoginService?> SignInNatively()
    {
        // Tested before Login is called, so a missing Steam either stops the login or, in debug,
        // selects the device id.
        if (nativeLoginService is { Platform: NativeLoginPlatform.Steam, Available: false })
            return debugService.IsDebugEnabled ? null : throw new SteamUnavailable();

        if (nativeLoginService is not null)
            await nativeLoginService.Login();
        return nativeLoginService;
    }

    async Task<IPlatformLoginService> EnsureLogin(bool silent)
    {
        var platform = googleLoginService ?? throw new PlatformLoginFailed();
        platform.Login(silent);
        // Login only starts the sign-in, so the token and the exception are read after the wait
        // has ended.
        await Wait.While(() => platform.AwaitingLogin);

        // The exception is only logged. The token alone decides success, and its absence throws
        // PlatformLoginFailed whatever the cause was.
        if (platform.LoginException is { } failure)
            GameLogger.Exception(failure);
        return platform.IdToken is null ? throw new PlatformLoginFailed() : platform;
    }

    async Task TryLinkDevice()
    {
        try
        {
            await LinkDevice();
        }
        catch (Exception)
        {
            // The device may belong to another account. The player is logged in either way.
        }
    }
}
