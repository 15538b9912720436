using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>A way to play, and the rules that its decks must meet.</summary>
public sealed record GameMode(string Id, GameModeRules Rules)
{
    public const string Ranked = "ranked";
    public const string Chronicle = "chronicle";
}

/// <summary>The deck and matchmaking rules of one game mode.</summary>
public sealed class GameModeRules
{
    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("cardsPerDeck")]
    public int CardsPerDeck { get; set; }

    [JsonProperty("cardCopiesPerDeck")]
    public int CardCopiesPerDeck { get; set; }

    /// <summary>Whether a search may fall back to a computer opponent.</summary>
    [JsonProperty("aiAllowed")]
    public bool AiAllowed { get; set; }

    [JsonProperty("aiTimer")]
    public float AiTimer { get; set; }

    [JsonProperty("allowUnownedCards")]
    public bool AllowUnownedCards { get; set; }
}
