/*
 * Checks the deck service from validation and deck codes to storage and undo, on a rig that plays
 * the server. The constructor delivers cards, inventory and rules before it resolves the service
 * and loads, and a test that puts decks into storage itself loads again. Saving and deleting are
 * tasks that the rig runs to their end, while selections and newly bound copies are stored in the
 * background and need the clock to advance. Switches on the rig's storage make it fail or answer
 * late, to show what survives.
 */
using CsCheck;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Tests.Progression;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Tests.Decks;

public sealed class DeckServiceTests : IDisposable
{
    readonly FeatureRig rig = new();
    readonly IDeckService decks;

    public DeckServiceTests()
    {
        // The inventory holds three copies of A and one each of B, C and Hidden. Both modes want
        // three cards with at most two alike; only "open" accepts cards that the player does not
        // own.
        rig.Deliver(
            "card-data.json",
            """{"A":{"id":"A","blood":1},"B":{"id":"B","blood":3},"C":{"id":"C"},"Unowned":{"id":"Unowned"},"Token":{"id":"Token","token":true},"Hidden":{"id":"Hidden","hidden":true}}"""
        );
        rig.Answer("get_card_inventory", FeatureRig.InventoryOf("A/a1", "A/a2", "A/a3", "B/b1", "C/c1", "Hidden/h1"));
        rig.Storage.Put("game_rules_hostile_takeover", "ranked", """{"cardsPerDeck":3,"cardCopiesPerDeck":2}""");
        rig.Storage.Put(
            "game_rules_hostile_takeover",
            "open",
            """{"cardsPerDeck":3,"cardCopiesPerDeck":2,"allowUnownedCards":true}"""
        );
        decks = rig.Get<IDeckService>();
        Load();
    }

    public void Dispose() => rig.Dispose();

    /// <summary>
    /// Only one problem is reported, so order matters. The number of cards comes first: four cards
    /// give too_many_cards even with a token among them. In "ranked" a token counts as unowned, in
    /// "open" it is named as a token, as is a card without data such as Retired. Three As are owned
    /// but exceed the two allowed, while B B fails for want of a second copy. Hidden counts as
    /// unowned despite its copy.
    /// </summary>
    [Theory]
    [InlineData("A A B", "ranked", null)]
    [InlineData("A B", "ranked", "too_few_cards")]
    [InlineData("A B Token Unowned", "ranked", "too_many_cards")]
    [InlineData("A Token Unowned", "ranked", "unowned_cards Token Unowned")]
    [InlineData("A Token Unowned", "open", "includes_tokens Token")]
    [InlineData("A B Retired", "open", "includes_tokens Retired")]
    [InlineData("A A A", "ranked", "too_many_duplicates A")]
    [InlineData("A B B", "ranked", "unowned_cards B")]
    [InlineData("A B Hidden", "ranked", "unowned_cards Hidden")]
    public void ValidationSaysWhatIsWrong(string cards, string mode, string? expected)
    {
        var deck = DeckOf(cards);

        // The second pass sees the copies that the first one bound.
        for (var pass = 0; pass < 2; pass++)
        {
            var issue = decks.CheckDeckValidity(deck)[mode];
            // Joins the code and the cards at fault into one string, such as "unowned_cards Token
            // Unowned"; a valid deck gives null.
            Assert.Equal(expected, issue is null ? null : string.Join(' ', issue.CardIds.Prepend(issue.Code)));
        }
    }

    [Fact]
    public void AnyListOfCardsSurvivesItsCode() =>
        Gen.Int[1, 60]
            .Select(number => $"Card_{number:00000}")
            .Array[1, 40]
            .Sample(
                ids =>
                    Deck.FromCode(DeckOf(string.Join(' ', ids)).Encode(), "ranked")
                        .Cards.Select(card => card.Id)
                        .SequenceEqual(ids),
                threads: 1
            );

    [Fact]
    public void AnImportedDeckGetsACopyForEachSlot()
    {
        // The line break and space put into the code imitate text that was wrapped when copied,
        // and have to be ignored.
        var id = decks.InitialiseNewDeck(DeckOf("A B A").Encode().Insert(4, "\r\n "), "ranked");

        // Copies are given out by slot: the first A gets a1, B gets b1 and the second A gets a2.
        Assert.Equal(["a1", "b1", "a2"], decks.GetDeckByKey(id)!.Cards.Select(card => card.InstanceId));
        Assert.True(Entry(id).IsValid("ranked"));
        // The index is the card's blood: two As at 1 and one B at 3.
        Assert.Equal([0, 2, 0, 1], decks.GetManaCurve(id).Current());
    }

    [Fact]
    public void ADamagedCodeIsRefusedAndAddsNoDeck()
    {
        byte[] bomb = [0, 65, .. Enumerable.Repeat<byte[]>([224, 255, 0], 500).SelectMany(reference => reference)];
        // Among these are a missing and an empty code, text that is not base64, a list with an
        // empty id between two spaces, and a well-formed code for a card without data. They must
        // all end in the same exception, so that a caller has one type to catch.
        string?[] codes =
        [
            null,
            "",
            "not base64!",
            "HwE=",
            "IAU=",
            Convert.ToBase64String(bomb),
            Base64Compresser.CompressToBase64("A  B"),
            DeckOf("A Retired").Encode(),
        ];

        Assert.All(
            codes,
            code => Assert.Throws<InvalidDeckCodeException>(() => decks.InitialiseNewDeck(code, "ranked"))
        );
        Assert.Empty(decks.Decks.Current()!);
    }

    [Fact]
    public void OneBadDeckOrOneFailedListingLosesNoOtherDeck()
    {
        rig.ExpectError("Failed to GetDeckList()");
        // The cards are a number where a list is expected, so this deck cannot be read and is left
        // out while the other one loads.
        rig.Storage.Put("player_decks", "broken", """{"cards":7}""");
        // The quote and backslash in the id show whether it is escaped when it is written as the
        // selected deck.
        rig.Storage.Put("player_decks", "go\"od\\", """{"cards":[{"id":"A"}]}""");
        Load();

        var good = decks.SelectedDeck.Current()!;
        Assert.Equal(("go\"od\\", "ranked"), (good.Id, good.Deck.GameMode));
        Assert.Equal(
            good.Id,
            (string?)JObject.Parse(rig.Storage.Get("selected_deck", "last_selected_deck")!)["last_selected_deck"]
        );

        // This name exists only in memory. Saving another deck while the listing fails must not
        // replace the decks in memory and lose it.
        decks.ChangeDeckName(good.Id, "Unsaved");
        rig.Storage.ListingFails = true;
        rig.Run(decks.SaveDeck(decks.InitialiseNewDeck("ranked"), edited: false));
        Assert.Equal("Unsaved", decks.GetDeckByKey(good.Id)!.Name);
    }

    [Fact]
    public void ADeckCanBeDeletedWhileItIsBeingStored()
    {
        var id = decks.InitialiseNewDeck(DeckOf("A B A").Encode(), "ranked");
        // The answer to the save is still outstanding when the deletion starts, and the deletion
        // has to win both in memory and in storage.
        rig.Storage.AnswersLate = true;
        var storing = decks.SaveDeck(id, edited: false);
        rig.Run(decks.DeleteDeck(id));
        rig.Run(storing);

        Assert.Null(decks.GetDeckByKey(id));
        Assert.Null(rig.Storage.Get("player_decks", id));
    }

    [Fact]
    public void ADeckThatTheServerDoesNotHaveCanBeDeleted()
    {
        var id = decks.InitialiseNewDeck(DeckOf("A B A").Encode(), "ranked");
        decks.UpsertSelectedDeck(id);
        // Lets the selection reach storage, so that the deletion has one to clear although the
        // deck itself was never stored.
        rig.Advance(1);

        rig.Run(decks.DeleteDeck(id));

        Assert.Null(decks.GetDeckByKey(id));
        Assert.Null(rig.Storage.Get("selected_deck", "last_selected_deck"));
    }

    [Fact]
    public void ADeckThatIsBeingDeletedIsNotStoredAnew()
    {
        var id = decks.InitialiseNewDeck(DeckOf("A B A").Encode(), "ranked");
        rig.Run(decks.SaveDeck(id, edited: false));
        // The deletion stays unfinished while the save below is made; that save must not write the
        // deck again.
        rig.Storage.AnswersLate = true;
        var deletion = decks.DeleteDeck(id);

        // The player goes back to the collection meanwhile, and the editor stores what it leaves.
        rig.Run(decks.SaveDeck(id, edited: false));
        rig.Run(deletion);

        Assert.Null(decks.GetDeckByKey(id));
        Assert.Null(rig.Storage.Get("player_decks", id));
    }

    [Fact]
    public void WhatIsDoneToADeckDuringAnOutageIsNeitherLostNorDoneLater()
    {
        foreach (var id in new[] { "first", "kept" })
            rig.Storage.Put("player_decks", id, """{"cards":[{"id":"A"}]}""");
        Load();
        decks.ChangeDeckName("kept", "Edited");

        rig.ExpectError("cannot be reached");
        rig.Storage.IsUnreachable = true;
        // Selection, deletion and saving are all attempted while storage is out of reach. The
        // selection and the new name must be stored after the connection returns, without another
        // call, but the failed deletion must not be carried out later.
        decks.UpsertSelectedDeck("kept");
        Assert.ThrowsAny<Exception>(() => rig.Run(decks.DeleteDeck("kept")));
        Assert.ThrowsAny<Exception>(() => rig.Run(decks.SaveDeck("kept", edited: false)));
        rig.Storage.IsUnreachable = false;
        rig.Connect();
        rig.Advance(1);

        Assert.Contains("Edited", rig.Storage.Get("player_decks", "kept"));
        Assert.Contains("kept", rig.Storage.Get("selected_deck", "last_selected_deck"));
        // Reading everything again proves that the name came from storage and not just from
        // memory.
        Load();
        Assert.Equal("Edited", Entry("kept").Deck.Name);
    }

    [Fact]
    public void AnEmptiedDeckComesBackAfterAnOutage()
    {
        rig.Storage.Put("player_decks", "emptied", """{"cards":[{"id":"A"}]}""");
        Load();
        decks.RemoveCardFromDeck("emptied", new DeckCard("A"));
        rig.ExpectError("Failed to GetDeckList()");
        rig.Storage.ListingFails = true;
        // Saving an empty deck does not overwrite the stored one, which still has its card. As the
        // listing fails too, the deck stays empty in memory for now.
        rig.Run(decks.SaveDeck("emptied", edited: false));
        Assert.Empty(Entry("emptied").Deck.Cards);

        // Begun while the listing still fails, this reading has to keep trying, and once it
        // succeeds it brings the stored card back.
        var reading = rig.Get<ServerChanges>().Reread();
        rig.Advance(1);
        rig.Storage.ListingFails = false;
        rig.Run(reading);
        Assert.Single(Entry("emptied").Deck.Cards);
    }

    [Fact]
    public void TheFirstStoredDeckTakesThePlaceOfTheChosenOne()
    {
        foreach (var id in new[] { "begun", "chosen", "last" })
            rig.Storage.Put("player_decks", id, JsonConvert.SerializeObject(DeckOf("A B")));
        Load();
        // No selection is stored, so the first deck of the list is chosen.
        Assert.Equal("begun", decks.GetSelectedDeckId());
        decks.UpsertSelectedDeck("chosen");

        rig.ExpectError("Failed to GetDeckList()");
        rig.Storage.ListingFails = true;
        // The listing fails during the deletion, so the replacement must be picked from the decks
        // already in memory, and then stored as the new selection.
        rig.Run(decks.DeleteDeck("chosen"));
        rig.Advance(1);

        Assert.Equal("begun", decks.GetSelectedDeckId());
        Assert.Contains("begun", rig.Storage.Get("selected_deck", "last_selected_deck"));
    }

    [Fact]
    public void ThePlayerGoesOnWhileADeckIsBeingStored()
    {
        var first = decks.InitialiseNewDeck(DeckOf("A B A").Encode(), "ranked");
        decks.ChangeDeckName(first, "First");
        rig.Storage.AnswersLate = true;
        var storing = decks.SaveDeck(first, edited: false);
        // Made while the first save is unanswered; the new deck must not vanish when that save
        // completes.
        var second = decks.InitialiseNewDeck("ranked");
        rig.Run(storing);
        rig.Advance(1);
        decks.AddCardToDeck(second, new DeckCard("C"));

        // Saving ended the history of the first deck, so its name stays. The card added to the
        // second deck is still an unsaved step and is taken back.
        decks.UndoAll();

        Assert.Equal("First", decks.GetDeckByKey(first)!.Name);
        Assert.Empty(decks.GetDeckByKey(second)!.Cards);
        // The second deck is empty and has never been stored, so saving it removes it.
        rig.Run(decks.SaveDeck(second, edited: false));
        Assert.Null(decks.GetDeckByKey(second));
    }

    [Fact]
    public void ADeckInHandIsNotStoredWithAnother()
    {
        var (first, second) = (decks.InitialiseNewDeck("ranked"), decks.InitialiseNewDeck("ranked"));
        foreach (var card in new[] { "A", "B", "C" })
            decks.AddCardToDeck(second, new DeckCard(card));
        rig.Run(decks.SaveDeck(second, edited: false));
        decks.AddCardToDeck(first, new DeckCard("A"));
        rig.Storage.AnswersLate = true;
        var storing = decks.SaveDeck(first, edited: false);
        // The second deck is emptied card by card while the first is being stored. Had a
        // half-emptied state been stored along with it, the last check would find two cards or
        // one. Saving the emptied deck brings back the stored three.
        foreach (var card in new[] { "A", "B", "C" })
        {
            decks.RemoveCardFromDeck(second, new DeckCard(card));
            rig.Advance(0.4f);
        }
        rig.Run(storing);

        rig.Run(decks.SaveDeck(second, edited: false));
        Assert.Equal(3, decks.GetDeckByKey(second)!.Cards.Count);
    }

    [Fact]
    public void DecksThatWereBoundOnLoadingAreStoredOnce()
    {
        // With a selection already stored, none has to be written, and the count below covers the
        // decks alone.
        rig.Storage.Put("selected_deck", "last_selected_deck", """{"last_selected_deck":"one"}""");
        foreach (var id in new[] { "one", "two" })
            rig.Storage.Put(
                "player_decks",
                id,
                """{"cards":[{"id":"A"},{"id":"A","instance_id":"a1"},{"id":"B","instance_id":"unknown"}]}"""
            );

        Load();
        rig.Advance(1);

        // Both decks gained copies on loading, and they go out in a single write.
        Assert.Equal(1, rig.Storage.Writes);
        // The second card keeps its own a1, so the first A takes a2. The unknown copy of B is
        // replaced by the one that is owned.
        Assert.Equal(
            ["a2", "a1", "b1"],
            WireJson.Require<Deck>(rig.Storage.Get("player_decks", "two")).Cards.Select(card => card.InstanceId)
        );
    }

    [Fact]
    public void RecipesAreStoredWithAWonCardWhileThePlayerEditsOne()
    {
        foreach (var id in new[] { "saved", "waiting", "edited" })
            rig.Storage.Put(
                "player_decks",
                id,
                """{"name":"Old","cards":[{"id":"B","instance_id":"b1"},{"id":"C","instance_id":"c1"},{"id":"Unowned"}]}"""
            );
        Load();
        // The won copy fills the open slot in all three decks.
        rig.Own("B/b1", "C/c1", "Unowned/won");

        decks.ChangeDeckName("saved", "New");
        rig.Run(decks.SaveDeck("saved", edited: false));
        decks.ChangeDeckName("edited", "New");
        rig.Advance(2);

        Assert.Equal(3, rig.Storage.Writes);
        Assert.Contains("won", rig.Storage.Get("player_decks", "waiting"));
        // This deck has an unsaved edit, so it is kept out of the background write; otherwise the
        // new name would be stored without the player's save, and undoing it would no longer match
        // the server.
        Assert.DoesNotContain("won", rig.Storage.Get("player_decks", "edited"));
        decks.UndoAll();
        Assert.Equal("Old", Entry("edited").Deck.Name);
    }

    [Fact]
    public void ACardThatWasJustBoughtKeepsItsPlaceWhenTheServerNamesItsCopy()
    {
        var cards = rig.Get<ICardCollectionService>();
        cards.ProcessDummyAward([
            new(new CardData { Id = "B" }, new CardInstanceView("B:gold"), 1, rig.Get<ICardDataService>()),
        ]);
        var id = decks.InitialiseNewDeck("ranked");
        // The last B in the collection is the one just awarded, known only by the temporary name
        // "B:gold".
        decks.AddCardToDeck(id, cards.CollectionData.Current()!.Last(card => card.Id == "B"));

        // The server now lists two copies of B. The slot must follow the gold variant to b2 and
        // not fall back to the plain b1.
        rig.Update(
            "card_inventory",
            """{"B":{"b1":{"card_id":"B","variant_id":"none"},"b2":{"card_id":"B","variant_id":"gold"}}}"""
        );

        Assert.Equal("b2", decks.GetDeckByKey(id)!.Cards.Single().InstanceId);
    }

    [Fact]
    public void UndoReversesOnlyWhatHappened()
    {
        var id = decks.InitialiseNewDeck("ranked");
        // The deck is full after three cards, so C is refused, and removing it later does nothing.
        // Neither leaves a step in the history, so the next undo puts back a2, at the front and
        // not in its former place.
        foreach (var card in new DeckCard[] { new("A", "a1"), new("A", "a2"), new("B", "b1"), new("C", "c1") })
            decks.AddCardToDeck(id, card);
        decks.RemoveCardFromDeck(id, new DeckCard("A", "a2"));
        decks.RemoveCardFromDeck(id, new DeckCard("C"));

        decks.Undo();
        Assert.Equal(["a2", "b1", "a1"], Entry(id).Deck.Cards.Select(card => card.InstanceId));
        Assert.True(Entry(id).IsValid("ranked"));

        decks.ChangeDeckName(id, "Renamed");
        // Goes back past the rename and every added card to the new deck, which had neither name
        // nor cards.
        decks.UndoAll();
        Assert.Equal((0, null), (Entry(id).Deck.Cards.Count, Entry(id).Deck.Name));
        Assert.False(decks.HasDeckEditHistory.Current());

        decks.AddCardToDeck(id, new DeckCard("A"));
        // Replacing the whole deck clears its history, so the A added just before can no longer be
        // undone and the replacement stays.
        decks.UpdateDeck(id, decks.GetDeckInfoFromCode(DeckOf("A B").Encode(), "ranked"));
        decks.UndoAll();
        Assert.Equal(["A", "B"], Entry(id).Deck.Cards.Select(card => card.Id));
    }

    [Fact]
    public void UndoPassesOverADeletedDeck()
    {
        rig.Storage.Put("player_decks", "gone", """{"cards":[{"id":"A"}]}""");
        rig.Storage.Put("player_decks", "kept", """{"name":"Old","cards":[{"id":"B"}]}""");
        Load();
        decks.ChangeDeckName("kept", "New");
        decks.ChangeDeckName("gone", "Doomed");

        // Deleting the deck drops its steps. The undo therefore meets the earlier rename of
        // "kept", takes it back and selects that deck.
        rig.Run(decks.DeleteDeck("gone"));
        decks.Undo();

        Assert.Equal(("kept", "Old"), (decks.GetSelectedDeckId(), Entry("kept").Deck.Name));
        Assert.False(decks.HasDeckEditHistory.Current());
    }

    static Deck DeckOf(string cards) => new() { Cards = Deck.GetCardsFromString(cards) };

    /// <summary>
    /// For decks that must be in the current list; where one may be missing, the tests ask
    /// GetDeckByKey, which gives null.
    /// </summary>
    DeckInfo Entry(string id) => decks.Decks.Current()![id];

    void Load() => rig.Run(decks.GetDeckInformation());
}
