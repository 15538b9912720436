using QuillmoorGames.Velk.Game.Analytics;

namespace QuillmoorGames.Velk.Game.ConsentManagement;

/// <summary>The phone's prompt for permission to track the player across applications.</summary>
public interface IAppTrackingTransparencyService
{
    IObservable<AuthorizationStatus> RequestTrackingAuthorization();
}

/// <summary>For platforms without that prompt, where tracking counts as authorised.</summary>
public sealed class AppTrackingTransparencyService(IAnalyticService analytics) : IAppTrackingTransparencyService
{
    public IObservable<AuthorizationStatus> RequestTrackingAuthorization()
    {
        GameLogger.Info("ATT Requested...");
        GameLogger.Info("ATT not supported because we're not on iOS!");
        return Observable.Return(AuthorizationStatus.Authorized);
    }

    public void SendTrackingConsentAnalytic(Dictionary<string, object?> payload) =>
        analytics.SendAnalyticEvent("tracking_consent_popup", payload).Forget(GameLogger.Exception);
}

/// <summary>The player's answer to the tracking prompt.</summary>
public enum AuthorizationStatus
{
    Authorized,
    Denied,
    NotDetermined,
    Restricted,
}
