/*
 * Receives the markers that a timeline passes while it plays. A wait marker gives a disposable
 * that is kept until another replaces it, StopWaiting drops it or the component is destroyed; an
 * analytics marker is sent through the injected services.
 */
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Playables.Analytics;
using QuillmoorGames.Velk.Game.Playables.WaitForInput;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

/// <summary>Acts on the wait and analytics markers of the timeline on its object.</summary>
public class FrontendTimelineNotificationReceiver : Component, INotificationReceiver
{
    readonly SerialDisposable waitForInput = new();

    [Inject]
    protected IFtueService FtueService { get; set; } = null!;

    [Inject]
    protected IFirstBootService FirstBootService { get; set; } = null!;

    public virtual void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (notification is WaitForInputMarker wait)
            waitForInput.Disposable = wait.CreateWaitingDisposable(origin);
        else if (notification is BaseAnalyticsMarker analytic)
            analytic.Send(FtueService, FirstBootService, resend: true);
    }

    /// <summary>Leaves the timeline where it is held.</summary>
    protected void StopWaiting() => waitForInput.Disposable = null;

    protected override void OnDestroyed() => waitForInput.Dispose();
}
