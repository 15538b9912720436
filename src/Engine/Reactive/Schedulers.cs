/*
 * Runs actions once a time or a frame count is reached on the running application's clock. Each
 * request becomes an Alarm, a condition paired with an action, which joins the application's Waits
 * and rings in the first poll that finds it due. The Rx overloads end in the one that takes a
 * TimeSpan, which goes through After. Without a running application the action is dropped.
 */
using System.Reactive.Concurrency;

namespace Games.Quillmoor.Engine.Reactive;

/// <summary>Schedulers on the application's clock. They deliver on the main thread, never in the frame that asked.</summary>
public static class Schedulers
{
    public static IScheduler Game { get; } = new FrameScheduler(realTime: false);
}

sealed class FrameScheduler(bool realTime) : IScheduler
{
    public DateTimeOffset Now =>
        DateTimeOffset.UnixEpoch.AddSeconds(
            Application.Running?.Clock is { } clock ? (realTime ? clock.RealNow : clock.Now) : 0
        );

    public static IDisposable After(TimeSpan delay, bool realTime, Action action)
    {
        // A socket thread may still publish while the application shuts down.
        if (Application.Running is not { } application)
            return Disposable.Empty;

        var deadline = new Deadline(application.Clock, delay.TotalSeconds, realTime);
        return When(() => deadline.HasPassed, action);
    }

    public static IDisposable AfterFrames(int count, Action action)
    {
        if (Application.Running?.Clock is not { } clock)
            return Disposable.Empty;

        // A count of zero or less is already due, so it rings at the first poll.
        var due = clock.Frame + count;
        return When(() => clock.Frame >= due, action);
    }

    public IDisposable Schedule<TState>(TState state, Func<IScheduler, TState, IDisposable> action) =>
        Schedule(state, TimeSpan.Zero, action);

    /// <summary>
    /// The due time must be based on this scheduler's Now, which counts clock seconds from the Unix
    /// epoch; a wall-clock time would give a delay of decades.
    /// </summary>
    public IDisposable Schedule<TState>(
        TState state,
        DateTimeOffset dueTime,
        Func<IScheduler, TState, IDisposable> action
    ) => Schedule(state, dueTime - Now, action);

    public IDisposable Schedule<TState>(TState state, TimeSpan dueTime, Func<IScheduler, TState, IDisposable> action)
    {
        // The action's own disposable exists only after the alarm rings. This holder lets the
        // caller cancel at any point: before that the alarm is silenced, afterwards the action's
        // result is disposed.
        var started = new SingleAssignmentDisposable();
        return StableCompositeDisposable.Create(
            After(dueTime, realTime, () => started.Disposable = action(this, state)),
            started
        );
    }

    static Alarm When(Func<bool> isDue, Action action)
    {
        var alarm = new Alarm(isDue, action);
        Application.Running?.Waits.Add(alarm);
        return alarm;
    }

    sealed class Alarm(Func<bool> isDue, Action action) : IFrameWaiter, IDisposable
    {
        /// <summary>
        /// Null once disposed, and volatile because Dispose may come from another thread than Poll.
        /// </summary>
        volatile Action? pending = action;

        public bool Poll()
        {
            // A disposed alarm reports itself finished, so it can leave the list without ringing.
            if (pending is not { } ring)
                return true;
            if (!isDue())
                return false;

            ring();
            return true;
        }

        public void Dispose() => pending = null;
    }
}
