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
