using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Playables.Analytics;

/// <summary>A marker that reports the player's progress, and remembers that it has.</summary>
public abstract class BaseAnalyticsMarker(string id) : NotificationMarker(id, NotificationOptions.Retroactive)
{
    public string stepName = "";

    public bool Sent { get; private set; }

    public void ResetSent() => Sent = false;

    /// <summary>Whether to report now; the marker then counts as sent.</summary>
    protected bool TakeTurn(bool resend)
    {
        var isDue = resend || !Sent;
        Sent = true;
        return isDue;
    }
}

/// <summary>Reports a step of the tutorial.</summary>
public sealed class SendAnalyticsEventMarker() : BaseAnalyticsMarker("send_analytics_event")
{
    public string majorStepName = "";

    public void SendAnalytic(IFtueService ftueService, bool resend)
    {
        if (TakeTurn(resend))
            ftueService.SendFtueAnalytic(majorStepName, stepName);
    }
}

/// <summary>Completes a stage of the first boot.</summary>
public sealed class SendFirstBootEventMarker() : BaseAnalyticsMarker("send_first_boot_event")
{
    public void SendAnalytic(IFirstBootService firstBootService, bool resend)
    {
        if (TakeTurn(resend))
            firstBootService.CompleteStage(stepName);
    }
}

/// <summary>Operations on all the analytics markers of a player's timeline.</summary>
public static class AnalyticsMarkerExtensions
{
    public static void ResetAnalytics(this TimelinePlayer? playableDirector)
    {
        foreach (var marker in MarkersOf(playableDirector))
            marker.ResetSent();
    }

    /// <summary>Reports the markers that have not reported yet.</summary>
    public static void SendAllAnalytics(
        this TimelinePlayer? playableDirector,
        IFtueService ftueService,
        IFirstBootService firstBootService
    )
    {
        foreach (var marker in MarkersOf(playableDirector))
            marker.Send(ftueService, firstBootService, resend: false);
    }

    public static void Send(
        this BaseAnalyticsMarker marker,
        IFtueService ftueService,
        IFirstBootService firstBootService,
        bool resend
    )
    {
        (marker as SendAnalyticsEventMarker)?.SendAnalytic(ftueService, resend);
        (marker as SendFirstBootEventMarker)?.SendAnalytic(firstBootService, resend);
    }

    static IEnumerable<BaseAnalyticsMarker> MarkersOf(TimelinePlayer? player) =>
        player?.Timeline?.Markers.OfType<BaseAnalyticsMarker>() ?? [];
}
