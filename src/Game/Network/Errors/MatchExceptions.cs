using Games.Quillmoor.Errors;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The search for an opponent failed.</summary>
public sealed class MatchMakingFailed(Exception? inner = null)
    : ClientException("matchmaking_failed", "Matchmaking Failed", inner);

/// <summary>The check for a waiting match failed.</summary>
public sealed class MatchMakingDisconnect(Exception? inner = null)
    : ClientException("matchmaking_disconnect", "Matchmaking Disconnected", inner);

/// <summary>The check for a waiting match got no answer.</summary>
public sealed class MatchMakingDisconnectNoInternet(Exception? inner = null)
    : ClientException("matchmaking_disconnect_no_internet", "Matchmaking Disconnected", inner);

/// <summary>A match could not be rejoined.</summary>
public sealed class MatchReconnectFailed(Exception? inner = null)
    : ClientException("match_reconnect_failed", "Failed to reconnect to match", inner);

/// <summary>A tutorial match could not be rejoined.</summary>
public sealed class FtueMatchReconnectFailed(Exception? inner = null)
    : ClientException("ftue_match_reconnect_failed", "Failed to reconnect to match", inner);

/// <summary>Every attempt to rejoin a match was refused.</summary>
public sealed class MaxAttemptsFailed(Exception? inner = null)
    : ClientException("max_attempts_failed", "Max number of reconnect attempts exceeded", inner);

/// <summary>Every attempt to rejoin a tutorial match was refused.</summary>
public sealed class FtueMaxAttemptsFailed(Exception? inner = null)
    : ClientException("ftue_max_attempts_failed", "Max number of reconnect attempts exceeded", inner);

/// <summary>The server runs no such match.</summary>
public sealed class MatchNotFound(string message = "The match was not found")
    : ClientException("match_not_found", message, null);

/// <summary>The match vanished while the player was away, and left no replay.</summary>
public sealed class MatchEnded(Exception? inner = null)
    : ClientException("match_ended", "the match is assumed to have ended", inner);

/// <summary>The tutorial match vanished while the player was away.</summary>
public sealed class FTUEMatchEnded(Exception? inner = null)
    : ClientException("ftue_match_ended", "the match is assumed to have ended", inner);

/// <summary>A new match was asked for in the middle of one.</summary>
public sealed class AlreadyInMatch() : ClientException("already_in_match", "", null);
