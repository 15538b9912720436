/*
 * Runs sign-ins through the games SDK and publishes how they went. Initialise starts a silent one
 * on injection, and Login starts an interactive one unless the SDK is signed in already. Both go
 * through SignIn, which asks for the status, then for the server code, and keeps that code in
 * IdToken. Callers don't get the outcome from Login itself: they watch AwaitingLogin and then read
 * IdToken or LoginException.
 */
using QuillmoorGames.Velk.Game.Debug;

namespace QuillmoorGames.Velk.Game.Authentication;

/// <summary>Signs in to Google's game services: silently at start, and interactively on request.</summary>
public sealed class PlatformLoginServiceGoogleAndroid(IGameServicesSdk sdk, PlatformLoginVisuals visuals)
    : IPlatformLoginService
{
    static readonly TimeSpan TokenTimeLimit = TimeSpan.FromSeconds(30);

    readonly BehaviorSubject<bool> loggedIn = new(false);

    public bool Interactable => true;
    public bool Native => true;
    public IObservable<bool> LoggedIn => loggedIn;
    public PlatformLoginVisuals Visuals => visuals;
    public bool AwaitingLogin { get; private set; }
    public Exception? LoginException { get; private set; }
    public string? IdToken { get; private set; }

    public void Login(bool silent)
    {
        // Forgets the failure of an earlier attempt, so that what is read afterwards belongs to
        // this one.
        LoginException = null;
        GameLogger.Info("PlatformLoginService - Login");
        if (AwaitingLogin)
            throw new PlatformLoginInProgress("google play log in already in progress");
        if (sdk.IsSignedIn)
            return;

        GameLogger.Info("PlatformLoginService - not authenticated yet");
        SignIn(interactive: true).Forget();
    }

    public void Logout() => loggedIn.OnNext(false);

    public async Task<string?> GetIdTokenAsync()
    {
        // A timeout becomes a PlatformLoginFailed, which SignIn handles like a refused sign-in;
        // other errors pass through unchanged.
        try
        {
            return await sdk.RequestServerSideAccess().Timeout(TokenTimeLimit);
        }
        catch (TimeoutException timeout)
        {
            throw new PlatformLoginFailed("google play gave no access code", timeout);
        }
    }

    static PlatformLoginException FailureOf(SignInStatus status) =>
        status switch
        {
            SignInStatus.InternalError => new PlatformLoginFailed("google play sign in failed"),
            SignInStatus.Canceled => new PlatformLoginCancelled("google play sign in was cancelled"),
            _ => new PlatformLoginUnknownException($"google play sign in failed: {status}"),
        };

    [Inject]
    void Initialise(IDebugService debugService)
    {
        // Runs as far as its first real wait before returning, so AwaitingLogin is already set if
        // the SDK does not answer at once.
        SignIn(interactive: false).Forget();
        if (debugService.IsDebugEnabled)
            sdk.EnableDebugLog();
    }

    // The sign-in stays pending until the code has arrived, because those who wait for it read the token next.
    async Task SignIn(bool interactive)
    {
        AwaitingLogin = true;
        try
        {
            var status = await sdk.SignIn(interactive);
            GameLogger.InfoFormat("Authenticated: {0}", status);
            // Subscribers hear of a success before the code has arrived, so LoggedIn alone does
            // not mean that IdToken is filled.
            loggedIn.OnNext(status == SignInStatus.Success);
            // The next line can throw, and the token of an earlier sign-in would then remain.
            IdToken = null;
            IdToken = status == SignInStatus.Success ? await GetIdTokenAsync() : throw FailureOf(status);
        }
        catch (PlatformLoginException failure)
        {
            // A failed silent attempt leaves no exception behind, as the user did not ask for it;
            // an interactive one is kept for the caller to read.
            if (interactive)
                LoginException = failure;
        }
        finally
        {
            AwaitingLogin = false;
        }
    }
}
