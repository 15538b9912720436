/*
 * Lets callers search from the end with a predicate that ignores the index.
 */
namespace QuillmoorGames.Velk.Game.Utils;

public static partial class ListUtils
{
    public static int LastIndexOf<T>(this IReadOnlyList<T> items, Func<T, bool> predicate) =>
        items.LastIndexOf((item, _) => predicate(item));
}
