using Nakama;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network.LiveOps;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The one road to the game server and to the live-operations service.</summary>
/// <remarks>
/// Whatever the socket delivers is published on the socket's own thread: observe on the main thread before
/// touching the scene. Failures arrive as they were raised unless a member says otherwise; see
/// <see cref="Utils.ConvertException"/>.
/// </remarks>
public interface INakamaConnection
{
    /// <summary>Raised with the id of the match about to be joined, before the request is sent.</summary>
    event Action<string?>? BeforeMatchJoin;

    /// <summary>The game-server client, made for the selected cluster on first use.</summary>
    IClient Client { get; }

    /// <summary>Null before the first sign-in, and on a cluster without live operations.</summary>
    ISatoriClient? SatoriClient { get; }

    IObservable<bool> Connected { get; }

    /// <summary>Whether the server answers. It may have fallen silent some time before the connection counts as lost.</summary>
    IObservable<bool> Alive { get; }

    /// <summary>Empty while there is no session.</summary>
    IObservable<string> Username { get; }

    /// <summary>Empty while there is no session.</summary>
    IObservable<string> UserId { get; }

    IObservable<UserMatchStates> UserMatchState { get; }
    IObservable<IMatchmakerMatched> MatchmakerMatched { get; }

    /// <summary>The messages of the match that the player is in, of which the game's states are built.</summary>
    IObservable<IMatchState?> MatchState { get; }
    IObservable<IMatch?> Match { get; }
    IObservable<IStreamState?> StreamState { get; }
    IObservable<IApiAccount?> Account { get; }
    IObservable<IApiNotification> Notification { get; }

    /// <summary>The notifications stored on the server when the socket last connected; null until then.</summary>
    IObservable<IReadOnlyList<IApiNotification>?> OfflineNotificationList { get; }

    IObservable<IReadOnlyList<IUserPresence>> MatchPresences { get; }

    /// <summary>Whether the player has gone on with the match on another device.</summary>
    IObservable<bool> IsMatchElsewhere { get; }

    /// <summary>The match last joined through the matchmaker, or empty.</summary>
    string ReconnectMatchId { get; }

    string GetDeviceId(bool create = true);
    ISession? GetSession();

    /// <summary>A session that is valid by the game's clock, refreshed or renewed if need be.</summary>
    Task<ISession> GetConnectedSession();

    SatoriSession? GetSatoriSession();

    /// <summary>A live-operations session that is valid by the game's clock, refreshed or renewed if need be.</summary>
    Task<SatoriSession> GetConnectedSatoriSession();

    Task Connect();
    Task LogOut();

    /// <summary>Fails with <see cref="MinimumClientVersion"/> or <see cref="MaintenanceMode"/> if turned away.</summary>
    Task CheckClientVersion();

    Task AuthenticateWithDevice(bool create);
    Task LinkWithDevice();
    Task UnlinkDevice();
    Task AuthenticateWithGoogle(string token, bool create);
    Task LinkWithGoogle(string token);
    Task UnlinkGoogle(string token);
    Task AuthenticateWithSteam(string token, bool create);
    Task LinkWithSteam(string token);
    Task UnlinkSteam(string token);
    Task AuthenticateWithGameCenter(GameCenterLoginCredentials credentials, bool create);
    Task LinkWithGameCenter(GameCenterLoginCredentials credentials);
    Task UnlinkGameCenter(GameCenterLoginCredentials credentials);
    Task AuthenticateWithApple(string token, bool create);
    Task LinkWithApple(string token);
    Task UnlinkApple(string token);

    /// <param name="matchMakingOptions">Whom to look for.</param>
    /// <param name="search">Once it is cancelled, nobody is looked for.</param>
    Task FindMatch(MatchMakingOptions matchMakingOptions, CancellationToken search = default);

    /// <summary>Tries to get back into a match, and tells the player if that cannot be done.</summary>
    /// <param name="matchId">The match.</param>
    /// <param name="visit">Once it is cancelled, nobody waits to be let in, nor for the reason if that cannot be done.</param>
    Task<RejoinOutcome> ReconnectToMatch(string? matchId, CancellationToken visit = default);

    /// <param name="matchId">The match.</param>
    /// <param name="visit">Once it is cancelled, nobody waits to be let in: the match goes on without the player.</param>
    Task JoinMatchWithId(string matchId, CancellationToken visit = default);

    /// <inheritdoc cref="JoinMatchWithId"/>
    Task JoinMatch(IMatchmakerMatched matchmakerMatchedResponse, CancellationToken visit = default);
    Task CancelMatchmaking();
    Task LeaveMatch();

    /// <summary>Keeps nothing of a match but where the player stands now. The server is not told.</summary>
    void LetGoOfMatch(UserMatchStates standing);

    /// <summary>Notes where the player stands outside a match, unless they have got into one meanwhile.</summary>
    void NoteStanding(UserMatchStates standing);
    Task SendMatchState(long opCode, byte[] data);
    Task SendMatchState(long opCode, string data);

    /// <summary>Calls a server procedure and gives the text of its reply, which may be empty.</summary>
    Task<string> SendRpc(string id, string? payload = null, bool useSocket = false);

    /// <summary>Fetches the account and publishes it on <see cref="Account"/>.</summary>
    Task UpdateAccount();

    /// <summary>The id of a match that the player is still part of, or null.</summary>
    Task<string?> CheckForMatches();

    Task SetAccountName(string? name);
    Task SendAnalyticEvent(string eventName, IReadOnlyDictionary<string, object?> payload);
    Task DeleteAccount();

    /// <summary>Null for an unknown user and after any failure, which is logged.</summary>
    Task<IApiUser?> GetUserFromId(string userId);

    Task<IReadOnlyList<IApiUser>> GetUsersFromId(IEnumerable<string> userIds);

    /// <summary>Null after any failure, which is logged. An undefined flag without a default is a failure.</summary>
    Task<Flag?> GetFlag(string flagName, string? defaultValue = null);

    /// <summary>The live events of these names, or all of them.</summary>
    Task<IReadOnlyList<LiveEvent>> GetLiveEvents(IEnumerable<string>? names = null);

    UserMatchStates GetUserMatchState();
    Task DeleteNotifications(IApiNotification apiNotification);

    /// <summary>The round trip to the server, in milliseconds.</summary>
    Task<long> Ping(bool useSocket);

    Dictionary<string, object?> GenerateDeviceParameters();
}
