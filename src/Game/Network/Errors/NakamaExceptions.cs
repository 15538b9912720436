using Games.Quillmoor.Errors;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The server has no procedure of that name.</summary>
public sealed class RpcNotFound(Exception e) : ClientException("rpc_not_found", e.Message, e);

/// <summary>The server has no such tournament.</summary>
public sealed class TournamentNotFound() : ClientException("tournament_not_found", "", null);

/// <summary>The tournament has been deleted.</summary>
public sealed class TournamentDeleted() : ClientException("tournament_deleted", "", null);

/// <summary>The server has no such leaderboard.</summary>
public sealed class LeaderboardNotFound() : ClientException("leaderboard_not_found", "", null);

/// <summary>The wallet cannot cover the price.</summary>
public sealed class NotEnoughFunds(Exception? inner = null)
    : ClientException("not_enough_funds", "transaction failed to process", inner);

/// <summary>The item is not on sale yet.</summary>
public sealed class FailedPurchaseStart(Exception? inner = null)
    : ClientException("shop_item_not_active", "transaction failed: start time has not lapsed", inner);

/// <summary>The item is no longer on sale.</summary>
public sealed class FailedPurchaseFinished(Exception? inner = null)
    : ClientException("shop_item_finished", "transaction failed: end time has lapsed", inner);

/// <summary>A storage object could not be deleted.</summary>
public sealed class StorageObjectEditFailed(Exception? inner = null)
    : ClientException(
        "storage_object_edit_failed",
        "storage edit failed because it was either not found or the version check failed or permission is denied",
        inner
    );

/// <summary>A storage object has changed since it was read.</summary>
public sealed class StorageVersionCheckFailed(Exception? inner = null)
    : ClientException("version_check_failed", "", inner);

/// <summary>The server turned down a name for its language.</summary>
public sealed class ProfanityCheckFailed() : ClientException("profanity_check_failed", "", null);

/// <summary>The server turned down a name for the characters in it.</summary>
public sealed class InvalidName(Exception? inner = null) : ClientException("invalid_name", "", inner);

/// <summary>A failure that the player can do nothing about.</summary>
public sealed class SomethingWentWrong(string message = "", Exception? inner = null)
    : ClientException("something_went_wrong", message, inner);

/// <summary>A failure that only a restart clears.</summary>
public sealed class SomethingWentWrongRestart(string message = "", Exception? inner = null)
    : ClientException(ErrorCodes.SomethingWentWrongRestart, message, inner);
