namespace Games.Quillmoor.Notifications;

/// <summary>A phone's notification system.</summary>
public interface INotificationCentre
{
    NotificationPermission Permission { get; }

    /// <summary>The notification that opened the application, if one did.</summary>
    (int Id, string? IntentData)? LastOpened { get; }

    /// <summary>Registers a channel of default importance that is private on the lock screen and has no badge, lights or vibration.</summary>
    void RegisterChannel(string? id, string? name, string? description);

    void RequestPermission();

    NotificationStatus GetStatus(int id);

    void Post(int id, LocalNotification notification, string? channelId);

    void Update(int id, LocalNotification notification, string? channelId);

    /// <summary>Cancels a scheduled notification, or removes it if it is displayed.</summary>
    void Cancel(int id);

    void CancelAll();
}

/// <summary>Supplies the token under which the device receives push messages.</summary>
public interface IPushTokenSource
{
    Task<string?> GetPushNotificationToken();
}

/// <summary>A notification as the phone shows it. Tapping it dismisses it.</summary>
public sealed record LocalNotification(
    string Title,
    string Text,
    string SmallIcon,
    string LargeIcon,
    DateTime FireTime,
    string? IntentData
);

/// <summary>Where a notification is in its life.</summary>
public enum NotificationStatus
{
    Unknown,
    Scheduled,
    Delivered,
}

/// <summary>Whether the application may post notifications.</summary>
public enum NotificationPermission
{
    NotRequested,
    RequestPending,
    Allowed,
    Denied,
}
