using Games.Quillmoor.Errors;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The server would not accept who the player, or this client, claims to be.</summary>
public class AuthenticationError(string code, string message, Exception? inner = null)
    : ClientException(code, message, inner);

/// <summary>No account holds this credential.</summary>
public sealed class AccountNotFound(string message = "", Exception? inner = null)
    : AuthenticationError("account_not_found", message, inner);

/// <summary>The email address is not one.</summary>
public sealed class InvalidEmailAddressFormat() : AuthenticationError("", "", null);

/// <summary>The session cannot be refreshed; only a new sign-in helps.</summary>
public sealed class InvalidRefreshToken() : AuthenticationError("invalid_refresh_token", "", null);

/// <summary>The matchmaker no longer knows the ticket.</summary>
public sealed class MatchmakerTicketNotFound() : AuthenticationError("matchmaker_ticket_not_found", "", null);

/// <summary>This build is too old for the server.</summary>
public sealed class MinimumClientVersion() : AuthenticationError(ErrorCodes.ClientVersionError, "");

/// <summary>The server is closed for maintenance.</summary>
public sealed class MaintenanceMode(string? reason = null)
    : AuthenticationError(ErrorCodes.MaintenanceMode, reason ?? "");

/// <summary>How the server says yes to the version check, which it answers without signing anyone in.</summary>
public sealed class PassedVersionCheck() : AuthenticationError("passed_version_check", "", null);

/// <summary>A session is needed and nobody has signed in.</summary>
public sealed class NotAuthenticated() : ClientException("not_authenticated", "", null);

/// <summary>No device id is stored, and the caller would not have one made.</summary>
public sealed class NoLoginDetailsException() : ClientException("", "", null);

/// <summary>An account must keep at least one credential.</summary>
public sealed class CannotUnlinkLastIdentifier(string message = "", Exception? inner = null)
    : ClientException("cannot_unlink_last_account_identifier", message, inner);
