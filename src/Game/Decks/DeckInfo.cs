namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>The client's entry for one deck: the deck, its storage version and its validity.</summary>
public sealed class DeckInfo(string id, string gameMode)
{
    /// <summary>The version with which storage accepts a write only if the object is new.</summary>
    public const string NeverStored = "*";

    public string Id { get; } = id;

    /// <summary>What is wrong with the deck in each game mode; null where it is valid.</summary>
    public Dictionary<string, DeckException?> Issues { get; set; } = [];

    public Deck Deck { get; set; } = new() { GameMode = gameMode, NewDeck = true };
    public string Version { get; set; } = NeverStored;

    /// <summary>In UTC. Screens order their deck lists by it.</summary>
    public DateTime CreateTime { get; set; } = Time.UtcNow;

    public bool IsStored => Version != NeverStored;
    public bool HasCards => Deck.Cards.Count > 0;

    public bool IsValid(string? gameModeId) =>
        gameModeId is not null && Issues.TryGetValue(gameModeId, out var issue) && issue is null;

    /// <summary>The cards that would make the deck whole, whether they have yet to be added or to be found.</summary>
    public int CardsMissing(string? gameModeId) =>
        Issues.GetValueOrDefault(gameModeId ?? "") switch
        {
            TooFewCards few => few.Missing,
            UnownedCards unowned => unowned.CardIds.Length,
            _ => 0,
        };

    public DeckInfo Clone()
    {
        var copy = (DeckInfo)MemberwiseClone();
        copy.Issues = Issues.ToDictionary(issue => issue.Key, issue => issue.Value?.Clone());
        copy.Deck = Deck.Clone();
        return copy;
    }

    public void AddCard(DeckCard card) => Deck.Cards.Add(card);

    /// <summary>Removes the first slot that holds the same card, and says whether there was one.</summary>
    public bool RemoveCard(DeckCard card) => Deck.Cards.Remove(card);

    public void ChangeName(string? name) => Deck.Name = name;
}
