namespace Games.Quillmoor.Engine.Tasks;

/// <summary>Work that takes real time off the main thread. It is counted, so that a test can hold game time until it is done.</summary>
public static class Worker
{
    static int inFlight;
    static int started;

    public static bool IsBusy => Volatile.Read(ref inFlight) > 0;

    /// <summary>How many pieces of work there have been, for measuring.</summary>
    public static int Started => Volatile.Read(ref started);

    public static Task Run(Action work, CancellationToken token = default) => Task.Run(work, token).Tracked();

    public static Task Run(Func<Task> work, CancellationToken token = default) => Task.Run(work, token).Tracked();

    public static Task<T> Run<T>(Func<T> work, CancellationToken token = default) => Task.Run(work, token).Tracked();

    public static Task<T> Run<T>(Func<Task<T>> work, CancellationToken token = default) =>
        Task.Run(work, token).Tracked();

    /// <summary>
    /// Counts a request or a file operation as in flight until whoever awaits the result has been handed it. The task must
    /// not need the main thread, which may end before it.
    /// </summary>
    public static Task Tracked(this Task task)
    {
        var relay = new TaskCompletionSource();
        Track(task, () => relay.SetFromTask(task));
        return relay.Task;
    }

    /// <inheritdoc cref="Tracked(Task)"/>
    public static Task<T> Tracked<T>(this Task<T> task)
    {
        var relay = new TaskCompletionSource<T>();
        Track(task, () => relay.SetFromTask(task));
        return relay.Task;
    }

    static void Track(Task task, Action deliver)
    {
        Interlocked.Increment(ref started);
        Interlocked.Increment(ref inFlight);
        task.ContinueWith(
            _ =>
            {
                deliver();
                Interlocked.Decrement(ref inFlight);
            },
            CancellationToken.None,
            TaskContinuationOptions.ExecuteSynchronously,
            TaskScheduler.Default
        );
    }
}
