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

    /// <summary>Rises whenever the server has stored or deleted decks for the player.</summary>
    int changesOnServer;

    /// <summary>Whether the server may have yet to hear which deck the player has selected.</summary>
    bool selectionIsUnsaved;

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
        selectionIsUnsaved = true;
        Changes.Send(StoreSelectedDeck).Forget();
    }

    public async Task SaveDeck(string deckId, bool edited)
    {
        if (string.IsNullOrEmpty(deckId))
            throw new ArgumentException("deckId must not be null or empty");

        // The player goes on meanwhile, and may undo what they do from here on.
        deckEditHistory.Clear();
        var entry = deckList.Value[deckId];
        if (!entry.HasCards)
        {
            writer.Drop(deckId);
            if (!entry.IsStored)
                Remove(deckId);
            await GetDeckList();
            return;
        }

        await Changes.Begin(name: null, Store);

        async Task Store()
        {
            await StoreUnsaved();
            ReportSaved(deckId);
            if (edited)
                SendEditedEvent(entry);
        }
    }

    public async Task SaveAllDecks()
    {
        deckEditHistory.Clear();
        await Changes.Begin(name: null, Store);
        await GetDeckInformation();

        async Task Store()
        {
            await StoreAll();
            foreach (var deckId in deckList.Value.Keys.ToList())
                ReportSaved(deckId);
        }
    }

    public async Task StoreUnsaved()
    {
        if (!writer.HasWork)
            return;

        await Changes.Send(async () =>
        {
            await writer.Write();
            changesOnServer++;
        });
        GetDeckList().Forget();
    }

    public async Task DeleteDeck(string? deckId)
    {
        if (Find(deckList.Value, deckId) is { } entry)
            await Changes.Begin($"delete deck {entry.Id}", () => ConfirmDeletion(entry.Id));
    }

    // Before the first load, it is not known whether the player has selected a deck.
    public override Task Reread() => deckList.Value.Count > 0 ? ReadDecks() : Task.CompletedTask;

    static void LogListFailure(Exception failure) =>
        GameLogger.Exception(new Exception("Failed to GetDeckList()", failure));

    /// <summary>Keeps a deck that was changed elsewhere too as one of its own, which then is not overwritten.</summary>
    void KeepApart(DeckInfo edited)
    {
        var copy = new DeckInfo(NewDeckId(), edited.Deck.GameMode) { Deck = edited.Deck.Clone() };
        copy.ChangeName(GetDeckName(edited.Id, edited.Deck));
        errorService.ReportException(new DeckChangedElsewhere());
        AddDeck(copy);
    }

    /// <summary>Sends what did not reach the server before.</summary>
    void StoreWhatIsLeft()
    {
        StoreUnsaved().Forget();
        if (selectionIsUnsaved)
            Changes.Send(StoreSelectedDeck).Forget();
    }

    /// <summary>Stores all decks, but for the one in hand, and those without cards.</summary>
    Task StoreAll()
    {
        foreach (var deck in deckList.Value.Values.Where(deck => deck.HasCards))
            writer.Add(deck.Id);
        return StoreUnsaved();
    }

    /// <summary>The deck counts as deleted until the server has answered. If the deletion fails, it stays, with its edits.</summary>
    async Task ConfirmDeletion(string deckId)
    {
        writer.Drop(deckId);
        deletions.Add(deckId);
        try
        {
            await Changes.Send(() => Delete(deckId));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            deletions.Settle(deckId);
            writer.Add(deckId);
            throw;
        }
    }

    /// <summary>Deletes the deck and, if it was the selected one, first the selection. It may be repeated after any failure.</summary>
    async Task Delete(string deckId)
    {
        if (lastSelectedDeckId.Value == deckId)
            await Connection.DeleteStorageObject(SelectedDeckCollection, LastSelectedKey);
        await Connection.DeleteStorageObject(DeckWriter.DeckCollection, deckId);

        changesOnServer++;
        deletions.Settle(deckId);
        if (lastSelectedDeckId.Value == deckId)
            lastSelectedDeckId.OnNext(null);
        Remove(deckId);
        SelectFirstIfNone();
        GetDeckList().Forget();
    }

    void Remove(string deckId)
    {
        deckList.Value.Remove(deckId);
        deckList.OnNext(deckList.Value);
    }

    void SelectFirstIfNone()
    {
        if (
            string.IsNullOrEmpty(lastSelectedDeckId.Value)
            && deckList.Value.Values.FirstOrDefault(deck => deck.IsStored) is { } first
        )
            UpsertSelectedDeck(first.Id);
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

    async Task StoreSelectedDeck()
    {
        var deckId = lastSelectedDeckId.Value;
        await Connection.WriteStorageObjects(
            ConnectionCalls.PrivateObject(
                SelectedDeckCollection,
                LastSelectedKey,
                new JObject { [LastSelectedKey] = deckId }
            )
        );
        selectionIsUnsaved = deckId != lastSelectedDeckId.Value;
    }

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

    /// <summary>Publishes the stored selection.</summary>
    async Task UpdateLastSelectedDeck()
    {
        var selection = await Connection.GetStorageObject<Dictionary<string, string>>(
            SelectedDeckCollection,
            LastSelectedKey,
            isUser: true
        );
        if (selection?.GetValueOrDefault(LastSelectedKey) is { } deckId)
            lastSelectedDeckId.OnNext(deckId);
    }

    /// <summary>As <see cref="ReadDecks"/>, but a failure leaves the decks as they are.</summary>
    async Task GetDeckList()
    {
        try
        {
            await ReadDecks();
        }
        catch (Exception e)
        {
            LogListFailure(e);
        }
    }

    /// <summary>Reads the stored decks from the server, and publishes them.</summary>
    async Task ReadDecks()
    {
        var known = changesOnServer;
        var stored = await Connection.ListStorageObjectsVersion<JToken>(
            DeckWriter.DeckCollection,
            StorageLimit,
            listAll: true,
            isUser: true
        );
        if (known != changesOnServer)
        {
            // What was stored or deleted meanwhile may be newer than the answer.
            await ReadDecks();
            return;
        }

        // What could not be stored yet is newer than what the server holds.
        var unsaved = writer.Unsaved.ToDictionary(deck => deck.Id);
        var decks = stored
            .Select(entry => unsaved.GetValueOrDefault(entry.Key) ?? ReadEntry(entry.Key, entry.Value))
            .OfType<DeckInfo>()
            .UnionBy(unsaved.Values, deck => deck.Id)
            .ToDictionary(deck => deck.Id);

        ReportOnlyDeck(decks);
        deckList.OnNext(decks);
        SelectFirstIfNone();
        RefreshDeckWithNewlyOwnedCards(collection.GetOwnedCards());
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
