/*
 * Holds at most one live-operations session, for the player last named to LogIn, and reads flags
 * and events with it. GetFlag and GetLiveEvents first go through GetConnectedSession, which signs
 * in or renews as needed, and then call the client. SetPlayer changes the player and drops the
 * session and renewal with them, and answers come in through Accept, which discards those for an
 * earlier player. A new session or push token also causes the token to be sent.
 */
using System.Diagnostics.CodeAnalysis;
using Games.Quillmoor.Notifications;

namespace QuillmoorGames.Velk.Game.Network.LiveOps;

/// <summary>The player's session with the live-operations service. The game can be played without flags and news.</summary>
sealed class LiveOperations(ServerCluster cluster, DeviceIdentity device) : IDisposable
{
    static readonly TimeSpan LoginInterval = TimeSpan.FromMinutes(1);

    [Inject]
    INotificationsService notificationsService = null!;

    readonly ReactiveProperty<SatoriSession?> session = new(null);
    IDisposable? pushToken;
    string player = "";
    Task renewal = Task.CompletedTask;

    /// <summary>Until then, the game goes without a service that could not be signed in to.</summary>
    DateTime nextLogin;

    public ISatoriClient? Client { get; private set; }

    public SatoriSession? Session => session.Value;

    public async Task<SatoriSession> GetConnectedSession()
    {
        // A login begun at 12:00:00 that fails leaves a read at 12:00:30 with NotAuthenticated,
        // while one at 12:01:00 tries again.
        if (Session is null && player.Length > 0 && Time.UtcNow >= nextLogin)
            await LogIn(player);
        if (Session is { IsExpired: true })
            await Refresh();
        return Session ?? throw new NotAuthenticated();
    }

    /// <summary>Signs in with the id of a player of the game server. A failure is logged.</summary>
    public async Task LogIn(string userId)
    {
        SetPlayer(userId);
        if (!EnsureClient())
            return;

        // Set before the attempt, so that reads made while it is still running do not start
        // another.
        nextLogin = Time.UtcNow + LoginInterval;
        try
        {
            Accept(await Client.Authenticate(userId, device.GenerateAudienceProperties()), userId);
            GameLogger.Info("Satori authenticated successfully");
        }
        catch (Exception e)
        {
            GameLogger.Error($"Satori error authenticating: {e}");
        }
    }

    /// <summary>Renews the session, if there is one. Whoever asks while that is under way waits for the same renewal.</summary>
    public Task Refresh() => renewal.IsCompleted ? renewal = RefreshOrLogIn() : renewal;

    public async Task LogOut()
    {
        var ended = Session;
        // Cleared before the service is told, so the player is signed out here even if that call
        // fails. The old session is kept in a local for it.
        SetPlayer("");
        if (ended is not null)
            await Client!.LogOut(ended);
    }

    public async Task<Flag?> GetFlag(string name, string? defaultValue)
    {
        try
        {
            var current = await GetConnectedSession();
            return await Client!.GetFlag(current, name, defaultValue);
        }
        catch (NotAuthenticated)
        {
            return defaultValue is null ? null : new(name, defaultValue);
        }
        catch (Exception e)
        {
            // Also reached when the flag is not defined and no default was given, since the client
            // throws then.
            GameLogger.Exception(e);
            return null;
        }
    }

    public async Task<IReadOnlyList<LiveEvent>> GetLiveEvents(IEnumerable<string>? names)
    {
        var current = await GetConnectedSession();
        return await Client!.GetLiveEvents(current, names);
    }

    public void Dispose() => pushToken?.Dispose();

    [Inject]
    void Initialise() =>
        pushToken = session
            .CombineLatest(notificationsService.PushNotificationTokenChanged.DistinctUntilChanged())
            .Subscribe(latest => SendPushToken(latest.First, latest.Second));

    /// <summary>Leaves the last player behind, with their session and whatever is still being asked for in their name.</summary>
    void SetPlayer(string userId)
    {
        if (userId == player)
            return;

        player = userId;
        // Otherwise a renewal still running for the last player would be handed to the new
        // player's Refresh.
        renewal = Task.CompletedTask;
        session.Value = null;
    }

    void Accept(SatoriSession begun, string userId)
    {
        // The answer may arrive after the player has changed, and would then give the new player
        // someone else's session.
        if (userId == player)
            session.Value = begun;
    }

    async Task RefreshOrLogIn()
    {
        if (Client is not { } client || Session is not { } current)
            return;

        var userId = player;
        try
        {
            Accept(await client.RefreshSession(current), userId);
        }
        catch (SatoriApiException)
        {
            // A refused renewal calls for a new login. Other failures, such as a lost answer,
            // reach the caller and leave the session in place.
            if (userId == player)
                await LogIn(userId);
        }
    }

    [MemberNotNullWhen(true, nameof(Client))]
    bool EnsureClient()
    {
        var server = cluster.Settings;
        if (!server.SatoriEnabled)
            return false;

        // Built once, by the first login that finds the service enabled; later changes to the
        // settings do not reach it.
        Client ??= new SatoriClient(server.SatoriScheme, server.SatoriHost, server.SatoriPort, server.SatoriAPIKey);
        return true;
    }

    void SendPushToken(SatoriSession? current, string? token)
    {
        if (current is not null && !string.IsNullOrEmpty(token))
            Client
                ?.UpdateProperties(
                    current,
                    new Dictionary<string, string> { ["pushTokenAndroid"] = token },
                    recompute: true
                )
                .Forget();
    }
}
