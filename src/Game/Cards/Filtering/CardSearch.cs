using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Matches search words against a card's texts, blind to case, spaces and accents.</summary>
public static class CardSearch
{
    /// <summary>Whether every term is found in the name, tags, rarity or traits of a localised card.</summary>
    public static bool Matches(CardData card, string? rarityName, IEnumerable<string> terms) =>
        terms.Select(Fold).All(term => MatchesTerm(card, rarityName, term));

    /// <summary>Whether one of the card's tags has the term. Its other texts do not count: "other" is also in "another".</summary>
    public static bool IsTagged(CardData card, string term) =>
        Tags(card).Any(tag => Fold(tag).ContainsIgnoreDiacritics(Fold(term)));

    /// <summary>The text in capitals and without white space.</summary>
    public static string Fold(string? text) => text.RemoveWhitespace()?.ToUpperInvariant() ?? "";

    static bool MatchesTerm(CardData card, string? rarityName, string term) =>
        SearchableTexts(card).Any(text => Fold(text).ContainsIgnoreDiacritics(term))
        || (rarityName is not null && Fold(rarityName).StartsWithIgnoreDiacritics(term));

    static IEnumerable<string> Tags(CardData card) => [.. card.Flags ?? [], .. card.SearchTerms ?? []];

    static IEnumerable<string?> SearchableTexts(CardData card) =>
        [
            card.Name,
            .. Tags(card),
            .. (card.Traits ?? []).Values.Select(trait => trait.Name + trait.Description.RemoveRichText()),
        ];
}
