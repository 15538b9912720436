/*
 * Treats pairs with equal keys as equal whatever their values, and hashes the key alone to agree
 * with that.
 */
namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Compares pairs by their keys alone.</summary>
public sealed class DictionaryKeyComparer<TKey, TValue> : IEqualityComparer<KeyValuePair<TKey, TValue>>
    where TKey : notnull
{
    public bool Equals(KeyValuePair<TKey, TValue> x, KeyValuePair<TKey, TValue> y) => x.Key.Equals(y.Key);

    public int GetHashCode(KeyValuePair<TKey, TValue> pair) => pair.Key.GetHashCode();
}
