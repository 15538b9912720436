/*
 * Maps a tracking permission to a fixed text for analytics; a value outside the four named ones,
 * such as a number cast to the enum, gives "invalid" instead of an exception.
 */
namespace QuillmoorGames.Velk.Game.ConsentManagement;

/// <summary>Tracking answers as analytics names them.</summary>
public static class AuthorizationStatusUtils
{
    public static string ToAnalyticsResponseString(this AuthorizationStatus status) =>
        status switch
        {
            AuthorizationStatus.Authorized => "authorized",
            AuthorizationStatus.Denied => "denied",
            AuthorizationStatus.NotDetermined => "notDetermined",
            AuthorizationStatus.Restricted => "restricted",
            _ => "invalid",
        };
}
