namespace QuillmoorGames.Velk.Game.Playables.WaitForInput;

/// <summary>Holds the timeline on its object at each wait marker until a tap or a press of its own button.</summary>
public sealed class TimelineWaitForInput : Component, INotificationReceiver
{
    public bool anyTapAnywhere = true;
    public Button? button;

    readonly SerialDisposable wait = new();

    public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (notification is not WaitForInputMarker)
            return;

        origin.Pause();
        var inputs = Pointers.Releases.Where(_ => anyTapAnywhere).Merge(button?.Clicked ?? Observable.Never<Unit>());
        wait.Disposable = inputs.Subscribe(_ => origin.Resume());
    }

    protected override void OnDestroyed() => wait.Dispose();
}
