/*
 * Keeps the decks in one dictionary and the selection as an id, and derives from them the names,
 * curves and filtered lists that others observe. A new deck goes through AddDeck to PublishEdits,
 * which validates and publishes it before handing its id to the DeckWriter. Inventory updates only
 * rebind copies and go through Publish. Initialise has to run before a deck is added, since it
 * creates the writer and ties saving to reconnection and to FTUE stages.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>Holds the player's decks, the game modes' rules and the selected deck.</summary>
public sealed partial class DeckService : ServerFeatureService, IDeckService
{
    readonly BehaviorSubject<string?> lastSelectedDeckId = new("");
    /// <summary>
    /// Publish changes this dictionary in place and emits the same instance again, so subscribers
    /// cannot find a change by comparing it with the previous value.
    /// </summary>
    readonly BehaviorSubject<Dictionary<string, DeckInfo>> deckList = new([]);
    readonly BehaviorSubject<List<GameMode>> gameModeList = new([]);

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    ICardCollectionService collection = null!;

    [Inject]
    IServerLocalisationService localisation = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    IMiscAccountDataService accountData = null!;

    [Inject]
    IErrorService errorService = null!;

    DeckWriter writer = null!;
    DeckDeletions deletions = null!;

    /// <summary>
    /// Emits again when either the selection or the list changes, so an id selected before its deck
    /// is known gives null first and the deck later.
    /// </summary>
    public IObservable<DeckInfo?> SelectedDeck =>
        lastSelectedDeckId.CombineLatest(deckList, (id, decks) => Find(decks, id));
    public IObservable<Dictionary<string, DeckInfo>> Decks => deckList;
    public IObservable<List<GameMode>> GameModeList => gameModeList;

    public string? GetSelectedDeckId() => Find(deckList.Value, lastSelectedDeckId.Value)?.Id;

    public Deck? GetDeckByKey(string? deckId) => Find(deckList.Value, deckId)?.Deck;

    public GameModeRules? GetRules(string gameMode) => gameModeList.Value.Find(mode => mode.Id == gameMode)?.Rules;

    public IObservable<Dictionary<string, DeckInfo>> GetValidDecks(IObservable<string> gameModeId) =>
        gameModeId.CombineLatest(
            deckList,
            (mode, decks) => decks.Where(entry => entry.Value.Deck.GameMode == mode).ToDictionary()
        );

    public string GetDeckName(string deckId, Deck deck) =>
        string.IsNullOrEmpty(deck.Name) ? localisation.GetString(deckId) ?? "" : deck.Name;

    public int GetDeckBoxIndex(string deckId) =>
        deckList.Value.Values.OrderBy(deck => deck.CreateTime).Select(deck => deck.Id).ToList().IndexOf(deckId);

    /// <summary>
    /// Switch drops the name stream of the previous list, so a translation that arrives late cannot
    /// replace a newer name.
    /// </summary>
    public IObservable<string?> GetDeckNameAsync(string? deckId) =>
        string.IsNullOrEmpty(deckId)
            ? Observable.Return<string?>(null)
            : deckList.Select(decks => NameOf(Find(decks, deckId))).Switch();

    /// <summary>
    /// No id gives an empty curve, while an id without a deck gives null.
    /// </summary>
    public IObservable<List<int>?> GetManaCurve(string? deckId) =>
        deckId is null
            ? Observable.Return<List<int>?>([])
            : deckList.CombineLatest(
                collection.CollectionData,
                (decks, cards) => Find(decks, deckId) is { } entry ? ManaCurveOf(entry.Deck, cards) : null
            );

    public string InitialiseNewDeck(string gameMode) => AddDeck(new DeckInfo(NewDeckId(), gameMode));

    /// <summary>
    /// The code is decoded before AddDeck is called, so a bad one throws without touching the list.
    /// </summary>
    public string InitialiseNewDeck(string? deckCode, string gameMode) =>
        AddDeck(new DeckInfo(NewDeckId(), gameMode) { Deck = Decode(deckCode, gameMode) });

    public DeckInfo GetDeckInfoFromCode(string? deckCode, string gameMode) =>
        Validated(new DeckInfo("", gameMode) { Deck = Decode(deckCode, gameMode) });

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType == "card_inventory")
            RefreshDeckWithNewlyOwnedCards(WireJson.Read<Dictionary<string, CardIDData>>(payload) ?? []);
    }

    static string NewDeckId() => Guid.NewGuid().ToString();

    static DeckInfo? Find(Dictionary<string, DeckInfo> decks, string? deckId) =>
        deckId is null ? null : decks.GetValueOrDefault(deckId);

    static List<int> ManaCurveOf(Deck deck, List<CardCollectionCardData> cards)
    {
        // MaxBy ranks true above false, so the slot's own copy is preferred and another copy of
        // the card stands in for it. A slot whose card is not in the collection gives null, which
        // OfType removes.
        var costs = deck
            .Cards.Select(slot =>
                cards.Where(card => card.Id == slot.Id).MaxBy(card => card.CardInstanceId == slot.InstanceId)
            )
            .OfType<CardCollectionCardData>()
            .Select(card => Math.Max(card.Blood, 0))
            .ToList();
        // Costs 1, 1 and 3 give a range of 0 to 3 and the curve 0, 2, 0, 1. Without costs the
        // default of -1 makes the range, and so the curve, empty.
        return
        [
            .. Enumerable
                .Range(0, costs.DefaultIfEmpty(-1).Max() + 1)
                .Select(cost => costs.Count(other => other == cost)),
        ];
    }

    [Inject]
    void Initialise()
    {
        deletions = new(Connection);
        // The writer passes over a deck whose deletion is pending, and holds one back while the
        // newest entry in the edit history belongs to it.
        writer = new(
            Connection,
            id => deletions.Pending.Contains(id) ? null : Find(deckList.Value, id),
            id => deckEditHistory.Newest?.DeckId == id,
            KeepApart
        );
        Connection
            .Connected.Where(connected => connected)
            .ObserveOnMainThread()
            .Subscribe(_ => StoreWhatIsLeft())
            .AddTo(Disposables);
        ftueService
            .FtueSequenceStatus.Where(status => status?.Stage?.BackgroundActions?.Contains("save_deck") == true)
            .Subscribe(_ => SaveAllDecks().Forget())
            .AddTo(Disposables);
        // The subject replays its current value, so the FTUE service gets an id at once and not
        // only on the next selection.
        lastSelectedDeckId.Subscribe(deckId => ftueService.FtueCustomDeckId = deckId).AddTo(Disposables);
    }

    IObservable<string?> NameOf(DeckInfo? entry) =>
        entry is { Deck.Name: null or "" }
            ? localisation.GetStringObservable(entry.Id)
            : Observable.Return(entry?.Deck.Name);

    Deck Decode(string? deckCode, string gameMode)
    {
        // The unknown card is thrown inside the try on purpose: callers then meet a single
        // exception type, with the cause as its inner exception.
        try
        {
            var deck = Deck.FromCode(deckCode, gameMode);
            if (deck.Cards.Find(slot => cardDataService.FindCard(slot.Id) is null) is { } unknown)
                throw new CardNotFound(unknown.Id);

            // Binds a deck of any size, whereas CheckDeckValidity leaves an incomplete one alone.
            BindOwnedCopies(deck, collection.GetOwnedCards());
            return deck;
        }
        catch (Exception e)
        {
            throw new InvalidDeckCodeException(e);
        }
    }

    string AddDeck(DeckInfo entry)
    {
        PublishEdits(entry);
        return entry.Id;
    }

    /// <summary>Revalidates the entries, puts them into the list, and publishes it once.</summary>
    void Publish(params IEnumerable<DeckInfo> entries)
    {
        foreach (var entry in entries)
            deckList.Value[entry.Id] = Validated(entry);

        deckList.OnNext(deckList.Value);
    }

    /// <summary>Publishes what the player has changed. The server gets it when they are done, but it is not lost before.</summary>
    void PublishEdits(params IEnumerable<DeckInfo> entries)
    {
        // The decks must be in the list before the writer hears of them, because Add writes the
        // drafts at once and looks each deck up there; a new one would be left out. The entries
        // are walked twice, so they must give the same decks both times.
        Publish(entries);
        foreach (var entry in entries)
            writer.Add(entry.Id);
    }
}
