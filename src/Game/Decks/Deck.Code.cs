/*
 * Converts decks to codes that can be passed around, and back. Only card ids and their order
 * survive: name, variants and bound copies are lost, and the caller of FromCode must supply the
 * game mode.
 */
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Decks;

// A deck code is the card ids, joined by spaces, compressed and written in Base64.
public sealed partial class Deck
{
    const char IdSeparator = ' ';

    public static Deck FromCode(string? code, string gameMode) =>
        new()
        {
            Cards = GetCardsFromString(Base64Compresser.DecompressFromBase64(code)),
            GameMode = gameMode,
            NewDeck = true,
        };

    public static string GetCardIdString(IEnumerable<DeckCard> cards) =>
        string.Join(IdSeparator, cards.Select(card => card.Id));

    public static List<DeckCard> GetCardsFromString(string text)
    {
        var ids = text.Split(IdSeparator);
        // Split turns "A  B" into "A", "" and "B", and empty text into a single "", so both are
        // refused rather than making a slot without a card.
        if (ids.Contains(""))
            throw new ArgumentException("A card id is missing", nameof(text));

        return [.. ids.Select(id => new DeckCard(id))];
    }

    public string Encode() => Base64Compresser.CompressToBase64(GetCardIdString(Cards));
}
