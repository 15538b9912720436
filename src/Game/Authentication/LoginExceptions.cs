namespace QuillmoorGames.Velk.Game.Authentication;

/// <summary>A failure of the platform's sign-in.</summary>
public abstract class PlatformLoginException(string code, string? message, Exception? inner)
    : ClientException(code, message, inner);

/// <summary>The player cancelled the sign-in.</summary>
public sealed class PlatformLoginCancelled(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_cancelled", message, inner);

/// <summary>The sign-in failed, or ended without a token.</summary>
public sealed class PlatformLoginFailed(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_failed", message, inner);

/// <summary>The application is not set up correctly with the platform.</summary>
public sealed class PlatformLoginDeveloperError(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_developer_error", message, inner);

/// <summary>The sign-in ended with a status that the game does not know.</summary>
public sealed class PlatformLoginUnknownException(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_unknown_error", message, inner);

/// <summary>The player is already signed in.</summary>
public sealed class PlatformLoginAlreadyAuthenticated(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_already_authenticated", message, inner);

/// <summary>A sign-in was asked for while another was pending.</summary>
public sealed class PlatformLoginInProgress(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_in_progress", message, inner);

/// <summary>The platform cannot sign in without asking the player.</summary>
public sealed class PlatformLoginCannotBeSilent(string? message = null, Exception? inner = null)
    : PlatformLoginException("platform_login_cannot_be_silent", message, inner);

/// <summary>The server refused the key of an authentication.</summary>
public sealed class InvalidAuthKey(string? message = null, Exception? inner = null)
    : ClientException("invalid_auth_key", message, inner);

/// <summary>A failure of a native login.</summary>
public abstract class SteamException(string code, string? message = null, Exception? inner = null)
    : ClientException(code, message, inner);

/// <summary>The Steam login is bound, but Steam is not running.</summary>
public sealed class SteamUnavailable() : SteamException("steam_unavailable");

/// <summary>The server refused a Steam ticket.</summary>
public sealed class SteamAuthorizationFailed() : SteamException("steam_auth_failed");

/// <summary>The server refused a Game Center profile.</summary>
public sealed class GameCenterAuthorizationFailed(Exception inner)
    : SteamException("game_center_auth_failed", inner.Message, inner);
