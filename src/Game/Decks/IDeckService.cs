using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>The player's decks. Edits stay on the client until a deck is saved.</summary>
public interface IDeckService
{
    IObservable<DeckInfo?> SelectedDeck { get; }

    /// <summary>Every deck by id. Edits change the dictionary in place and publish it again.</summary>
    IObservable<Dictionary<string, DeckInfo>> Decks { get; }

    IObservable<List<GameMode>> GameModeList { get; }
    IObservable<bool> HasDeckEditHistory { get; }

    /// <summary>The rules of a game mode, once they are known.</summary>
    GameModeRules? GetRules(string gameMode);

    /// <summary>Selects a deck at once, and stores the choice in the background.</summary>
    void UpsertSelectedDeck(string deckId);

    /// <summary>Reads the owned cards, the game modes, the selection and the decks from the server, and publishes them.</summary>
    Task GetDeckInformation();

    /// <summary>Adds an empty, unsaved deck and gives its id.</summary>
    string InitialiseNewDeck(string gameMode);

    /// <summary>Adds an unsaved deck and gives its id; throws <see cref="InvalidDeckCodeException"/>.</summary>
    string InitialiseNewDeck(string? deckCode, string gameMode);

    /// <summary>Previews a deck code without adding its deck; throws <see cref="InvalidDeckCodeException"/>.</summary>
    DeckInfo GetDeckInfoFromCode(string? deckCode, string gameMode);

    /// <summary>
    /// Ends the editing of a deck, after which its changes cannot be undone, and stores them. A deck without cards is not
    /// stored: a new one goes, and an older one comes back as it was.
    /// </summary>
    /// <param name="edited">Whether to tell analytics that the player edited the deck.</param>
    Task SaveDeck(string deckId, bool edited);

    Task SaveAllDecks();

    /// <summary>Stores what the server has yet to get of any deck. A match comes after that, since it is played with what is stored.</summary>
    Task StoreUnsaved();

    Task DeleteDeck(string? deckId);

    void AddCardToDeck(string deckId, CardCollectionCardData card);

    /// <summary>Appends a slot, unless the deck is full.</summary>
    void AddCardToDeck(string deckId, DeckCard card);

    void RemoveCardFromDeck(string deckId, DeckCard card);

    void RemoveCardFromDeck(string deckId, CardCollectionCardData card);

    /// <summary>Puts another entry's deck under this id. Neither this nor an earlier edit can be undone.</summary>
    void UpdateDeck(string deckId, DeckInfo source);

    void ChangeDeckName(string deckId, string? name);

    /// <summary>The number of cards at each cost, up to the highest; null for an unknown deck.</summary>
    IObservable<List<int>?> GetManaCurve(string? deckId);

    IObservable<string?> GetDeckNameAsync(string? deckId);

    string GetDeckName(string deckId, Deck deck);

    /// <summary>The deck's place among all by age, oldest first, which gives it the same box in every list; or -1.</summary>
    int GetDeckBoxIndex(string deckId);

    /// <summary>
    /// The deck's issue in each game mode. A full deck is first given the copies that the player owns for its empty slots;
    /// if there were any, all decks are stored in the background.
    /// </summary>
    Dictionary<string, DeckException?> CheckDeckValidity(Deck deck);

    void Undo();

    void UndoAll();

    /// <summary>The decks built for the latest game mode, whatever their issues.</summary>
    IObservable<Dictionary<string, DeckInfo>> GetValidDecks(IObservable<string> gameModeId);

    void ConvertDeck(string deckId, string gameMode);

    Deck? GetDeckByKey(string? deckId);

    /// <summary>The selected id, when it names a known deck.</summary>
    string? GetSelectedDeckId();
}
