namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Converts the server's time stamps.</summary>
public static class DateTimeUtils
{
    /// <summary>Seconds since 1970 in UTC, as a local date and time.</summary>
    public static DateTime UnixTimeStampToDateTime(double seconds) =>
        DateTime.UnixEpoch.AddSeconds(seconds).ToLocalTime();
}
