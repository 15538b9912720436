/*
 * Pairs a stack with an observable flag that each change sets after the stack itself, so an
 * observer of the flag already sees the new Count and Newest. Pop throws on an empty stack,
 * whereas Newest gives the default.
 */
namespace QuillmoorGames.Velk.Game.Reactive;

/// <summary>A stack whose emptiness can be observed.</summary>
public sealed class ObservableStack<T>
{
    readonly Stack<T> stack = new();
    readonly ReactiveProperty<bool> hasItems = new(false);

    public IObservable<bool> HasItems => hasItems;

    public int Count => stack.Count;
    public T? Newest => stack.TryPeek(out var item) ? item : default;

    public void Push(T item)
    {
        stack.Push(item);
        hasItems.Value = true;
    }

    public T Pop()
    {
        var item = stack.Pop();
        hasItems.Value = stack.Count > 0;
        return item;
    }

    public void Clear()
    {
        stack.Clear();
        hasItems.Value = false;
    }
}
