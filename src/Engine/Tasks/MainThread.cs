using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Games.Quillmoor.Engine.Tasks;

/// <summary>The thread that runs the frame loop, and on which every scene object lives.</summary>
public static class MainThread
{
    public static bool IsCurrent => Application.Running?.Context.IsCurrentThread ?? false;

    /// <summary>Runs the action at the start of the next frame. It is dropped if the application ends first.</summary>
    public static void Post(Action action) => Application.Running?.Context.Post(action);

    /// <summary>Runs the action now when on the main thread, and posts it otherwise.</summary>
    public static void Run(Action action)
    {
        if (IsCurrent)
            action();
        else
            Post(action);
    }

    /// <summary>Awaiting this goes on at once on the main thread, and moves there from any other.</summary>
    public static Switcher Switch(CancellationToken token = default) => new(token);

    public readonly struct Switcher(CancellationToken token) : INotifyCompletion
    {
        public bool IsCompleted => IsCurrent;

        public Switcher GetAwaiter() => this;

        public void OnCompleted(Action continuation) => Post(continuation);

        public void GetResult() => token.ThrowIfCancellationRequested();
    }
}

/// <summary>Brings continuations back to the frame loop. Once closed it drops them, so an old run cannot touch a new one.</summary>
sealed class MainThreadContext : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> posted = new();
    readonly int threadId = Environment.CurrentManagedThreadId;
    volatile bool closed;

    public bool IsCurrentThread => Environment.CurrentManagedThreadId == threadId;

    public override SynchronizationContext CreateCopy() => this;

    public override void Post(SendOrPostCallback callback, object? state)
    {
        if (!closed)
            posted.Enqueue((callback, state));
    }

    public void Post(Action action) => Post(static state => ((Action)state!)(), action);

    public bool RunPosted()
    {
        // What is posted meanwhile waits its turn, or a callback that posts itself would hang the frame.
        var count = posted.IsEmpty ? 0 : posted.Count;
        for (var i = 0; i < count && posted.TryDequeue(out var next); i++)
            EngineLog.Guard(next, static item => item.Callback(item.State));
        return count > 0;
    }

    public void Close()
    {
        closed = true;
        posted.Clear();
    }
}
