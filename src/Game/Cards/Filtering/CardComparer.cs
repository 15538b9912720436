/*
 * Compares cards key by key in the order of the filter's SortTypes, where the first key that
 * differs decides. FirstDifference holds that loop, and each comparer hands it a comparison for
 * its own element type. Only the collection comparer applies SortDirection.
 */
namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Orders catalogue cards by a filter's sort keys.</summary>
public class CardComparer(CardFilter filter) : IComparer<CardData>
{
    protected CardFilter Filter { get; } = filter;

    /// <summary>
    /// Upgradable falls to the default and counts as a tie, since it is judged on a collection
    /// entry with a wallet.
    /// </summary>
    public static int CompareWithSortType(CardData x, CardData y, SortType sortType) =>
        sortType switch
        {
            SortType.Name => string.CompareOrdinal(x.Name, y.Name),
            SortType.Blood => x.Blood.CompareTo(y.Blood),
            SortType.Power => x.Influence.CompareTo(y.Influence),
            SortType.Id => string.CompareOrdinal(x.Id, y.Id),
            _ => 0,
        };

    public int Compare(CardData? x, CardData? y) => FirstDifference(x, y, CompareWithSortType);

    protected int FirstDifference<T>(T? x, T? y, Func<T, T, SortType, int> compare)
    {
        // Null sorts before a card: with only x null, false.CompareTo(true) gives -1. Two nulls
        // are equal.
        if (x is null || y is null)
            return (y is null).CompareTo(x is null);

        // Without sort keys all cards tie.
        foreach (var sortType in Filter.SortTypes ?? [])
        {
            if (compare(x, y, sortType) is var order and not 0)
                return order;
        }

        return 0;
    }
}

/// <summary>Orders collection entries, in the filter's direction; the wallet decides what is upgradable, which comes last.</summary>
public sealed class CollectionCardComparer(CardFilter filter, IReadOnlyDictionary<string, int>? wallet)
    : CardComparer(filter),
        IComparer<CardCollectionCardData>
{
    public int Compare(CardCollectionCardData? x, CardCollectionCardData? y)
    {
        var order = FirstDifference(x, y, CompareWithSortType);
        // The sign is turned on the final result, so descending order reverses the later keys and
        // the place of nulls too.
        return Filter.SortDirection == SortDirection.Descending ? -order : order;
    }

    public int CompareWithSortType(CardCollectionCardData x, CardCollectionCardData y, SortType sortType) =>
        sortType switch
        {
            SortType.Blood => x.Blood.CompareTo(y.Blood),
            SortType.Power => x.Influence.CompareTo(y.Influence),
            SortType.Upgradable => x.IsUpgradeable(wallet).CompareTo(y.IsUpgradeable(wallet)),
            _ => CompareWithSortType(x.CardData, y.CardData, sortType),
        };
}
