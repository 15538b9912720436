using Nakama;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>
/// Stores decks over a line that may lose the answer. No edit is lost, and none overwrites a newer one that was made
/// elsewhere: the player's own is then kept beside it.
/// </summary>
/// <param name="connection">Leads to the storage.</param>
/// <param name="find">Gives a deck as it is now.</param>
/// <param name="keepApart">Takes a deck that was changed elsewhere too, and gives the id of a copy.</param>
sealed class DeckWriter(INakamaConnection connection, Func<string, DeckInfo?> find, Func<DeckInfo, string> keepApart)
{
    public const string DeckCollection = "player_decks";

    const int MaxAttempts = 5;

    /// <summary>For each deck that is to be stored, what was sent since its version was last known. The server may hold any of it.</summary>
    readonly Dictionary<string, List<string>> unsaved = [];

    public IReadOnlyCollection<string> Unsaved => unsaved.Keys;

    public void Add(string deckId) => unsaved.TryAdd(deckId, []);

    public void Drop(string deckId) => unsaved.Remove(deckId);

    /// <summary>Stores every deck that was added, with what is edited meanwhile. It may be repeated after any failure.</summary>
    public async Task Write()
    {
        for (var attempt = 1; ; attempt++)
        {
            foreach (var gone in unsaved.Keys.Where(id => find(id) is not { Deck.Cards: not [] }).ToList())
                unsaved.Remove(gone);
            if (unsaved.Count == 0)
                return;

            var decks = unsaved.Keys.Select(id => find(id)!).ToList();
            try
            {
                var written = await connection.WriteStorageObjects([.. decks.Select(Prepare)]).ConvertExceptions();
                foreach (var ack in written.Acks)
                    Settle(ack.Key, ack.Version, unsaved[ack.Key][^1]);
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
        if (find(deckId) is not { } deck)
            return;

        deck.Version = version;
        if (TextOf(deck) != text)
            Add(deckId);
    }

    /// <summary>A deck with an unexpected version was stored by a write whose answer was lost, or from another device.</summary>
    async Task CatchUp(DeckInfo deck)
    {
        var stored = await connection.GetStorageObject(DeckCollection, deck.Id, isUser: true);
        if (stored is null)
        {
            deck.Version = DeckInfo.NeverStored;
        }
        else if (unsaved[deck.Id].Find(text => IsSame(text, stored.Value)) is { } own)
        {
            Settle(deck.Id, stored.Version, own);
        }
        else if (stored.Version != deck.Version)
        {
            unsaved.Remove(deck.Id);
            Add(keepApart(deck));
        }
    }

    static bool IsSame(string text, string stored) => JToken.DeepEquals(JToken.Parse(text), JToken.Parse(stored));
}
