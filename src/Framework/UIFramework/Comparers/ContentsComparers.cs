using System.Runtime.CompilerServices;

namespace Games.Quillmoor.UIFramework.Comparers;

/// <summary>Compares dictionaries entry by entry, in any order; a missing dictionary equals an empty one.</summary>
public sealed class DictionaryContentsComparer<TKey, TValue> : IEqualityComparer<IDictionary<TKey, TValue>?>
{
    public bool Equals(IDictionary<TKey, TValue>? x, IDictionary<TKey, TValue>? y)
    {
        if (x is null || y is null)
            return (x ?? y) is null or { Count: 0 };

        return x.Count == y.Count
            && x.All(entry =>
                y.TryGetValue(entry.Key, out var other) && EqualityComparer<TValue>.Default.Equals(entry.Value, other)
            );
    }

    public int GetHashCode(IDictionary<TKey, TValue>? dictionary) => RuntimeHelpers.GetHashCode(this);
}
