/*
 * Signs the player in to Satori beside the Nakama session and uses it for flags, live events and
 * the push token. Requests go through GetConnectedSatoriSession, which signs in if there is no
 * session, refreshes an expired one and throws NotAuthenticated if it ends up without one. The
 * session lives in satoriSession, which the push token forwarding also listens to. The client is
 * created on demand, and only for a cluster with Satori enabled.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    /// <summary>
    /// If an attempt started at second 0 fails, a request at second 40 gets NotAuthenticated at
    /// once, and one at second 60 or later tries to sign in again.
    /// </summary>
    static readonly TimeSpan SatoriLoginInterval = TimeSpan.FromMinutes(1);

    readonly ReactiveProperty<SatoriSession?> satoriSession = new(null);

    /// <summary>Until then, the game goes without a service that could not be signed in to.</summary>
    DateTime nextSatoriLogin;

    public ISatoriClient? SatoriClient { get; private set; }

    public SatoriSession? GetSatoriSession() => satoriSession.Value;

    public async Task<SatoriSession> GetConnectedSatoriSession()
    {
        if (satoriSession.Value is null && Time.UtcNow >= nextSatoriLogin)
            await SatoriLogin((await GetConnectedSession()).UserId);
        // Covers a cluster without Satori, where no client is made, as well as a sign-in that
        // failed or is not due yet.
        if (SatoriClient is not { } client || satoriSession.Value is not { } current)
            throw new NotAuthenticated();
        if (!current.IsExpired)
            return current;

        await RefreshSatoriSession(client, current);
        // Read again because the refresh stores its result in the property, while the local
        // variable still holds the expired session.
        return satoriSession.Value ?? throw new NotAuthenticated();
    }

    public async Task<Flag?> GetFlag(string flagName, string? defaultValue = null)
    {
        try
        {
            var current = await GetConnectedSatoriSession();
            // The client cannot be null here, since GetConnectedSatoriSession throws without one.
            return await SatoriClient!.GetFlag(current, flagName, defaultValue);
        }
        catch (NotAuthenticated)
        {
            // Without a session the caller gets a flag built from its default. Other failures are
            // logged below and give null, even when a default was passed.
            return defaultValue is null ? null : new(flagName, defaultValue);
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            return null;
        }
    }

    /// <summary>
    /// Unlike GetFlag, this lets exceptions reach the caller, NotAuthenticated included.
    /// </summary>
    public async Task<IReadOnlyList<LiveEvent>> GetLiveEvents(IEnumerable<string>? names = null)
    {
        var current = await GetConnectedSatoriSession();
        return await SatoriClient!.GetLiveEvents(current, names);
    }

    public async Task SatoriLogOut()
    {
        if (EnsureSatoriClient() && satoriSession.Value is { } current)
            await SatoriClient.LogOut(current);
        // Comes after the log-out call, so an exception from that call leaves the session in
        // place.
        satoriSession.Value = null;
    }

    /// <summary>
    /// The attribute tells the compiler that SatoriClient is set after a true result, which lets
    /// callers use it without a null check.
    /// </summary>
    [MemberNotNullWhen(true, nameof(SatoriClient))]
    bool EnsureSatoriClient()
    {
        if (!Server.SatoriEnabled)
            return false;

        SatoriClient ??= new SatoriClient(
            Server.SatoriScheme,
            Server.SatoriHost,
            Server.SatoriPort,
            Server.SatoriAPIKey
        );
        return true;
    }

    // The game can be played without flags and news, so a failure here does not fail the sign-in.
    async Task SatoriLogin(string userId)
    {
        if (!EnsureSatoriClient())
            return;

        // Set before the request, so a failed attempt counts towards the interval too.
        nextSatoriLogin = Time.UtcNow + SatoriLoginInterval;
        var properties = new Dictionary<string, string>
        {
            ["version"] = Device.AppVersion,
            ["platform"] = SystemInfoUtils.GetPlatform(nativeLoginService),
            ["language"] = GetLangTag(),
        };
        try
        {
            satoriSession.Value = await SatoriClient.Authenticate(userId, properties);
            GameLogger.Info("Satori authenticated successfully");
        }
        catch (Exception e)
        {
            GameLogger.Error($"Satori error authenticating: {e}");
        }
    }

    async Task RefreshSatoriSession(ISatoriClient client, SatoriSession current)
    {
        // A session whose refresh token has also expired cannot be renewed, so it takes a full
        // sign-in with the user id.
        if (current.IsRefreshExpired)
            await SatoriLogin((await GetConnectedSession()).UserId);
        else
            satoriSession.Value = await client.RefreshSession(current);
    }

    /// <summary>
    /// Session and push token can arrive in either order. The token is sent once both are there,
    /// and again when either changes, so a new session gets it too.
    /// </summary>
    void ForwardPushToken() =>
        satoriSession
            .CombineLatest(notificationsService.PushNotificationTokenChanged.DistinctUntilChanged())
            .Subscribe(latest => SendPushToken(latest.First, latest.Second))
            .AddTo(disposables);

    void SendPushToken(SatoriSession? current, string? token)
    {
        if (current is not null && !string.IsNullOrEmpty(token))
            SatoriClient
                ?.UpdateProperties(
                    current,
                    new Dictionary<string, string> { ["pushTokenAndroid"] = token },
                    recompute: true
                )
                .Forget();
    }
}
