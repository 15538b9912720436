using System.Buffers;

namespace Games.Quillmoor.Engine.Scenes;

/// <summary>A copy of some items in pooled storage, for a loop whose callbacks may change the originals.</summary>
readonly ref struct BorrowedCopy<T>
    where T : class
{
    readonly T[] storage;

    public BorrowedCopy(ReadOnlySpan<T> items)
    {
        storage = ArrayPool<T>.Shared.Rent(items.Length);
        items.CopyTo(storage);
        Items = storage.AsSpan(0, items.Length);
    }

    public ReadOnlySpan<T> Items { get; }

    public void Dispose() => ArrayPool<T>.Shared.Return(storage, clearArray: true);
}
