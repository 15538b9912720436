namespace QuillmoorGames.Velk.Game.FirstBoot;

/// <summary>Reports how far a player gets through the game's first start on a device.</summary>
public interface IFirstBootService
{
    /// <summary>Records a milestone: one of <see cref="FirstBootStage"/>, or a step name of a cut-scene's own.</summary>
    void CompleteStage(string stageTrackingId);
}

/// <summary>The milestones of the first start.</summary>
public static class FirstBootStage
{
    public const string InitialisedUserAcquisition = "initialised_user_acquisition";
    public const string CheckedClientVersion = "checked_client_version";
    public const string AttemptAutoLogin = "attempt_auto_login";
    public const string LoginPopupShown = "login_popup_shown";
    public const string LoginPopupClosed = "login_popup_closed";
    public const string LoginSuccessful = "login_successful";
    public const string NotificationPopupShown = "notification_popup_shown";
    public const string NotificationPopupClosed = "notification_popup_closed";
    public const string CmpPopupShown = "cmp_popup_shown";
    public const string CmpPopupClosed = "cmp_popup_closed";
    public const string RequiredUpdatesDownloaded = "required_updates_downloaded";
    public const string CardDataInitialised = "card_data_initialised";
    public const string NakamaAccountUpdated = "nakama_account_updated";
    public const string CheckedFtueProgress = "checked_ftue_progress";
    public const string FtueMatchCreated = "ftue_match_created";
    public const string FtueMatchLoaded = "ftue_match_loaded";
    public const string Finished = "finished";
}
