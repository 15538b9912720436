using Nakama;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>
/// Stores decks over a line that may lose the answer, and over the end of the game. No edit is lost, and none overwrites a
/// newer one that was made elsewhere: the player's own is then kept beside it.
/// </summary>
/// <param name="connection">Leads to the storage.</param>
/// <param name="find">Gives a deck as it is now; none for one that is being deleted.</param>
/// <param name="isInHand">Whether the player is editing a deck, which is not sent before they are done.</param>
/// <param name="keepApart">Makes a copy of a deck that was changed elsewhere too, and adds it here.</param>
sealed class DeckWriter(
    INakamaConnection connection,
    Func<string, DeckInfo?> find,
    Func<string, bool> isInHand,
    Action<DeckInfo> keepApart
)
{
    public const string DeckCollection = "player_decks";

    const int MaxAttempts = 5;

    readonly DeckDrafts drafts = new(connection);

    /// <summary>For each deck that is to be stored, what was sent since its version was last known. The server may hold any of it.</summary>
    readonly Dictionary<string, List<string>> unsaved = [];

    /// <summary>The decks that are to be stored. One without cards waits until it has some.</summary>
    public IEnumerable<DeckInfo> Unsaved => unsaved.Keys.Select(find).OfType<DeckInfo>();

    public bool HasWork => Ready.Any();

    IEnumerable<DeckInfo> Ready => Unsaved.Where(deck => deck.HasCards && !isInHand(deck.Id));

    /// <summary>Notes that a deck was edited, or is to be stored for another reason.</summary>
    public void Add(string deckId)
    {
        unsaved.TryAdd(deckId, []);
        KeepDrafts();
    }

    public void Drop(string deckId)
    {
        unsaved.Remove(deckId);
        KeepDrafts();
    }

    /// <summary>Gives the decks that were still to be stored when the game last ended, and takes them on.</summary>
    public IReadOnlyList<DeckInfo> Recover()
    {
        var left = drafts.Read().Where(draft => !unsaved.ContainsKey(draft.Id)).ToList();
        foreach (var draft in left)
            unsaved[draft.Id] = draft.Sent;
        return left.ConvertAll(draft => draft.ToEntry());
    }

    /// <summary>Stores every deck that was added, but for the one in hand. It may be repeated after any failure.</summary>
    public async Task Write()
    {
        for (var attempt = 1; ; attempt++)
        {
            var decks = Ready.ToList();
            if (decks.Count == 0)
                return;

            try
            {
                var writes = decks.ConvertAll(Prepare);
                KeepDrafts();
                var written = await connection.WriteStorageObjects([.. writes]).ConvertExceptions();
                foreach (var ack in written.Acks)
                {
                    // The player may have deleted it meanwhile.
                    if (unsaved.GetValueOrDefault(ack.Key) is [.., var sent])
                        Settle(ack.Key, ack.Version, sent);
                }
            }
            catch (StorageVersionCheckFailed) when (attempt < MaxAttempts)
            {
                foreach (var deck in decks)
                    await CatchUp(deck);
            }
        }
    }

    static string TextOf(DeckInfo deck) => JsonConvert.SerializeObject(deck.Deck);

    WriteStorageObject Prepare(DeckInfo deck)
    {
        unsaved[deck.Id].Add(TextOf(deck));
        return ConnectionCalls.PrivateObject(DeckCollection, deck.Id, deck.Deck, deck.Version);
    }

    /// <summary>Notes what the server holds. An edit made since then is still to be stored.</summary>
    void Settle(string deckId, string version, string text)
    {
        unsaved.Remove(deckId);
        if (find(deckId) is { } deck)
        {
            deck.Version = version;
            if (TextOf(deck) != text)
                unsaved[deckId] = [];
        }
        KeepDrafts();
    }

    /// <summary>A deck with an unexpected version was stored by a write whose answer was lost, or from another device.</summary>
    async Task CatchUp(DeckInfo deck)
    {
        var stored = await connection.GetStorageObject(DeckCollection, deck.Id, isUser: true);
        if (!unsaved.TryGetValue(deck.Id, out var sent))
            return;

        if (stored is null)
        {
            deck.Version = DeckInfo.NeverStored;
        }
        else if (sent.Find(text => IsSame(text, stored.Value)) is { } own)
        {
            Settle(deck.Id, stored.Version, own);
        }
        else if (stored.Version != deck.Version)
        {
            unsaved.Remove(deck.Id);
            keepApart(deck);
        }
    }

    void KeepDrafts() =>
        drafts.Keep([
            .. Unsaved
                .Where(deck => deck.HasCards)
                .Select(deck => new DeckDraft(deck.Id, deck.Deck, deck.Version, deck.CreateTime, unsaved[deck.Id])),
        ]);

    static bool IsSame(string text, string stored) => JToken.DeepEquals(JToken.Parse(text), JToken.Parse(stored));
}
