/*
 * Draws the developer panel for notifications, with their states, a test button and the push
 * token. CheatGUI reaches DrawPanel only for the Android service with both of its naming delegates
 * set, and otherwise shows a label.
 */
namespace Games.Quillmoor.Notifications;

public sealed partial class AndroidNotificationsService
{
    [CheatGUI("Notifications")]
    static void CheatGUI(INotificationsService service)
    {
        if (
            service is AndroidNotificationsService
            {
                GetNotificationType: { } types,
                GetNotificationTypeString: { } nameOf
            } phone
        )
            phone.DrawPanel(types(), nameOf);
        else
            Gui.Label("This platform has no local notifications.");
    }

    void DrawPanel(Type types, Func<Enum, string> nameOf)
    {
        // Types that the centre reports as Unknown get no line.
        foreach (Enum type in Enum.GetValues(types))
            if (centre.GetStatus(IdOf(type)) is not NotificationStatus.Unknown and var status)
                Gui.Label($"{nameOf(type)} - {status}");

        if (Gui.Button("Cancel All"))
            CancelAllNotifications();
        if (Gui.Button("Send Test Notification in 10 seconds"))
        {
            CancelNotification(TestNotifType.Test);
            // The test goes through normal scheduling, so both mappings need a text for "Test",
            // and the returned task is not awaited.
            ScheduleNotification(TestNotifType.Test, Time.LocalNow.AddSeconds(10)).Forget();
        }

        Gui.Label($"Push token: {PushNotificationToken}");
        if (Gui.Button("Copy Token"))
            Application.Current.Platform.Clipboard = PushNotificationToken ?? "";
    }
}
