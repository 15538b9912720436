/*
 * Checks, against a stubbed notification centre, that scheduling the same notification type twice
 * posts it once and then updates it.
 */
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Notifications;

namespace QuillmoorGames.Velk.Game.Tests.Framework;

public sealed class PhoneNotificationsTests
{
    [Fact]
    public void SchedulingATypeAgainUpdatesItsOneNotification()
    {
        using var engine = new TestEngine();
        var centre = Stub.Of<INotificationCentre>();
        var phone = Stub.For(centre);
        // The status is Unknown until something has been posted and Scheduled from then on, so the
        // second call finds the first notification and takes the update path.
        phone.Answer(
            "GetStatus",
            _ => phone.CallsTo("Post").Count > 0 ? NotificationStatus.Scheduled : NotificationStatus.Unknown
        );
        var texts = new LocalNotificationTypeToLocalizedStringMapping
        {
            ["FreePack"] = new("Strings", "Pack", "A pack waits"),
        };
        var service = new AndroidNotificationsService(
            new() { TitleMapping = texts, DescriptionMapping = texts },
            centre,
            Stub.Of<IPushTokenSource>()
        );

        engine.Run(service.ScheduleNotification(LocalNotificationType.FreePack, Time.LocalNow));
        engine.Run(service.ScheduleNotification(LocalNotificationType.FreePack, Time.LocalNow));

        Assert.Equal(1, Assert.Single(phone.CallsTo("Post"))[0]);
        // The second argument of Update is the notification itself, and its title must be the text
        // mapped to FreePack.
        Assert.Equal("A pack waits", ((LocalNotification)Assert.Single(phone.CallsTo("Update"))[1]!).Title);
    }
}
