/*
 * Schedules a local notification for unfinished business when the application pauses or quits, and
 * cancels it on return. Reminders pairs each event with its notification type, and the expiry and
 * tasks come from the events last published.
 */
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Notifications;

namespace QuillmoorGames.Velk.Game.DailyTasks;

public sealed partial class ChallengeEventService
{
    static readonly TimeSpan ReminderLead = TimeSpan.FromHours(5);

    static readonly (string EventId, LocalNotificationType Type)[] Reminders =
    [
        (Consts.ChallengeEvents.DailyTasks, LocalNotificationType.DailyTasks),
        (Consts.ChallengeEvents.SeasonTasks, LocalNotificationType.WeeklyTasks),
    ];

    [Inject]
    INotificationsService notificationsService = null!;

    void RemindWhileAway()
    {
        var application = Application.Current;
        application
            .Paused.Where(paused => paused)
            .AsUnit()
            .Merge(application.Quitting.Take(1))
            .Subscribe(_ => ScheduleLocalNotifications())
            .AddTo(Disposables);
        application.Paused.Where(paused => !paused).Subscribe(_ => CancelLocalNotifications()).AddTo(Disposables);
        // Clears reminders left from an earlier session, as no resume signal need come at launch.
        CancelLocalNotifications();
    }

    void ScheduleLocalNotifications()
    {
        foreach (var (eventId, type) in Reminders)
        {
            // Skips an event that is unknown, not yet loaded or without an expiry.
            if (GetEvent(eventId) is not { ExpireTime: { } expiry } challengeEvent)
                continue;

            // With an expiry at 20:00 UTC the reminder falls at 15:00 UTC, passed on in local
            // time. From 15:00 onwards none is scheduled, as its moment would already be past. A
            // finished but unclaimed task still counts.
            if (expiry - Time.UtcNow > ReminderLead && challengeEvent.Challenges.Any(task => !task.Claimed))
                notificationsService.ScheduleNotification(type, (expiry - ReminderLead).ToLocalTime()).Forget();
        }
    }

    void CancelLocalNotifications()
    {
        foreach (var (_, type) in Reminders)
            notificationsService.CancelNotification(type);
    }
}
