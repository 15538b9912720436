/*
 * Gives the game one front for sessions, the socket, matches, matchmaking, the account and live
 * operations. The constructor builds the parts in order of dependency and hands the same instances
 * on, so that they share one cluster, one socket and one session. After that most members just
 * forward to a part, and the observables are the parts' own. The state lives in those parts;
 * little is added here beyond looking up users, encoding what is sent, and disposing of the parts
 * that were registered for it.
 */
using System.Text;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network.LiveOps;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The connection to the game server and to the live-operations service of the selected cluster.</summary>
/// <remarks>It composes the parts of a connection, and hands each request to the one that it concerns.</remarks>
public sealed partial class NakamaConnection : INakamaConnection, IDisposable
{
    readonly CompositeDisposable disposables = [];
    readonly DeviceIdentity device;
    readonly RealtimeSocket socket;
    readonly LiveOperations liveOperations;
    readonly PlayerSession session;
    readonly PlayerAccount account;
    readonly Reconnection reconnection;
    readonly ServerProcedures procedures;
    readonly ServerNotifications notifications;
    readonly CurrentMatch match;
    readonly MatchmakerTickets tickets;
    readonly LostMatch lostMatch;
    readonly MatchRejoin rejoin;

    /// <summary>
    /// Each part needs some of those before it: the socket takes the cluster and the probe, the
    /// session takes the socket and the live operations, and the rejoin uses four earlier parts. A
    /// part moved above a field that it takes would be given null.
    /// </summary>
    public NakamaConnection(Container container)
    {
        var cluster = container.Create<ServerCluster>().AddTo(disposables);
        var internet = container.Create<InternetAvailability>().AddTo(disposables);
        var probe = new ServerProbe(cluster);
        device = container.Create<DeviceIdentity>();
        socket = container.Create<RealtimeSocket>(cluster, probe, internet).AddTo(disposables);
        liveOperations = container.Create<LiveOperations>(cluster, device).AddTo(disposables);
        session = container.Create<PlayerSession>(cluster, device, socket, liveOperations);
        account = container.Create<PlayerAccount>(session, device, socket);
        reconnection = container.Create<Reconnection>(cluster, socket, session).AddTo(disposables);
        procedures = new ServerProcedures(session, socket);
        notifications = container.Create<ServerNotifications>(session, socket, account).AddTo(disposables);
        match = container.Create<CurrentMatch>(socket).AddTo(disposables);
        tickets = container.Create<MatchmakerTickets>(socket, match).AddTo(disposables);
        lostMatch = container.Create<LostMatch>(session, match).AddTo(disposables);
        rejoin = container.Create<MatchRejoin>(session, socket, match, lostMatch);
    }

    /// <summary>A developer's switch: while on, every connect, sign-in and refresh fails at once.</summary>
    public static ReactiveProperty<bool> ForceDisconnection { get; } = new(false);

    public event Action<string?>? BeforeMatchJoin
    {
        add => match.BeforeJoin += value;
        remove => match.BeforeJoin -= value;
    }

    /// <summary>
    /// Read from its part at each access, like the properties below, so no copy is held here that
    /// could go stale.
    /// </summary>
    public IClient Client => session.Client;
    public ISatoriClient? SatoriClient => liveOperations.Client;
    public IObservable<bool> Connected => socket.Connected;
    public IObservable<bool> Alive => socket.Alive;
    public IObservable<string> Username => session.Username;
    public IObservable<string> UserId => session.UserId;
    public IObservable<UserMatchStates> UserMatchState => match.UserState;
    public IObservable<IMatchmakerMatched> MatchmakerMatched => tickets.Matched;
    public IObservable<IMatchState?> MatchState => socket.MatchStates;
    public IObservable<IMatch?> Match => match.Changes;
    public IObservable<IStreamState?> StreamState => notifications.StreamState;
    public IObservable<IApiAccount?> Account => account.Updated;
    public IObservable<IApiNotification> Notification => socket.Notifications;
    public IObservable<IReadOnlyList<IApiNotification>?> OfflineNotificationList => notifications.Stored;
    public IObservable<IReadOnlyList<IUserPresence>> MatchPresences => match.Presences;
    public IObservable<bool> IsMatchElsewhere => match.IsElsewhere;
    public string ReconnectMatchId => match.ReconnectId;

    /// <inheritdoc cref="DeviceIdentity.UsePersistentAccount"/>
    public bool UsePersistentAccount
    {
        get => device.UsePersistentAccount;
        set => device.UsePersistentAccount = value;
    }

    public string GetDeviceId(bool create = true) => device.GetDeviceId(create);

    public Dictionary<string, object?> GenerateDeviceParameters() => device.GenerateDeviceParameters();

    public ISession? GetSession() => session.Current;

    public Task<ISession> GetConnectedSession() => session.GetConnected();

    public SatoriSession? GetSatoriSession() => liveOperations.Session;

    public Task<SatoriSession> GetConnectedSatoriSession() => liveOperations.GetConnectedSession();

    /// <summary>
    /// Connecting goes through the session part, which was given the socket, while Disconnect goes
    /// to the socket itself.
    /// </summary>
    public Task Connect() => session.Connect();

    public Task<bool> TryConnect() => session.TryConnect();

    public Task Disconnect() => socket.Disconnect();

    public Task LogOut() => session.LogOut();

    public Task SatoriLogOut() => liveOperations.LogOut();

    public Task RefreshSession() => session.Refresh();

    public Task Reauthenticate() => session.Reauthenticate();

    public Task CheckClientVersion() => session.CheckClientVersion();

    public Task AuthenticateWithDevice(bool create) => session.SignInWithDevice(create);

    /// <summary>
    /// Lets a device id be created if need be, and remembers it for silent sign-in only after the
    /// server has accepted the link.
    /// </summary>
    public Task LinkWithDevice() => account.LinkDevice();

    /// <summary>
    /// Forgets the device credential first, then asks the server only if the last fetched account
    /// lists this device id. If no account has been fetched yet, no unlink request is sent.
    /// </summary>
    public Task UnlinkDevice() => account.UnlinkDevice();

    public Task AuthenticateWithGoogle(string token, bool create) => session.SignIn(Credential.Google(token), create);

    /// <summary>
    /// The server links first, then the account record is fetched again, and only then is the
    /// credential remembered, so a refused link leaves nothing behind to be replayed.
    /// </summary>
    public Task LinkWithGoogle(string token) => account.Link(Credential.Google(token));

    /// <summary>
    /// In the opposite order to linking: the credential is forgotten before the server is asked to
    /// unlink it, and stays forgotten even if that request fails.
    /// </summary>
    public Task UnlinkGoogle(string token) => account.Unlink(Credential.Google(token));

    public Task AuthenticateWithSteam(string token, bool create) => session.SignIn(Credential.Steam(token), create);

    public Task LinkWithSteam(string token) => account.Link(Credential.Steam(token));

    public Task UnlinkSteam(string token) => account.Unlink(Credential.Steam(token));

    public Task AuthenticateWithGameCenter(GameCenterLoginCredentials credentials, bool create) =>
        session.SignIn(Credential.GameCenter(credentials), create);

    public Task LinkWithGameCenter(GameCenterLoginCredentials credentials) =>
        account.Link(Credential.GameCenter(credentials));

    public Task UnlinkGameCenter(GameCenterLoginCredentials credentials) =>
        account.Unlink(Credential.GameCenter(credentials));

    public Task AuthenticateWithApple(string token, bool create) => session.SignIn(Credential.Apple(token), create);

    public Task LinkWithApple(string token) => account.Link(Credential.Apple(token));

    public Task UnlinkApple(string token) => account.Unlink(Credential.Apple(token));

    /// <summary>
    /// Does nothing while nobody is signed in; otherwise the fetched record is published through
    /// Account.
    /// </summary>
    public Task UpdateAccount() => account.Update();

    /// <summary>
    /// Rich text and outer spaces are removed, and a name with nothing left is not sent. A longer
    /// name is cut to 25 UTF-16 units, or to 24 if the cut would split a surrogate pair: 24 letters
    /// followed by an emoji of two units keep just the letters.
    /// </summary>
    public Task SetAccountName(string? name) => account.SetName(name);

    /// <summary>
    /// A call made while a deletion is running gets the same task. Once that has ended, even in
    /// failure, the next call starts a new one.
    /// </summary>
    public Task DeleteAccount() => account.Delete();

    /// <summary>
    /// Null stands for an unknown user and for a failed request alike, and the failure is only
    /// logged. GetUsersFromId lets exceptions through, for callers to whom the difference matters.
    /// </summary>
    public async Task<IApiUser?> GetUserFromId(string userId)
    {
        try
        {
            return await GetUsersFromId([userId]) is [var user, ..] ? user : null;
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            return null;
        }
    }

    public async Task<IReadOnlyList<IApiUser>> GetUsersFromId(IEnumerable<string> userIds) =>
        [.. (await Client.GetUsersAsync(await GetConnectedSession(), userIds)).Users];

    public Task FindMatch(MatchMakingOptions matchMakingOptions, CancellationToken search = default) =>
        tickets.Add(matchMakingOptions, search);

    public Task CancelMatchmaking() => tickets.Cancel();

    public Task JoinMatch(IMatchmakerMatched matchmakerMatchedResponse, CancellationToken visit = default) =>
        match.Join(matchmakerMatchedResponse, visit);

    public Task JoinMatchWithId(string matchId, CancellationToken visit = default) => match.Join(matchId, visit);

    public Task LeaveMatch() => match.Leave();

    public Task<RejoinOutcome> ReconnectToMatch(string? matchId, CancellationToken visit = default) =>
        rejoin.Rejoin(matchId, visit);

    public Task<string?> CheckForMatches() => rejoin.FindMatch();

    public void LetGoOfMatch(UserMatchStates standing) => match.LetGo(standing);

    public void NoteStanding(UserMatchStates standing) => match.NoteStanding(standing);

    public UserMatchStates GetUserMatchState() => match.UserState.Value;

    public Task SendMatchState(long opCode, byte[] data) => match.Send(opCode, data, "byte");

    /// <summary>
    /// The text travels as UTF-8, so "é" takes two bytes and the length sent can exceed that of the
    /// string.
    /// </summary>
    public Task SendMatchState(long opCode, string data) => match.Send(opCode, Encoding.UTF8.GetBytes(data), "string");

    public Task<string> SendRpc(string id, string? payload = null, bool useSocket = false) =>
        procedures.Call(id, payload, useSocket);

    /// <summary>
    /// Goes out with useSocket left at false. The payload is serialised before the task exists, so
    /// one that cannot be serialised throws directly at the caller.
    /// </summary>
    public Task SendAnalyticEvent(string eventName, IReadOnlyDictionary<string, object?> payload) =>
        SendRpc("send_analytic_event", JsonConvert.SerializeObject(new AnalyticEvent(eventName, payload)));

    public Task<long> Ping(bool useSocket) => procedures.Ping(useSocket);

    public Task DeleteNotifications(IApiNotification apiNotification) => notifications.Delete(apiNotification);

    public Task<Flag?> GetFlag(string flagName, string? defaultValue = null) =>
        liveOperations.GetFlag(flagName, defaultValue);

    public Task<IReadOnlyList<LiveEvent>> GetLiveEvents(IEnumerable<string>? names = null) =>
        liveOperations.GetLiveEvents(names);

    public void Dispose() => disposables.Dispose();

    /// <summary>
    /// The property target matters: without it the attributes would sit on the constructor's
    /// parameters, and the JSON would carry the names EventName and Payload.
    /// </summary>
    readonly record struct AnalyticEvent(
        [property: JsonProperty("event_name")] string EventName,
        [property: JsonProperty("payload")] IReadOnlyDictionary<string, object?> Payload
    );
}
