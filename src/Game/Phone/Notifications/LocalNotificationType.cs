using System.Globalization;

namespace QuillmoorGames.Velk.Game.Notifications;

/// <summary>The notifications that the game schedules. The number is the notification's id, and the name keys its texts.</summary>
public enum LocalNotificationType
{
    Test = 0,
    FreePack = 1,
    AppUnopened = 2,
    DailyTasks = 3,
    WeeklyTasks = 4,
    FtueReengagement = 5,
}

/// <summary>Tells the notifications library about the game's notification types.</summary>
public static class NotificationTypeUtilities
{
    public static Type GetNotificationType() => typeof(LocalNotificationType);

    public static string NotificationTypeToString(Enum value) =>
        ((LocalNotificationType)Convert.ToInt32(value, CultureInfo.InvariantCulture)).ToString();
}
