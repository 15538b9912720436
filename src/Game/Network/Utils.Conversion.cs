using System.Net;
using System.Net.WebSockets;
using Games.Quillmoor.Errors;
using Nakama;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Network.LiveOps;

namespace QuillmoorGames.Velk.Game.Network;

public static partial class Utils
{
    /// <summary>The status codes that the servers' errors carry.</summary>
    public enum GRPCStatusCodes
    {
        OK,
        Cancelled,
        Unknown,
        InvalidArgument,
        DeadlineExceeded,
        NotFound,
        AlreadyExists,
        PermissionDenied,
        ResourceExhausted,
        FailedPrecondition,
        Aborted,
        OutOfRange,
        Unimplemented,
        Internal,
        Unavailable,
        DataLoss,
        Unauthenticated,
    }

    // A refusal of these has the same words whether it came over HTTP or over the socket.
    static readonly (string Text, Func<Exception, Exception> Convert)[] CommonRules =
    [
        ("Failed to purchase item is not on sale", _ => new FailedPurchaseStart()),
        ("Failed to purchase item sale has ended", _ => new FailedPurchaseFinished()),
        ("wallet update rejected negative value", _ => new NotEnoughFunds()),
        ("No lives are left", e => new ClientException("no_lives_left", e.Message, e)),
        ("No room is left to store this", e => new ClientException("server_disk_full", e.Message, e)),
        ("too little experience", e => new ClientException("not_enough_experience", e.Message, e)),
    ];

    // The server tells its errors apart by their text alone. The first rule that matches decides.
    static readonly (string Text, Func<Exception, Exception> Convert)[] ApiRules =
    [
        ("User account not found", e => new AccountNotFound(e.Message, e)),
        ("Invalid credentials", e => new AuthenticationError("invalid_credentials", e.Message, e)),
        ("already in use", e => new AuthenticationError("token_already_in_use", "The token is already in use", e)),
        ("Invalid email address format", _ => new InvalidEmailAddressFormat()),
        (
            "Cannot unlink last account identifier. Check profile exists and is not last link.",
            e => new CannotUnlinkLastIdentifier(e.Message, e)
        ),
        ("Cannot connect to destination host", GetConnectionFailedException),
        ("Cannot resolve destination host", GetConnectionFailedException),
        ("Refresh token invalid or expired", _ => new InvalidRefreshToken()),
        ("you have reached the friend limit", _ => new ClientException("player_friend_limit", "", null)),
        ("they have reached the friend limit", _ => new ClientException("other_friend_limit", "", null)),
        ("failed minimum client version", _ => new MinimumClientVersion()),
        ("maintenance mode", _ => new MaintenanceMode()),
        ("valid client version", _ => new PassedVersionCheck()),
        ("Leaderboard not found", _ => new LeaderboardNotFound()),
        (
            "Storage delete rejected - not found, version check failed, or permission denied.",
            e => new StorageObjectEditFailed(e)
        ),
        ("profanity check failed", _ => new ProfanityCheckFailed()),
        ("Storage write rejected - version check failed", e => new StorageVersionCheckFailed(e)),
        ("Could not authenticate GameCenter profile", e => new GameCenterAuthorizationFailed(e)),
        .. CommonRules,
    ];

    static readonly (string Text, Func<Exception, Exception> Convert)[] SocketRules =
    [
        ("RPC function not found", e => new RpcNotFound(e)),
        ("Match not found", _ => new MatchNotFound()),
        ("Invalid match ID", _ => new MatchNotFound()),
        .. CommonRules,
        ("Matchmaker ticket not found", _ => new MatchmakerTicketNotFound()),
    ];

    /// <summary>
    /// Converts the first failure of a known kind in the chain of inner exceptions. With none, gives the
    /// exception that wraps the innermost one.
    /// </summary>
    public static Exception ConvertException(Exception e, Exception? rootException = null) =>
        e switch
        {
            ClientException => e,
            ApiResponseException api => ConvertApiResponseException(api),
            SatoriApiException api => ConvertApiResponseException(api),
            WebSocketException socket => ConvertWebSocketException(socket),
            WebException { Status: WebExceptionStatus.Timeout } => new NoAnswer(e),
            HttpRequestException or WebException => GetConnectionFailedException(e),
            IOException file when DiskFull.IsCauseOf(file) => new DiskFull(file),
            { InnerException: { } inner } => ConvertException(inner, e),
            _ => rootException ?? e,
        };

    public static Exception ConvertToClientException(this Exception e) => ConvertException(e);

    /// <summary>The error to show for a failure. To the player, a missing socket is a missing connection.</summary>
    public static Exception Explain(this Exception failure) =>
        ConvertException(failure) is var converted and not NoSocketException ? converted : new NoConnectionException();

    /// <summary>Whether the server was not reached, or did not answer, rather than refused.</summary>
    public static bool IsOffline(this Exception e) =>
        ConvertException(e)
            is NoAnswer
                or ServerConnectionFailed
                or NoConnectionException
                or NoSocketException
                or FakeDisconnection;

    /// <summary>Whether a request may have reached the server, and the line brought no answer.</summary>
    internal static bool HasLostAnswer(this Exception e) =>
        e is HttpRequestException failure
            ? failure.HttpRequestError
                is not (
                    HttpRequestError.NameResolutionError
                    or HttpRequestError.ConnectionError
                    or HttpRequestError.SecureConnectionError
                    or HttpRequestError.ProxyTunnelError
                )
            : ConvertException(e) is NoAnswer;

    /// <summary>Whether a match was not rejoined because the server has yet to notice that the player's old socket is gone.</summary>
    internal static bool IsOldSocketInMatch(this Exception e) => e is WebSocketException { Message: "already joined" };

    /// <summary>
    /// Whether an answer is that of a gateway that has lost the server. It has a page of its own, and no code but the status.
    /// </summary>
    internal static bool IsFromGateway(long status) => status is 502 or 503 or 504;

    public static Exception ConvertApiResponseException(ApiResponseException e) =>
        ConvertApiResponseExceptionInternal(
            e,
            IsFromGateway(e.StatusCode) ? GRPCStatusCodes.Unavailable : (GRPCStatusCodes)e.GrpcStatusCode
        );

    public static Exception ConvertApiResponseException(SatoriApiException e) =>
        ConvertApiResponseExceptionInternal(e, (GRPCStatusCodes)e.GrpcStatusCode);

    public static Exception ConvertWebSocketException(WebSocketException e) =>
        ConvertByText(e, SocketRules)
        ?? (
            e.WebSocketErrorCode == WebSocketError.InvalidState
                ? new ClientException("invalid_argument", e.Message, e)
                : e
        );

    /// <summary>Blames the server if the device has a network, and the network otherwise.</summary>
    public static Exception GetConnectionFailedException(Exception e)
    {
        // Each system has its own words for this one, by which nobody could tell it.
        var message = e is HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError }
            ? $"{ErrorService.NameResolutionFailure}: {e.Message}"
            : e.Message;
        return Reachability.Current == NetworkReachability.NotReachable
            ? new NoConnectionException(message, e)
            : new ServerConnectionFailed(message, e);
    }

    static Exception ConvertApiResponseExceptionInternal(Exception e, GRPCStatusCodes grpcCode) =>
        ConvertByText(e, ApiRules)
        ?? grpcCode switch
        {
            GRPCStatusCodes.InvalidArgument => new InvalidArgument(e),
            GRPCStatusCodes.NotFound => new NotFound(e),
            GRPCStatusCodes.PermissionDenied => new PermissionDenied(e),
            GRPCStatusCodes.FailedPrecondition => new NotPossibleNow(e),
            GRPCStatusCodes.Unavailable => new NoAnswer(e),
            GRPCStatusCodes.Unauthenticated => new ClientException("not_authenticated", e.Message, e),
            _ => e,
        };

    static Exception? ConvertByText(Exception e, (string Text, Func<Exception, Exception> Convert)[] rules) =>
        rules
            .Where(rule => e.Message.Contains(rule.Text, StringComparison.Ordinal))
            .Select(rule => rule.Convert(e))
            .FirstOrDefault();
}
