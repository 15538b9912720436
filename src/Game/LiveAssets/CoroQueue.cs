namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A first-in-first-out queue that one routine on the frame loop can wait on.</summary>
public sealed class CoroQueue<T>
{
    public Queue<T> Queue { get; } = new();
    public int Count => Queue.Count;
    public bool KeepWaiting => Count == 0;

    public void Push(T item) => Queue.Enqueue(item);

    public T Pop() => Queue.Dequeue();

    public T Peek() => Queue.Peek();

    public bool Contains(T item) => Queue.Contains(item);

    public void Clear() => Queue.Clear();

    /// <summary>Ends at once if there is an item, and otherwise in the first frame that finds one.</summary>
    public Task WaitForItem(CancellationToken token) =>
        KeepWaiting || token.IsCancellationRequested ? Wait.While(() => KeepWaiting, token) : Task.CompletedTask;
}
