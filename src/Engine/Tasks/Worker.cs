namespace Games.Quillmoor.Engine.Tasks;

/// <summary>Work that takes real time off the main thread. It is counted, so that a test can hold game time until it is done.</summary>
public static class Worker
{
    static int inFlight;

    public static bool IsBusy => Volatile.Read(ref inFlight) > 0;

    public static Task Run(Action work, CancellationToken token = default) => Task.Run(work, token).Tracked();

    public static Task Run(Func<Task> work, CancellationToken token = default) => Task.Run(work, token).Tracked();

    public static Task<T> Run<T>(Func<T> work, CancellationToken token = default) => Task.Run(work, token).Tracked();

    public static Task<T> Run<T>(Func<Task<T>> work, CancellationToken token = default) =>
        Task.Run(work, token).Tracked();

    /// <summary>Counts a request or a file operation as in flight until it ends.</summary>
    public static TTask Tracked<TTask>(this TTask task)
        where TTask : Task
    {
        Interlocked.Increment(ref inFlight);
        task.ContinueWith(
            static _ => Interlocked.Decrement(ref inFlight),
            CancellationToken.None,
            TaskContinuationOptions.ExecuteSynchronously,
            TaskScheduler.Default
        );
        return task;
    }
}
