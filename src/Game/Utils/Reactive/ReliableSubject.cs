/*
 * Queues values while there are no observers, and otherwise passes them straight on. Only values
 * are queued; errors and completion go directly to the inner subject.
 */
namespace QuillmoorGames.Velk.Game.Reactive;

/// <summary>A subject that keeps what is published while nobody listens, and replays it to the next subscriber.</summary>
public sealed class ReliableSubject<T> : ISubject<T>, IDisposable
{
    readonly Lock observerLock = new();
    readonly Subject<T> subject = new();
    readonly Queue<T> queue = new();

    public void OnNext(T value)
    {
        // The check and the enqueue share the lock with Subscribe, so no value can be queued just
        // after the queue was drained.
        lock (observerLock)
        {
            if (!subject.HasObservers)
            {
                queue.Enqueue(value);
                return;
            }
        }
        subject.OnNext(value);
    }

    public void OnError(Exception error) => subject.OnError(error);

    public void OnCompleted() => subject.OnCompleted();

    public IDisposable Subscribe(IObserver<T> observer)
    {
        lock (observerLock)
        {
            // Drained before attaching, so the newcomer gets the stored values first, oldest
            // first.
            while (queue.TryDequeue(out var value))
                observer.OnNext(value);
            return subject.Subscribe(observer);
        }
    }

    public void Dispose()
    {
        lock (observerLock)
        {
            subject.Dispose();
            queue.Clear();
        }
    }
}
