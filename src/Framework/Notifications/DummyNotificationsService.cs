namespace Games.Quillmoor.Notifications;

/// <summary>For platforms without local notifications: logs every call and schedules nothing.</summary>
public sealed class DummyNotificationsService : INotificationsService
{
    public string PushNotificationToken => "";

    public IObservable<string?> PushNotificationTokenChanged => Observable.Return(PushNotificationToken);

    public Task ScheduleNotification(Enum type, DateTime fireTime, string? intentData = null)
    {
        GameLogger.InfoFormat("ScheduleNotificationWithId({0}, {1}, {2})", type, fireTime, intentData);
        return Task.CompletedTask;
    }

    public void CancelNotification(Enum type) => GameLogger.InfoFormat("CancelNotification({0})", type);

    public void CancelAllNotifications() => GameLogger.Info("CancelAllNotifications");

    public async Task RequestPermissions(Action<bool> callback)
    {
        GameLogger.Info("RequestPermissions");
        await Wait.NextFrame();
    }

    // Callers ask this first, so they never start a request that would go unanswered.
    public bool HasPermissionBeenRequested() => true;

    public NotificationIntent? GetLastNotificationIntent()
    {
        GameLogger.Info("GetLastNotificationIntent()");
        return null;
    }

    public void FetchFirebaseToken() => GameLogger.Info("FetchFirebaseToken()");
}
