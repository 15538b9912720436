using System.Globalization;

namespace QuillmoorGames.Velk.Game.Notifications;

/// <summary>Tells the notifications library about the game's notification types.</summary>
public static class NotificationTypeUtilities
{
    public static Type GetNotificationType() => typeof(LocalNotificationType);

    public static string NotificationTypeToString(Enum value) =>
        ((LocalNotificationType)Convert.ToInt32(value, CultureInfo.InvariantCulture)).ToString();
}
