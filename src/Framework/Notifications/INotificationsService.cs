namespace Games.Quillmoor.Notifications;

/// <summary>Schedules notifications on the device. A type has at most one pending; its number is the notification's id.</summary>
public interface INotificationsService
{
    string? PushNotificationToken { get; }

    /// <summary>The push token, now and whenever it changes.</summary>
    IObservable<string?> PushNotificationTokenChanged { get; }

    /// <summary>Schedules a notification for a local time, replacing any earlier one of its type.</summary>
    Task ScheduleNotification(Enum type, DateTime fireTime, string? intentData = null);

    void CancelNotification(Enum type);

    void CancelAllNotifications();

    /// <summary>Asks the player for permission, and tells the callback whether it was given.</summary>
    Task RequestPermissions(Action<bool> callback);

    bool HasPermissionBeenRequested();

    /// <summary>The notification that opened the application, if one did.</summary>
    NotificationIntent? GetLastNotificationIntent();

    void FetchFirebaseToken();
}

/// <summary>The notification that opened the application: its id as decimal text, and the data it was scheduled with.</summary>
public sealed record NotificationIntent(string Type, string? IntentData);

/// <summary>The type of the notification that the developer panel sends.</summary>
public enum TestNotifType
{
    Test,
}
