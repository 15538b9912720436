namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Dictionaries in logs. Look-ups with a default are the standard library's <c>GetValueOrDefault</c>.</summary>
public static class DictionaryUtils
{
    public static string PrintKeyValues<TKey, TValue>(this IReadOnlyCollection<KeyValuePair<TKey, TValue>> entries) =>
        entries.Count == 0
            ? "{<EMPTY>}"
            : $"{{{string.Join(", ", entries.Select(entry => $"{entry.Key}: {entry.Value}"))}}}";
}
