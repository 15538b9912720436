namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Dictionaries in logs. Look-ups with a default are the standard library's <c>GetValueOrDefault</c>.</summary>
public static class DictionaryUtils
{
    public static string PrintKeyValues<TKey, TValue>(this IReadOnlyCollection<KeyValuePair<TKey, TValue>> entries) =>
        entries.Count == 0
            ? "{<EMPTY>}"
            : $"{{{string.Join(", ", entries.Select(entry => $"{entry.Key}: {entry.Value}"))}}}";
}

/// <summary>Compares pairs by their keys alone.</summary>
public sealed class DictionaryKeyComparer<TKey, TValue> : IEqualityComparer<KeyValuePair<TKey, TValue>>
    where TKey : notnull
{
    public bool Equals(KeyValuePair<TKey, TValue> x, KeyValuePair<TKey, TValue> y) => x.Key.Equals(y.Key);

    public int GetHashCode(KeyValuePair<TKey, TValue> pair) => pair.Key.GetHashCode();
}
