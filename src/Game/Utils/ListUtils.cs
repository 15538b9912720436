namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Searches that give an index, or -1 when nothing matches.</summary>
public static partial class ListUtils
{
    public static int FirstIndexOf<T>(this IEnumerable<T> items, Func<T, bool> predicate)
    {
        foreach (var (index, item) in items.Index())
            if (predicate(item))
                return index;
        return -1;
    }

    public static int LastIndexOf<T>(this IReadOnlyList<T> items, Func<T, int, bool> predicate)
    {
        var index = items.Count - 1;
        while (index >= 0 && !predicate(items[index], index))
            index--;
        return index;
    }

    /// <summary>The same elements in the same order. A missing list equals only another missing list.</summary>
    public static bool ListEqual<T>(this IReadOnlyList<T>? a, IReadOnlyList<T>? b) =>
        a is null || b is null ? a is null && b is null : a.SequenceEqual(b);
}
