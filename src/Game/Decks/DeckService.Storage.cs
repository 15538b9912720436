using System.Globalization;
using Nakama;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

public sealed partial class DeckService
{
    const string SelectedDeckCollection = "selected_deck";
    const string LastSelectedKey = "last_selected_deck";
    const string GameRules = "game_rules_hostile_takeover";
    const int StorageLimit = 100;

    public async Task GetDeckInformation()
    {
        await Connection.GetConnectedSession();
        await Wait.All(UpdateOwnedCardsAndDecks(), GetGameModeRules(), UpdateLastSelectedDeck());
        await FinishDeletions();
        var recovered = writer.Recover();
        foreach (var entry in recovered)
            deckList.Value[entry.Id] = Validated(entry);

        await GetDeckList();
        if (recovered.Count > 0)
            StoreUnsaved().Forget();
    }

    public void UpsertSelectedDeck(string deckId)
    {
        lastSelectedDeckId.OnNext(deckId);
        Changes.Confirm(StoreSelectedDeck).Forget();
    }

    public async Task SaveDeck(string deckId, bool edited)
    {
        if (string.IsNullOrEmpty(deckId))
            throw new ArgumentException("deckId must not be null or empty");

        var entry = deckList.Value[deckId];
        if (!entry.HasCards)
        {
            writer.Drop(deckId);
            await GetDeckList();
            return;
        }

        await Store(deckId);
        ReportSaved(deckId);
        if (edited)
            SendEditedEvent(entry);

        await GetDeckList();
        deckEditHistory.Clear();
    }

    public async Task SaveAllDecks()
    {
        await Store([.. deckList.Value.Keys]);
        foreach (var deckId in deckList.Value.Keys.ToList())
            ReportSaved(deckId);

        await GetDeckInformation();
        deckEditHistory.Clear();
    }

    public async Task DeleteDeck(string? deckId)
    {
        if (Find(deckList.Value, deckId) is not { } entry)
            return;

        writer.Drop(entry.Id);
        deletions.Add(entry.Id);
        await Changes.Make($"delete deck {entry.Id}", () => Delete(entry.Id));
    }

    static void LogListFailure(Exception failure) =>
        GameLogger.Exception(new Exception("Failed to GetDeckList()", failure));

    async Task Store(params IEnumerable<string> deckIds)
    {
        foreach (var deckId in deckIds)
            writer.Add(deckId);
        await Changes.Make("decks", writer.Write);
    }

    /// <summary>Stores what the line, or the end of the game, has kept from the server.</summary>
    async Task StoreUnsaved()
    {
        if (!writer.Unsaved.Any())
            return;

        await Store();
        await GetDeckList();
    }

    /// <summary>Keeps a deck that was changed elsewhere too as one of its own, which then is not overwritten.</summary>
    string KeepApart(DeckInfo edited)
    {
        var copy = new DeckInfo(NewDeckId(), edited.Deck.GameMode) { Deck = edited.Deck.Clone() };
        copy.ChangeName(GetDeckName(edited.Id, edited.Deck));
        errorService.ReportException(new DeckChangedElsewhere());
        return AddDeck(copy);
    }

    /// <summary>Deletes the deck whatever its version: the answer to its last write may have been lost.</summary>
    async Task Delete(string deckId)
    {
        await Connection.DeleteStorageObject(DeckWriter.DeckCollection, deckId, version: null);
        deletions.Settle(deckId);
        deckList.Value.Remove(deckId);
        deckList.OnNext(deckList.Value);
        if (lastSelectedDeckId.Value == deckId)
            await RemoveLastSelectedDeck();
        await GetDeckList();
    }

    /// <summary>Makes the deletions that the end of the game overtook.</summary>
    async Task FinishDeletions()
    {
        foreach (var deckId in deletions.Pending)
        {
            try
            {
                await Delete(deckId);
            }
            catch (Exception refusal) when (!refusal.IsOffline())
            {
                GameLogger.Exception(refusal);
                deletions.Settle(deckId);
            }
        }
    }

    Task StoreSelectedDeck() =>
        Connection.WriteStorageObjects(
            ConnectionCalls.PrivateObject(
                SelectedDeckCollection,
                LastSelectedKey,
                new JObject { [LastSelectedKey] = lastSelectedDeckId.Value }
            )
        );

    void ReportSaved(string deckId) =>
        ftueService.ReportCondition(Consts.FtuePassConditionTypes.DeckSaved, "deck_id", deckId);

    void SendEditedEvent(DeckInfo entry) =>
        analyticService
            .SendAnalyticEvent(
                "deck_edited",
                new Dictionary<string, object?>
                {
                    ["deck_id"] = entry.Id,
                    ["cards_in_deck"] = entry.Deck.GetCardIds(),
                    ["match_type"] = entry.Deck.GameMode,
                }
            )
            .Forget();

    async Task UpdateOwnedCardsAndDecks()
    {
        await collection.UpdateCardInventory();
        RefreshDeckWithNewlyOwnedCards(collection.GetOwnedCards());
    }

    /// <summary>Reads the game modes from the server, and publishes them.</summary>
    async Task GetGameModeRules()
    {
        var rules = await Connection.ListStorageObjects<GameModeRules>(
            GameRules,
            StorageLimit,
            listAll: false,
            isUser: false
        );
        gameModeList.OnNext([.. rules.Select(mode => new GameMode(mode.Key, mode.Value))]);
    }

    /// <summary>Publishes the stored selection, and gives its storage version if there is one.</summary>
    async Task<string?> UpdateLastSelectedDeck()
    {
        var (selection, version) = await Connection.GetStorageObjectVersion<Dictionary<string, string>>(
            SelectedDeckCollection,
            LastSelectedKey,
            isUser: true
        );
        if (selection?.GetValueOrDefault(LastSelectedKey) is { } deckId)
            lastSelectedDeckId.OnNext(deckId);

        return version;
    }

    async Task RemoveLastSelectedDeck()
    {
        if (await UpdateLastSelectedDeck() is { } version)
            await Connection.DeleteStorageObject(SelectedDeckCollection, LastSelectedKey, version);

        lastSelectedDeckId.OnNext(null);
    }

    /// <summary>Reads the stored decks from the server, and publishes them.</summary>
    async Task GetDeckList()
    {
        try
        {
            var stored = await Connection.ListStorageObjectsVersion<JToken>(
                DeckWriter.DeckCollection,
                StorageLimit,
                listAll: true,
                isUser: true
            );
            var decks = stored
                .Select(entry => ReadEntry(entry.Key, entry.Value))
                .OfType<DeckInfo>()
                .ToDictionary(entry => entry.Id);

            // What could not be stored yet is newer than what the server holds.
            foreach (var unsaved in writer.Unsaved)
                decks[unsaved.Id] = unsaved;

            if (string.IsNullOrEmpty(lastSelectedDeckId.Value) && decks.Count > 0)
                UpsertSelectedDeck(decks.Keys.First());

            ReportOnlyDeck(decks);
            deckList.OnNext(decks);
            RefreshDeckWithNewlyOwnedCards(collection.GetOwnedCards());
        }
        catch (Exception e)
        {
            LogListFailure(e);
        }
    }

    DeckInfo? ReadEntry(string deckId, (JToken Value, string Version, string CreateTime) stored)
    {
        try
        {
            var deck = stored.Value.ToObject<Deck>() ?? throw new JsonSerializationException($"Deck {deckId} is empty");
            if (deck.GameMode == "")
                deck.GameMode = GameMode.Ranked;

            deck.Cards.RemoveAll(slot => slot is null);
            var created = DateTimeOffset.Parse(
                stored.CreateTime,
                CultureInfo.InvariantCulture,
                DateTimeStyles.AssumeUniversal
            );
            return Validated(
                new DeckInfo(deckId, deck.GameMode)
                {
                    Deck = deck,
                    Version = stored.Version,
                    CreateTime = created.UtcDateTime,
                }
            );
        }
        catch (Exception e)
        {
            LogListFailure(e);
            return null;
        }
    }

    // The tutorial teaches deck editing on the starter deck, and stops asking once there is another.
    void ReportOnlyDeck(Dictionary<string, DeckInfo> decks)
    {
        if (decks.Count > 1)
            ftueService.RemoveParameter(Consts.FtueStepRequirementTypes.CardInDeck);
        else if (decks.Values.FirstOrDefault() is { } only)
            ftueService.SetParameter(
                Consts.FtueStepRequirementTypes.CardInDeck,
                only.Deck.Cards.Select(slot => slot.Id).ToArray()
            );
    }
}
