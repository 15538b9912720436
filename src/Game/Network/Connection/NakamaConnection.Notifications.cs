/*
 * Publishes the server's notifications, both those received live and those stored while the player
 * was away, together with stream state. UpdateNotificationList reads the stored ones page by page
 * and publishes them as one list, while the OnReceived handlers pass on what arrives live. Stream
 * messages labelled "account" are not passed on; they trigger an account refresh.
 */
using Nakama;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    const int NotificationPageSize = 100;

    readonly Subject<IApiNotification> notification = new();
    /// <summary>
    /// Null means not loaded yet; an empty list means that nothing was stored.
    /// </summary>
    readonly BehaviorSubject<IReadOnlyList<IApiNotification>?> offlineNotificationList = new(null);
    readonly BehaviorSubject<IStreamState?> receivedStreamState = new(null);

    public IObservable<IApiNotification> Notification => notification;
    public IObservable<IReadOnlyList<IApiNotification>?> OfflineNotificationList => offlineNotificationList;
    public IObservable<IStreamState?> StreamState => receivedStreamState;

    public async Task DeleteNotifications(IApiNotification apiNotification)
    {
        await MainThread.Switch();
        await Client.DeleteNotificationsAsync(await GetConnectedSession(), [apiNotification.Id]);
    }

    async Task UpdateNotificationList()
    {
        await MainThread.Switch();
        var stored = new List<IApiNotification>();
        var page = await Client.ListNotificationsAsync(Session, NotificationPageSize);
        // Reads on until a page comes back empty, so 150 stored notifications take three requests,
        // returning 100, 50 and 0.
        while (page.Notifications.Any())
        {
            stored.AddRange(page.Notifications);
            page = await Client.ListNotificationsAsync(Session, NotificationPageSize, page.CacheableCursor);
        }

        // Published after the last page, so subscribers do not see a partial list; a request that
        // fails leaves the previous one.
        offlineNotificationList.OnNext(stored);
        GameLogger.Info($"Updated notification list with {stored.Count} entries");
    }

    void OnReceivedNotification(IApiNotification received)
    {
        GameLogger.Info(
            $"Received notification with code '{received.Code}' and subject '{received.Subject}' and content {received.Content}"
        );
        notification.OnNext(received);
    }

    void OnReceivedStreamState(IStreamState state)
    {
        GameLogger.Info($"Received Stream with mode '{state.Stream.Mode}' & label '{state.Stream.Label}'");
        // The message serves only as a signal here: the account itself is read again from the
        // server.
        if (state.Stream.Label == "account")
            UpdateAccount().Forget();
        else
            receivedStreamState.OnNext(state);
    }
}
