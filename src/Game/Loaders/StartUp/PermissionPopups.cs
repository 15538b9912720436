/*
 * Leads the player through the notification, tracking and consent prompts in a fixed order,
 * awaiting each before the next. Display is one retried step of the start, so a failure in a later
 * prompt runs it again from the top, where HasPermissionBeenRequested decides whether the
 * notification prompt is repeated.
 */
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.FirstBoot;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks the player, one after the other, for the permissions that the game has not asked for before.</summary>
sealed class PermissionPopups(
    INotificationsService notificationsService,
    IAppTrackingTransparencyService appTrackingTransparencyService,
    IUsercentricsService usercentricsService,
    IAnalyticService analyticsService,
    StartUpProgress progress
)
{
    public async Task Display()
    {
        if (!notificationsService.HasPermissionBeenRequested())
            await RequestNotificationPermission();
        progress.Track("passed_notification_permissions");

        await appTrackingTransparencyService.RequestTrackingAuthorization().FirstValue();
        progress.Track("passed_idfa");

        // Marked before the prompt and without an attribution event, so a player who leaves while
        // it is open has the shown stage but not the closed one.
        progress.Complete(FirstBootStage.CmpPopupShown);
        await usercentricsService.Initialise().FirstValue();
        progress.Reach(FirstBootStage.CmpPopupClosed, "passed_cmp");
        GameLogger.Info("Finished getting permissions!");
    }

    Task RequestNotificationPermission()
    {
        Record(FirstBootStage.NotificationPopupShown, new() { ["action"] = "shown_popup" });
        return notificationsService.RequestPermissions(granted =>
            Record(
                FirstBootStage.NotificationPopupClosed,
                new() { ["action"] = "responded", ["response"] = granted ? "authorised" : "denied" }
            )
        );

        // The analytics event is not awaited and its failure is only logged, so sending it does
        // not hold up the prompts.
        void Record(string stage, Dictionary<string, object?> payload)
        {
            progress.Complete(stage);
            analyticsService.SendAnalyticEvent("notification_popup", payload).Forget(GameLogger.Exception);
        }
    }
}
