/*
 * Sorts the known error codes into three groups and gives each a title and a text for the player.
 * The group decides how a code is treated: Options lists all three and marks the Forbidden rows as
 * no fault, while Friendly takes only the codes of Forbidden and Troubles. Every group is built
 * from calls to Rows, which turn one title and text into a row for each code. Nothing is cached,
 * so each read of Options or Friendly builds the rows afresh. To add a code, first choose its
 * group, and list it only once.
 */
using QuillmoorGames.Velk.Game.Errors;

namespace QuillmoorGames.Velk.Scenes.Tables;

/// <summary>What the player is told about each error code.</summary>
public static class ErrorTables
{
    /// <summary>
    /// Joins the groups in the order Forbidden, Troubles, Faults. The with expression copies each
    /// Forbidden row and sets IsNoFault on the copy: "no_lives_left" carries the mark, while
    /// "disk_full" and "invalid_data" go in as Rows made them. A code found in no group is left to
    /// FallbackInfo, so a misspelt code still compiles but brings up the unknown-error text. The
    /// handler mapping sets only its fallback, the generic handler, and the popup mapping is given
    /// no entries. A new object is returned at each read, so a change made to one does not show in
    /// the next.
    /// </summary>
    public static ErrorOptions Options =>
        new(
            new ErrorHandlerMapping { FallbackHandler = new(ErrorHandlerType.Generic) },
            new ErrorPopupMapping(),
            new ErrorCodeMapping
            {
                FallbackInfo = new("unknown_error", Strings.ErrorUnknownTitle, Strings.ErrorUnknownText),
                ErrorInfoList = [.. Forbidden.Select(row => row with { IsNoFault = true }), .. Troubles, .. Faults],
            }
        );

    /// <summary>
    /// Takes the codes alone, so the missing IsNoFault mark on these Forbidden rows does not
    /// matter. Faults are left out on purpose of the grouping: "no_lives_left" and "disk_full" are
    /// in this list, but "invalid_data" is not. Moving a row between Troubles and Faults therefore
    /// changes this list, while its title and text in Options stay the same.
    /// </summary>
    public static FriendlyErrorCodes Friendly => new([.. Forbidden.Concat(Troubles).Select(row => row.ErrorCode)]);

    /// <summary>What the rules of the game forbid, and news. Nothing is at fault.</summary>
    static IEnumerable<ErrorInfo> Forbidden =>
        [
            .. Rows(Strings.ErrorAccountDeletedTitle, Strings.ErrorAccountDeletedText, "account_deleted"),
            .. Rows(Strings.ErrorLastSignInTitle, Strings.ErrorLastSignInText, "cannot_unlink_last_account_identifier"),
            .. Rows(Strings.ErrorSignInTakenTitle, Strings.ErrorSignInTakenText, "token_already_in_use"),
            .. Rows(Strings.ErrorNameTitle, Strings.ErrorNameText, "profanity_check_failed"),
            .. Rows(Strings.ErrorNameTitle, Strings.ErrorNameCharactersText, "invalid_name"),
            .. Rows(Strings.ErrorFundsTitle, Strings.ErrorFundsText, "not_enough_funds"),
            .. Rows(Strings.ErrorExperienceTitle, Strings.ErrorExperienceText, "not_enough_experience"),
            .. Rows(Strings.ErrorLivesTitle, Strings.ErrorLivesText, "no_lives_left"),
            .. Rows(Strings.ErrorOfferTitle, Strings.ErrorOfferText, "shop_item_finished", "shop_item_not_active"),
            .. Rows(
                Strings.ErrorDeckTitle,
                Strings.ErrorDeckText,
                "too_few_cards",
                "too_many_cards",
                "too_many_duplicates",
                "unowned_cards",
                "includes_tokens",
                "unknown_deck"
            ),
            .. Rows(Strings.ErrorDeckCodeTitle, Strings.ErrorDeckCodeText, "invalid_deck_code"),
            .. Rows(Strings.ErrorDeckElsewhereTitle, Strings.ErrorDeckElsewhereText, "deck_changed_elsewhere"),
            .. Rows(Strings.ErrorInMatchTitle, Strings.ErrorInMatchText, "already_in_match"),
        ];

    /// <summary>What goes wrong now and then, and is no fault of the game's.</summary>
    static IEnumerable<ErrorInfo> Troubles =>
        [
            .. Rows(
                Strings.ErrorNetworkTitle,
                Strings.ErrorNetworkText,
                ErrorCodes.NetworkError,
                "no_connection",
                "socket_exception",
                "server_connection_failed",
                "failed_rpc_send",
                "failed_matchmaking",
                "failed_match_join",
                "failed_match_state_send"
            ),
            .. Rows(Strings.ErrorNoAnswerTitle, Strings.ErrorNoAnswerText, "no_answer"),
            .. Rows(Strings.ErrorNoAnswerYetTitle, Strings.ErrorNoAnswerYetText, "no_answer_yet"),
            .. Rows(Strings.ErrorMaintenanceTitle, Strings.ErrorMaintenanceText, ErrorCodes.MaintenanceMode),
            .. Rows(Strings.ErrorVersionTitle, Strings.ErrorVersionText, ErrorCodes.ClientVersionError),
            .. Rows(Strings.ErrorNoAccountTitle, Strings.ErrorNoAccountText, "account_not_found"),
            .. Rows(Strings.ErrorDiskFullTitle, Strings.ErrorDiskFullText, "disk_full"),
            .. Rows(Strings.ErrorDiskFullTitle, Strings.ErrorServerDiskFullText, "server_disk_full"),
            .. Rows(Strings.ErrorClaimTitle, Strings.ErrorClaimText, "claim_failed"),
            .. Rows(Strings.ErrorAddressTitle, Strings.ErrorAddressText, "address_not_opened"),
            .. Rows(Strings.ErrorDeckSaveTitle, Strings.ErrorDeckSaveText, "save_deck_failed"),
            .. Rows(
                Strings.ErrorMatchmakingTitle,
                Strings.ErrorMatchmakingText,
                "matchmaking_failed",
                "matchmaking_disconnect",
                "matchmaking_disconnect_no_internet"
            ),
            .. Rows(
                Strings.ErrorMatchOverTitle,
                Strings.ErrorMatchOverText,
                "match_ended",
                "match_not_found",
                "ftue_match_ended"
            ),
            .. Rows(
                Strings.ErrorExpiredTitle,
                Strings.ErrorExpiredText,
                "expired_data",
                "not_possible_now",
                "not_found",
                "leaderboard_not_found",
                "storage_object_edit_failed",
                "version_check_failed"
            ),
        ];

    /// <summary>What should never happen, and is logged in full.</summary>
    static IEnumerable<ErrorInfo> Faults =>
        [
            .. Rows(Strings.ErrorRestartTitle, Strings.ErrorRestartText, ErrorCodes.SomethingWentWrongRestart),
            .. Rows(
                Strings.ErrorSignInTitle,
                Strings.ErrorSignInText,
                "not_authenticated",
                "invalid_credentials",
                "invalid_refresh_token",
                "platform_login_failed",
                "platform_login_unknown_error",
                "steam_unavailable",
                "steam_auth_failed",
                "game_center_auth_failed"
            ),
            .. Rows(
                Strings.ErrorMatchLostTitle,
                Strings.ErrorMatchLostText,
                "match_reconnect_failed",
                "max_attempts_failed",
                "match_load_timeout",
                "match_model_creation_exception",
                "match_model_set_exception",
                "match_input_max_attempts",
                "match_input_max_time"
            ),
            .. Rows(
                Strings.ErrorMatchLostTitle,
                Strings.ErrorLessonLostText,
                "ftue_match_reconnect_failed",
                "ftue_max_attempts_failed"
            ),
            .. Rows(
                Strings.ErrorConnectionGoneTitle,
                Strings.ErrorConnectionGoneText,
                "failed_reconnect",
                "failed_leave_match"
            ),
            .. Rows(
                Strings.ErrorScreenTitle,
                Strings.ErrorScreenText,
                "card_not_found",
                "invalid_data",
                "invalid_field",
                "invalid_id",
                "invalid_injection",
                "invalid_params"
            ),
            .. Rows(
                Strings.ErrorRefusedTitle,
                Strings.ErrorRefusedText,
                "invalid_argument",
                "permission_denied",
                "rpc_not_found",
                "something_went_wrong"
            ),
            .. Rows(Strings.ErrorTurnTitle, Strings.ErrorTurnText, "match_input_exception"),
            .. Rows(Strings.ErrorAccountKeptTitle, Strings.ErrorAccountKeptText, "delete_account_failed"),
            .. Rows(Strings.ErrorDownloadTitle, Strings.ErrorDownloadText, "required_data_failed"),
        ];

    /// <summary>
    /// Makes one row for each code, in the order given: the call for shop offers passes
    /// "shop_item_finished" and "shop_item_not_active" and yields two rows with the same title and
    /// text. Those rows share the same two LocalisedString objects, so a variable put into the text
    /// of one would show in the other; rows from separate calls have their own, because Strings
    /// returns a new object at each read. With no codes the result is empty. The query is lazy and
    /// runs when a group spreads it into its list.
    /// </summary>
    static IEnumerable<ErrorInfo> Rows(LocalisedString title, LocalisedString text, params string[] codes) =>
        codes.Select(code => new ErrorInfo(code, title, text));
}
