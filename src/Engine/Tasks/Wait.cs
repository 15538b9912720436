namespace Games.Quillmoor.Engine.Tasks;

/// <summary>Waits on the frame loop. Each resumes on the main thread; a cancelled one ends on the next frame.</summary>
public static class Wait
{
    public static Task NextFrame(CancellationToken token = default) => Frames(1, token);

    public static Task Frames(int count, CancellationToken token = default)
    {
        var due = Time.Frame + Math.Max(count, 1);
        return Until(() => Time.Frame >= due, token);
    }

    /// <summary>Resumes once this frame has been laid out and is ready to draw.</summary>
    public static Task EndOfFrame(CancellationToken token = default) =>
        Start(Application.Current.EndOfFrameWaits, static () => true, token);

    /// <summary>Waits in game time. Even a wait of zero lasts until the next frame.</summary>
    public static Task Seconds(double seconds, CancellationToken token = default) =>
        Delay(seconds, realTime: false, token);

    public static Task For(TimeSpan time, CancellationToken token = default) => Seconds(time.TotalSeconds, token);

    public static Task RealSeconds(double seconds, CancellationToken token = default) =>
        Delay(seconds, realTime: true, token);

    /// <summary>Tests the condition once a frame, and not at the time of the call.</summary>
    public static Task Until(Func<bool> condition, CancellationToken token = default) =>
        Start(Application.Current.Waits, condition, token);

    public static Task While(Func<bool> condition, CancellationToken token = default) =>
        Until(() => !condition(), token);

    /// <summary>Like <see cref="Task.WhenAll(IEnumerable{Task})"/>, but ends at the first failure or cancellation.</summary>
    public static Task All(params IEnumerable<Task> tasks)
    {
        var all = new TaskCompletionSource();
        var list = tasks.ToList();
        var remaining = list.Count;
        foreach (var task in list)
            task.ContinueWith(
                Finish,
                CancellationToken.None,
                TaskContinuationOptions.ExecuteSynchronously,
                TaskScheduler.Default
            );
        return list.Count == 0 ? Task.CompletedTask : all.Task;

        void Finish(Task task)
        {
            var endsTheWait = !task.IsCompletedSuccessfully || Interlocked.Decrement(ref remaining) == 0;
            if (endsTheWait)
                all.TrySetFromTask(task);
        }
    }

    public static async Task<T[]> All<T>(params IEnumerable<Task<T>> tasks)
    {
        var list = tasks.ToList();
        await All(list.Cast<Task>());
        return await Task.WhenAll(list);
    }

    static Task Delay(double seconds, bool realTime, CancellationToken token)
    {
        var rounded = Math.Round(seconds, 3);
        ArgumentOutOfRangeException.ThrowIfNegative(rounded + 0.0, nameof(seconds));
        var deadline = new Deadline(Application.Current.Clock, rounded, realTime);
        return Until(() => deadline.HasPassed, token);
    }

    static Task Start(FrameWaits waits, Func<bool> condition, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);

        var waiter = new Waiter(condition, token);
        waits.Add(waiter);
        return waiter.Task;
    }

    sealed class Waiter(Func<bool> condition, CancellationToken token) : TaskCompletionSource, IFrameWaiter
    {
        public bool Poll()
        {
            if (token.IsCancellationRequested)
                return TrySetCanceled(token);

            try
            {
                return condition() && TrySetResult();
            }
            catch (Exception error)
            {
                return TrySetException(error);
            }
        }
    }
}
