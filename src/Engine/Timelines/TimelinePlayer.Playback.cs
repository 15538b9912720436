/*
 * Moves the playhead over a span of time, for the player's own update or for a clip that drives
 * it. Advance splits the step at the timeline's end and PlayTo splits it at each due marker. Show
 * and Notify run hooks that may stop, pause or move the player, so PlayTo gives up once its graph
 * or target no longer holds.
 */
namespace Games.Quillmoor.Engine.Timelines;

public sealed partial class TimelinePlayer
{
    object? driver;
    bool isNotifying;
    bool hasJumped;

    /// <summary>Hands the passing of time to a clip of another timeline.</summary>
    internal void BeginDriving(object newDriver, double startTime)
    {
        Time = startTime;
        driver = newDriver;
        Play();
    }

    internal bool IsDrivenBy(object candidate) => driver == candidate;

    internal void EndDriving(object oldDriver)
    {
        // A clip that has lost its hold to a later driver must not pause the player.
        if (driver != oldDriver)
            return;
        driver = null;
        Pause();
    }

    internal void Advance(double seconds)
    {
        var end = Duration;
        var target = time + seconds;
        if (!PlayTo(Math.Min(target, end)) || target < end)
            return;

        if (WrapMode == WrapMode.Loop && end > 0)
        {
            // Writes the field, since the Time setter would reset the queue and let Once markers
            // fire again. With an end of 4, a target of 9 goes on to 1, without playing the extra
            // round.
            graph!.Markers.Jump(end, time = 0);
            PlayTo(target % end);
        }
        else if (WrapMode == WrapMode.None && driver is null)
            Stop();
    }

    /// <summary>Plays up to a time, halting at each marker. False when a receiver or clip took over.</summary>
    bool PlayTo(double target)
    {
        if (graph is not { } playing)
            return false;

        hasJumped = false;
        while (playing.Markers.TakeDue(target) is { } due)
        {
            // A retroactive marker may lie behind the playhead: one at 1, taken between 3 and 3.1,
            // shows at 3 and does not rewind.
            Show(playing, Math.Clamp(due.Marker.Time, Math.Min(time, target), target));
            if (graph == playing)
                Notify(due);
            if (IsInterrupted(playing))
                return false;
        }

        Show(playing, target);
        return !IsInterrupted(playing);
    }

    bool IsInterrupted(TimelineGraph playing) => hasJumped || graph != playing || !IsPlaying;

    void Show(TimelineGraph playing, double newTime)
    {
        var from = time;
        time = newTime;
        playing.Evaluate(newTime, from);
    }

    void Notify(MarkerQueue.Entry due)
    {
        var audience = due.Track is null ? SceneObject : References.As<SceneObject>(GetBinding(due.Track));
        // While this is set, a receiver's return to 0 counts as a jump, so Once markers stay
        // fired.
        isNotifying = true;
        try
        {
            due.Marker.OnFired(this, due.Track);
            using var components = new BorrowedCopy<Component>(audience is null ? [] : audience.ComponentSpan);
            foreach (var component in components.Items)
                (component as INotificationReceiver)?.OnNotify(this, due.Marker);
        }
        finally
        {
            isNotifying = false;
        }
    }
}
