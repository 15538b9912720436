using Nakama;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Network.LiveOps;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The player's session on the game server. Signing in also connects, and opens the live-operations session.</summary>
sealed class PlayerSession(
    ServerCluster cluster,
    DeviceIdentity device,
    RealtimeSocket socket,
    LiveOperations liveOperations
)
{
    static readonly AuthenticationType[] OrderOfReturn =
    [
        AuthenticationType.Device,
        AuthenticationType.Steam,
        AuthenticationType.Google,
        AuthenticationType.GameCenter,
        AuthenticationType.Apple,
    ];

    [Inject]
    IErrorService errorService = null!;

    [Inject(Optional = true)]
    INativeLoginService? nativeLoginService = null;

    readonly ReactiveProperty<ISession?> session = new(null);

    // The credentials used in this run, for signing in again silently. They are never written anywhere.
    readonly Dictionary<AuthenticationType, Credential> credentials = [];

    public IClient Client => cluster.Client;
    public IObservable<string> Username => session.Select(current => current?.Username ?? "");
    public IObservable<string> UserId => session.Select(current => current?.UserId ?? "");

    public ISession? Current
    {
        get => session.Value;
        set => session.Value = value;
    }

    /// <summary>The session, however old; fails with <see cref="NotAuthenticated"/> when there is none.</summary>
    public ISession Required => Current ?? throw new NotAuthenticated();

    /// <summary>A session that is valid now, refreshed or renewed if need be.</summary>
    public async Task<ISession> GetConnected()
    {
        if (!Required.IsExpired)
            return Required;

        await (Required.IsRefreshExpired ? Reauthenticate().ConvertExceptions() : RefreshAlone());
        return Required;
    }

    public async Task CheckClientVersion()
    {
        var variables = device.GenerateSessionVars();
        variables["version_check"] = "true";
        try
        {
            await Client
                .AuthenticateDeviceAsync(device.GetDeviceId(create: true), null, create: true, variables)
                .ConvertExceptions();
        }
        catch (PassedVersionCheck)
        {
            GameLogger.Debug("The server accepts this version");
        }
    }

    public async Task SignInWithDevice(bool create)
    {
        FakeDisconnection.ThrowIfForced();
        await SignIn(Credential.Device(device.GetDeviceId(create)), create);
    }

    public async Task SignIn(Credential credential, bool create)
    {
        FakeDisconnection.ThrowIfForced();
        var signedIn = await credential.Authenticate(Client, create, device.GenerateSessionVars());

        // An open socket would go on speaking for the account that opened it.
        if (Current is { } previous && previous.UserId != signedIn.UserId)
            await socket.DisconnectForGood();

        Current = signedIn;
        await liveOperations.LogIn(signedIn.UserId);
        await TryConnect();
        Remember(credential);
    }

    public void Remember(Credential credential) => credentials[credential.Type] = credential;

    public void Forget(AuthenticationType type) => credentials.Remove(type);

    /// <summary>Refreshes the sessions of both services.</summary>
    public async Task Refresh()
    {
        await RefreshAlone();
        await liveOperations.Refresh();
    }

    /// <summary>Repeats every sign-in and link of this run. None of them may create an account.</summary>
    public async Task Reauthenticate()
    {
        foreach (var type in OrderOfReturn)
        {
            if (credentials.TryGetValue(type, out var remembered) && await Renew(remembered) is { } credential)
                await SignIn(credential, create: false);
        }
    }

    /// <summary>Fails only if the account is no longer there.</summary>
    public async Task<bool> TryReauthenticate()
    {
        try
        {
            await Reauthenticate().ConvertExceptions();
            return true;
        }
        catch (Exception e) when (e is not AccountNotFound)
        {
            GameLogger.Warning($"Silent re-authentication failed: {e}");
            return false;
        }
    }

    public async Task Connect()
    {
        if (Current is not { } current)
        {
            GameLogger.Error("No client or session");
            throw new NotAuthenticated();
        }

        await socket.Connect(current);
    }

    /// <summary>Connects, and gives false if the server refuses or nobody is signed in.</summary>
    public async Task<bool> TryConnect()
    {
        try
        {
            await Connect();
        }
        catch (NotAuthenticated)
        {
            return false;
        }
        catch (ApiResponseException e)
        {
            GameLogger.Exception(Utils.ConvertApiResponseException(e));
            return false;
        }

        if (errorService.DoesNameResolutionFailureErrorsExist())
            errorService.DismissAllNameResolutionErrors(includingCurrent: false);
        return true;
    }

    public async Task LogOut()
    {
        if (Current is { } current)
            await Client.SessionLogoutAsync(current);
    }

    async Task RefreshAlone()
    {
        FakeDisconnection.ThrowIfForced();
        Current = await Client.SessionRefreshAsync(Required);
    }

    // Game Center's credentials are signed with a time, so the remembered ones will not do.
    async Task<Credential?> Renew(Credential remembered)
    {
        if (remembered.Type != AuthenticationType.GameCenter)
            return remembered;
        if (nativeLoginService?.GameCenterLoginCredentials is null)
            return null;

        await nativeLoginService.Login();
        return Credential.GameCenter(nativeLoginService.GameCenterLoginCredentials);
    }
}
