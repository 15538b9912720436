namespace Games.Quillmoor.Engine.Tasks;

/// <summary>Ways to leave, limit and quieten a task.</summary>
public static class FrameTaskExtensions
{
    /// <summary>Lets the task run on. A failure is logged, or given to <paramref name="onError"/>; a cancellation is neither.</summary>
    public static async void Forget(this Task task, Action<Exception>? onError = null)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
            // Cancelling is the ordinary way to end work that nobody waits for.
        }
        catch (Exception error)
        {
            EngineLog.Guard(error, onError ?? EngineLog.Exception);
        }
    }

    /// <summary>Answers whether the task was cancelled, instead of throwing.</summary>
    public static async Task<bool> SuppressCancellation(this Task task)
    {
        try
        {
            await task;
            return false;
        }
        catch (OperationCanceledException)
        {
            return true;
        }
    }

    /// <summary>Throws a <see cref="TimeoutException"/> if the task outlasts the limit. The task itself runs on.</summary>
    public static async Task Timeout(this Task task, TimeSpan limit, bool realTime = false)
    {
        if (!task.IsCompleted)
        {
            var expiry = new TaskCompletionSource();
            using var timer = FrameScheduler.After(limit, realTime, expiry.SetResult);
            if (await Task.WhenAny(task, expiry.Task) != task)
                throw new TimeoutException($"Exceeded the time limit of {limit}.");
        }

        await task;
    }

    public static async Task<T> Timeout<T>(this Task<T> task, TimeSpan limit, bool realTime = false)
    {
        await ((Task)task).Timeout(limit, realTime);
        return await task;
    }

    /// <summary>Cancels on the application's clock. Disposing the result calls it off.</summary>
    public static IDisposable CancelIn(this CancellationTokenSource source, TimeSpan delay, bool realTime = false) =>
        FrameScheduler.After(delay, realTime, source.Cancel);
}
