/*
 * Carries out notification requests through the phone's notification centre and publishes the push
 * token. The constructor registers the channel that later posts and updates refer to. Scheduling
 * fetches both texts, then posts or updates under the number of the type. The token starts as null
 * and changes when a fetch completes.
 */
using System.Globalization;

namespace Games.Quillmoor.Notifications;

/// <summary>Local notifications on a phone, through its <see cref="INotificationCentre"/>.</summary>
public sealed partial class AndroidNotificationsService : INotificationsService
{
    /// <summary>
    /// A new subscriber gets the latest token at once, which is null until the first fetch has
    /// finished.
    /// </summary>
    readonly BehaviorSubject<string?> pushNotificationToken = new(null);
    readonly NotificationsServiceSettings settings;
    readonly INotificationCentre centre;
    readonly IPushTokenSource pushTokens;

    public AndroidNotificationsService(
        NotificationsServiceSettings settings,
        INotificationCentre centre,
        IPushTokenSource pushTokens
    )
    {
        this.settings = settings;
        this.centre = centre;
        this.pushTokens = pushTokens;
        centre.RegisterChannel(settings.ChannelId, settings.ChannelName, settings.ChannelDescription);
    }

    /// <summary>Gives the enumeration of the application's notification types, for the developer panel.</summary>
    public Func<Type>? GetNotificationType { get; set; }

    public Func<Enum, string>? GetNotificationTypeString { get; set; }

    public string? PushNotificationToken => pushNotificationToken.Value;

    public IObservable<string?> PushNotificationTokenChanged => pushNotificationToken;

    public async Task ScheduleNotification(Enum type, DateTime fireTime, string? intentData = null)
    {
        // Both texts are awaited before the centre is touched, so a missing one fails the task and
        // leaves an earlier notification as it was.
        var title = await TextFor(type, settings.TitleMapping);
        var text = await TextFor(type, settings.DescriptionMapping);
        var notification = new LocalNotification(
            title,
            text,
            settings.SmallIconName,
            settings.LargeIconName,
            fireTime,
            intentData
        );

        var id = IdOf(type);
        // A scheduled or displayed notification is updated under its id, which keeps one per type;
        // an unknown one is posted.
        if (centre.GetStatus(id) is NotificationStatus.Scheduled or NotificationStatus.Delivered)
            centre.Update(id, notification, settings.ChannelId);
        else
            centre.Post(id, notification, settings.ChannelId);
    }

    public void CancelNotification(Enum type) => centre.Cancel(IdOf(type));

    public void CancelAllNotifications() => centre.CancelAll();

    public async Task RequestPermissions(Action<bool> callback)
    {
        centre.RequestPermission();
        // The answer is polled, so the callback runs only once the state has left RequestPending.
        await Wait.While(() => centre.Permission == NotificationPermission.RequestPending);
        callback(centre.Permission == NotificationPermission.Allowed);
    }

    /// <summary>
    /// Also true while a request is pending and after a refusal.
    /// </summary>
    public bool HasPermissionBeenRequested() => centre.Permission != NotificationPermission.NotRequested;

    /// <summary>
    /// The pattern does not match null, so a start without a notification gives null.
    /// </summary>
    public NotificationIntent? GetLastNotificationIntent() =>
        centre.LastOpened is var (id, intentData)
            ? new NotificationIntent(id.ToString(CultureInfo.InvariantCulture), intentData)
            : null;

    public void FetchFirebaseToken() => PublishPushToken().Forget();

    /// <summary>
    /// If the fetch fails, nothing is published and the earlier token stands.
    /// </summary>
    async Task PublishPushToken() => pushNotificationToken.OnNext(await pushTokens.GetPushNotificationToken());

    /// <summary>
    /// Only the number counts, so equal numbers from different enumerations share an id. A value
    /// beyond int throws OverflowException.
    /// </summary>
    static int IdOf(Enum type) => Convert.ToInt32(type, CultureInfo.InvariantCulture);

    static Task<string> TextFor(Enum type, LocalNotificationTypeToLocalizedStringMapping? texts) =>
        texts?.GetDataForId(type.ToString())?.GetTextAsync()
        ?? throw new KeyNotFoundException($"The notification {type} has no text.");
}
