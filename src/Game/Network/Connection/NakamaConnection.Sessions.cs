/*
 * Signs the player in to the game server and keeps the session usable. The sign-in methods share
 * SignIn, which authenticates, stores the session, logs in to Satori, connects the socket and
 * remembers the credential. GetConnectedSession hands out a session for requests: it renews an
 * expired one, by a refresh while that is still possible and otherwise by Reauthenticate, which
 * replays the remembered credentials. While nobody is signed in the session property holds null,
 * and reading Session throws NotAuthenticated.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Authentication;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    readonly ReactiveProperty<ISession?> session = new(null);

    // The credentials used in this run, for signing in again silently. They are never written anywhere.
    readonly Dictionary<AuthenticationType, string> validAuthenticationTypes = [];

    public IObservable<string> Username => session.Select(current => current?.Username ?? "");
    public IObservable<string> UserId => session.Select(current => current?.UserId ?? "");

    ISession Session => session.Value ?? throw new NotAuthenticated();

    public ISession? GetSession() => session.Value;

    public async Task<ISession> GetConnectedSession()
    {
        if (!Session.IsExpired)
            return Session;

        // Both ways replace session.Value, which is why Session is read again afterwards. While
        // the refresh part is still valid one refresh call will do; once that has expired too, the
        // remembered credentials are needed.
        await (Session.IsRefreshExpired ? Reauthenticate().ConvertExceptions() : RefreshGameSession());
        return Session;
    }

    /// <summary>
    /// The server gives its approval as an exception: PassedVersionCheck is the good case, and
    /// anything else thrown goes to the caller. No session is stored here.
    /// </summary>
    public async Task CheckClientVersion()
    {
        var variables = GenerateSessionVars();
        variables["version_check"] = "true";
        try
        {
            await Client
                .AuthenticateDeviceAsync(GetDeviceId(create: true), null, create: true, variables)
                .ConvertExceptions();
        }
        catch (PassedVersionCheck)
        {
            GameLogger.Debug("The server accepts this version");
        }
    }

    public async Task AuthenticateWithDevice(bool create)
    {
        // SignIn checks this again, but here it also comes before GetDeviceId, which is allowed to
        // create an id.
        ThrowIfDisconnectionIsForced();
        await AuthenticateWithDevice(GetDeviceId(create), create);
    }

    public Task AuthenticateWithGoogle(string token, bool create) =>
        SignIn(AuthenticationType.Google, token, vars => Client.AuthenticateGoogleAsync(token, null, create, vars));

    public Task AuthenticateWithSteam(string token, bool create) =>
        SignIn(
            AuthenticationType.Steam,
            token,
            vars => Client.AuthenticateSteamAsync(token, null, create, import: true, vars)
        );

    public Task AuthenticateWithApple(string token, bool create) =>
        SignIn(AuthenticationType.Apple, token, vars => Client.AuthenticateAppleAsync(token, null, create, vars));

    /// <summary>
    /// The text of the credentials serves only as a mark that this kind of sign-in was used, since
    /// ReauthenticateWithGameCenter obtains new ones.
    /// </summary>
    public Task AuthenticateWithGameCenter(GameCenterLoginCredentials credentials, bool create) =>
        SignIn(
            AuthenticationType.GameCenter,
            credentials.ToString(),
            vars =>
                Client.AuthenticateGameCenterAsync(
                    credentials.BundleID,
                    credentials.PlayerID,
                    credentials.PublicKeyUrl,
                    credentials.Salt,
                    credentials.Signature,
                    credentials.Timestamp,
                    null,
                    create,
                    vars
                )
        );

    public async Task LogOut()
    {
        if (session.Value is { } current)
            await Client.SessionLogoutAsync(current);
    }

    /// <summary>Refreshes the sessions of both services.</summary>
    public async Task RefreshSession()
    {
        await RefreshGameSession();
        if (SatoriClient is { } client && satoriSession.Value is { } current)
            await RefreshSatoriSession(client, current);
    }

    /// <summary>Repeats every sign-in and link of this run. None of them may create an account.</summary>
    public async Task Reauthenticate()
    {
        // The sign-ins run one after another and each replaces the session, so the last one
        // present decides which session remains. One that throws stops the rest.
        if (validAuthenticationTypes.TryGetValue(AuthenticationType.Device, out var deviceId))
            await AuthenticateWithDevice(deviceId, create: false);
        if (validAuthenticationTypes.TryGetValue(AuthenticationType.Steam, out var steamToken))
            await AuthenticateWithSteam(steamToken, create: false);
        if (validAuthenticationTypes.TryGetValue(AuthenticationType.Google, out var googleToken))
            await AuthenticateWithGoogle(googleToken, create: false);
        if (validAuthenticationTypes.ContainsKey(AuthenticationType.GameCenter))
            await ReauthenticateWithGameCenter();
        if (validAuthenticationTypes.TryGetValue(AuthenticationType.Apple, out var appleToken))
            await AuthenticateWithApple(appleToken, create: false);
    }

    async Task<bool> TryReauthenticate()
    {
        try
        {
            await Reauthenticate();
            return true;
        }
        catch (Exception e)
        {
            GameLogger.Warning($"Silent re-authentication failed: {e}");
            return false;
        }
    }

    Task AuthenticateWithDevice(string deviceId, bool create) =>
        SignIn(
            AuthenticationType.Device,
            deviceId,
            vars => Client.AuthenticateDeviceAsync(deviceId, null, create, vars)
        );

    // Its credentials are signed with a time, so the remembered ones will not do.
    async Task ReauthenticateWithGameCenter()
    {
        if (nativeLoginService?.GameCenterLoginCredentials is null)
            return;

        // Login has to come first, because the credentials read on the next line are meant to be
        // freshly signed.
        await nativeLoginService.Login();
        await AuthenticateWithGameCenter(nativeLoginService.GameCenterLoginCredentials, create: false);
    }

    async Task SignIn(
        AuthenticationType type,
        string credential,
        Func<Dictionary<string, string>, Task<ISession>> authenticate
    )
    {
        ThrowIfDisconnectionIsForced();
        // If this throws, the old session, the socket and the remembered credentials are
        // untouched.
        var signedIn = await authenticate(GenerateSessionVars());

        // An open socket would go on speaking for the account that opened it.
        if (session.Value is { } previous && previous.UserId != signedIn.UserId)
        {
            // Disconnect alone leaves reconnection armed, which could open a socket with the old
            // session, still stored at this point. A successful TryConnect sets this to true
            // again.
            shouldBeConnected.Value = false;
            await Disconnect();
        }

        session.Value = signedIn;
        await SatoriLogin(signedIn.UserId);
        await TryConnect();
        // Reached even if TryConnect gave false, but not if an earlier step threw, so a credential
        // is remembered only after the server has accepted it.
        validAuthenticationTypes[type] = credential;
    }

    async Task RefreshGameSession()
    {
        ThrowIfDisconnectionIsForced();
        session.Value = await Client.SessionRefreshAsync(Session);
    }
}
