using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>A named, ordered list of cards built for one game mode; the value of a stored deck.</summary>
public sealed partial class Deck
{
    /// <summary>Without one, the deck is called by the server's text for its id.</summary>
    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("cards", NullValueHandling = NullValueHandling.Ignore)]
    public List<DeckCard> Cards { get; set; } = [];

    [JsonProperty("game_mode", NullValueHandling = NullValueHandling.Ignore)]
    public string GameMode { get; set; } = "";

    /// <summary>Set on every deck that the player made, rather than was given.</summary>
    [JsonProperty("new_deck")]
    public bool NewDeck { get; set; }

    public Deck Clone()
    {
        var copy = (Deck)MemberwiseClone();
        copy.Cards = Cards.ConvertAll(card => card.Clone());
        return copy;
    }

    /// <summary>The card ids in the short form that analytics report.</summary>
    public string[] GetCardIds() => [.. Cards.Select(card => card.Id.Replace("Card_", ""))];
}
