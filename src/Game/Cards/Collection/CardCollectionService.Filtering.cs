/*
 * Builds the collection's visible list, and builds it again whenever the entries or the wallet
 * change, reading the filter afresh each time. Entries are reversed before sorting; as the sort is
 * stable, that order decides between those that the comparer ranks equal.
 */
namespace QuillmoorGames.Velk.Game.Cards;

public sealed partial class CardCollectionService
{
    public IObservable<List<CardCollectionCardData>> CreateFilteredCardList(CardFilter filter) =>
        collectionData.CombineLatest(
            walletService.Wallet,
            (entries, wallet) =>
            {
                var terms = filter.GetSearchTerms();

                // Of several copies of a card, the newest comes first.
                return entries
                    .AsEnumerable()
                    .Reverse()
                    .Where(entry => Passes(entry, filter) && MatchesSearch(entry.CardData, terms))
                    .Order<CardCollectionCardData>(new CollectionCardComparer(filter, wallet))
                    .ToList();
            }
        );

    /// <summary>
    /// The cost tested is the entry's own, which includes selected upgrades in the chronicle's
    /// view.
    /// </summary>
    bool Passes(CardCollectionCardData entry, CardFilter filter) =>
        IsReleased(entry.CardData)
        && (filter.AllowTokens || !entry.CardData.Token)
        && filter.AllowsCost(entry.Blood)
        && (filter.ShowUnowned || entry.Owned)
        && (filter.QuickSearchTerm is not { Length: > 0 } tag || CardSearch.IsTagged(entry.CardData, tag));

    /// <summary>
    /// Without search terms every card matches, and no text has to be localised.
    /// </summary>
    bool MatchesSearch(CardData card, string[] terms) =>
        terms.Length == 0
        || CardSearch.Matches(Localise(card), cardDataService.GetRarityLocString(card.Rarity)?.GetText(), terms);
}
