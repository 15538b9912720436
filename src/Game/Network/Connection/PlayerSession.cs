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

    Task renewal = Task.CompletedTask;

    // It keeps the endpoints it was made with: changing cluster takes a restart.
    public IClient Client => field ??= cluster.CreateClient(async refused => (await Replace(refused)).AuthToken);
    public IObservable<string> Username => session.Select(current => current?.Username ?? "");
    public IObservable<string> UserId => session.Select(current => current?.UserId ?? "").DistinctUntilChanged();

    public ISession? Current
    {
        get => session.Value;
        set => session.Value = value;
    }

    /// <summary>The session, however old; fails with <see cref="NotAuthenticated"/> when there is none.</summary>
    public ISession Required => Current ?? throw new NotAuthenticated();

    /// <summary>The session, renewed if by the game's clock it has ended. Whether it works, only the server knows.</summary>
    public async Task<ISession> GetConnected() =>
        Required.HasExpired(Time.UtcNow) ? await Replace(Required.AuthToken) : Required;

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

        // An open socket would go on speaking for the account that opened it, and a renewal would lead back to it.
        if (Current is { } previous && previous.UserId != signedIn.UserId)
        {
            credentials.Clear();
            await socket.DisconnectForGood();
        }

        Current = signedIn;
        await liveOperations.LogIn(signedIn.UserId);
        await TryConnect();

        // Another player may have signed in meanwhile.
        if (Current?.UserId == signedIn.UserId)
            Remember(credential);
    }

    public void Remember(Credential credential) => credentials[credential.Type] = credential;

    public void Forget(AuthenticationType type) => credentials.Remove(type);

    /// <summary>Renews the sessions of both services, but does not wait for the live operations, which may be away for long.</summary>
    public async Task Refresh()
    {
        await Renew();
        liveOperations.Refresh().WarnOnFailure().Forget();
    }

    /// <summary>Repeats every sign-in and link of this run. None of them may create an account.</summary>
    public async Task Reauthenticate()
    {
        foreach (var type in OrderOfReturn)
        {
            if (credentials.TryGetValue(type, out var remembered) && await Reissue(remembered) is { } credential)
                await SignIn(credential, create: false);
        }
    }

    public async Task Connect()
    {
        if (Current is not { } current)
        {
            GameLogger.Error("No client or session");
            throw new NotAuthenticated();
        }

        await socket.Connect(Client, current);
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

    /// <summary>The session that has taken the place of the one with this token.</summary>
    async Task<ISession> Replace(string worn)
    {
        await MainThread.Switch();
        if (Current?.AuthToken == worn)
            await Renew();

        // What one player asked for must not be done in the name of the next.
        return Current is { } renewed && renewed.UserId == Session.Restore(worn).UserId
            ? renewed
            : throw new NotAuthenticated();
    }

    /// <summary>Whoever asks while the session is being renewed waits for the same renewal.</summary>
    Task Renew() => renewal.IsCompleted ? renewal = RefreshOrSignIn().ConvertExceptions() : renewal;

    async Task RefreshOrSignIn()
    {
        FakeDisconnection.ThrowIfForced();
        try
        {
            // The library changes the session in place.
            await Client.SessionRefreshAsync(Required);
        }
        catch (Exception refusal) when (credentials.Count > 0 && !refusal.IsOffline())
        {
            // Routine after a long pause.
            await Reauthenticate();
        }
    }

    // Game Center's credentials are signed with a time, so the remembered ones will not do.
    async Task<Credential?> Reissue(Credential remembered)
    {
        if (remembered.Type != AuthenticationType.GameCenter)
            return remembered;
        if (nativeLoginService?.GameCenterLoginCredentials is null)
            return null;

        await nativeLoginService.Login();
        return Credential.GameCenter(nativeLoginService.GameCenterLoginCredentials);
    }
}
