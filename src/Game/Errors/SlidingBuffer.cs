/*
 * Wraps a queue as a bounded history: Add drops the oldest item once the limit is passed, and
 * enumeration runs from oldest to newest.
 */
using System.Collections;

namespace QuillmoorGames.Velk.Game.Errors;

/// <summary>Keeps the latest so many items, oldest first.</summary>
public sealed class SlidingBuffer<T>(int maxCount) : IReadOnlyCollection<T>
{
    readonly Queue<T> queue = new();

    public int Count => queue.Count;

    public void Add(T item)
    {
        queue.Enqueue(item);
        // Each call adds one item, so removing one restores the limit: with 10, the eleventh
        // pushes out the first.
        if (queue.Count > maxCount)
            queue.Dequeue();
    }

    /// <summary>Takes every item out.</summary>
    public T[] Drain()
    {
        var items = queue.ToArray();
        queue.Clear();
        return items;
    }

    public void Clear() => queue.Clear();

    public Queue<T>.Enumerator GetEnumerator() => queue.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
