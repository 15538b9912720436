/*
 * Plays through the deck editor beside the card grid: building, naming, sharing, copying and
 * deleting decks, and what becomes of edits when the server is silent, gone or holds another
 * version. A test opens the collection, picks a deck from the shelf or starts a new one, and
 * changes it by clicks, holds and drags. Leaving the editor is what ends an edit, so the checks on
 * saving follow "Done", an Escape or a change of deck. Where it matters what was stored, the
 * client is restarted and the deck read again.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>
/// The numbers rest on the shelf's decks starting with 15 cards, which is a full deck: one card out
/// makes 14.
/// </summary>
public class DeckEditorTests
{
    [Fact]
    public void ADeckIsBuiltNamedAndKept()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        // The second click must do no harm: the editor has to come up empty for the count below to
        // be 4.
        game.DoubleClick("New deck");
        game.Advance(1);
        game.LookAtCollection("deck-empty");

        // Four ways of adding a card, one each: holding its tile, dragging it, the button on the
        // large card and a right click.
        game.Hold(game.Tile(0), 0.5);
        game.Drag(game.Tile(1), game.Collection.deckCardsArea);
        game.Choose(game.Tile(2));
        game.LookAtCollection("deck-card");
        game.Choose("Add to deck");
        game.Click(game.Tile(3), PointerButton.Right);
        game.Advance(1);
        Assert.Equal(4, game.DeckSize);

        // Two ways of taking one out: a drag to the grid, and a right press that moves away before
        // it is let go. That leaves 2 of the 4.
        game.Drag(game.DeckPlaces[0], game.Collection.cardList);
        game.Advance(0.5);
        game.Hover(game.DeckPlaces[0]);
        game.Press(PointerButton.Right);
        game.Glide(game.Tile(5).RectTransform.ScreenRect().Centre);
        game.Lift(PointerButton.Right);
        game.Enter("Deck name", "Night shift");
        game.Choose(game.Collection.deckRename!.invalidDeckButton);
        Assert.True(game.Shows(Strings.DecksTooFew.GetText()));
        game.LookAtCollection("deck-unfinished");
        // Opening the menu puts the message away. The click on "Scrim" then closes the menu, so
        // that "Done" can be reached.
        game.Choose(game.Collection.deckEditBurgerButton);
        Assert.False(game.Shows(Strings.DecksTooFew.GetText()));
        game.Choose("Scrim");
        game.Choose("Done");
        game.LookAtCollection("deck-saved");
        game.Escape();
        game.UntilRoute(Routes.Frontend);

        game.RestartToHub();
        game.OpenCollection();
        game.Choose("Night shift");
        // A deck with too few cards is stored all the same, under its name.
        Assert.Equal(2, game.DeckSize);
    }

    [Fact]
    public void TheEditorLiesUnderItsTab()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        game.Choose(game.Shelf[0]);
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        game.Advance(1);
        game.Escape();
        // The deck's id follows in the route, so only the beginning is compared.
        game.Until(() => game.Route.StartsWith(Routes.DeckEdit, StringComparison.Ordinal));
        var tabs = game.View<NavigationTabContainerViewModel>().ActiveViewModels;
        Assert.Equal(NavigationTab.Collection, tabs.Single(tab => tab.Model!.Selected).Model!.TabType);
    }

    [Fact]
    public void ACardIsHeldThroughAResizeAndLeavesTheDeckWhereverItIsDropped()
    {
        using var game = TestGame.AtHub();
        game.Platform.Size = new(1600, 900);
        game.OpenCollection();
        game.Choose(game.Shelf[0]);
        game.LookAtCollection("deck-wide");
        // Tiles of one row share their height on the screen, so the first group is the top row: 8
        // of the 9 tiles, with the ninth on the next row.
        Assert.Equal(
            8,
            Enumerable.Range(0, 9).Select(game.Tile).GroupBy(tile => tile.Transform.Position.Y).First().Count()
        );

        var size = game.DeckSize;
        var card = game.DeckPlaces[0].Model!.CardId;
        // Leaves the button down, so the resize happens with the card in hand.
        PickUp(game.DeckPlaces[0], new(800, 400));
        Resize(540, 960);
        game.LookAtCollection("deck-card-held");
        // A point near the edge of the narrow window, away from the deck: letting go there takes
        // the card out.
        DropOn(new Vector2(270, 20));
        Assert.Equal(size - 1, game.DeckSize);

        // Found by card and not by index, since the tiles lie differently at each window size.
        PickUp(Enumerable.Range(0, 12).Select(game.Tile).Single(tile => tile.Model!.CardId == card), new(200, 500));
        Resize(1600, 900);
        DropOn(game.Collection.deckCardsArea);
        Assert.Equal(size, game.DeckSize);

        void PickUp(Target target, Vector2 to)
        {
            game.Hover(target);
            game.Press();
            game.Glide(to);
        }

        void Resize(int width, int height)
        {
            game.Platform.Size = new(width, height);
            game.Advance(0.5);
        }

        // Expects a button that PickUp has left pressed; Lift is what makes the drop.
        void DropOn(Target place)
        {
            game.Hover(place);
            game.Lift();
            game.Advance(1);
        }
    }

    [Fact]
    public void ANewDeckLeftEmptyIsGoneAndAnOlderOneComesBackAsItWas()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        // Copied to a list, because Shelf would otherwise be read again after the change and be
        // compared with itself.
        var kept = game.Shelf.Select(box => box.Model!.DeckId).ToList();
        game.Choose("New deck");
        game.Enter("Deck name", "Night shift");
        game.Choose("Done");
        // A new deck that stays empty goes without a message, even if it was given a name.
        Assert.False(game.Shows(Strings.DecksEmpty.GetText()));
        Assert.Equal(kept, game.Shelf.Select(box => box.Model!.DeckId));

        game.Choose(game.Shelf[0]);
        // The first place is read again on each turn, as the remaining cards move up when one is
        // taken out.
        while (game.DeckSize > 0)
            game.Click(game.DeckPlaces[0], PointerButton.Right);
        game.Choose("Done");
        // Emptying an older deck does bring the message, and the deck returns with its 15 cards.
        Assert.True(game.Shows(Strings.DecksEmpty.GetText()));
        game.LookAtCollection("deck-left-empty");
        game.Choose(game.Shelf[0]);
        Assert.Equal(15, game.DeckSize);
    }

    [Fact]
    public void ADeckStaysOpenThroughAShortfall()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        // Enough experience for the upgrade but no coins, so that the attempt ends in the
        // shortfall dialog.
        game.ChangePlayer(player => (player.Profile.Cards[id].Xp, player.Profile.Wallet["COINS"]) = (5, 0));
        game.Choose("New deck");
        for (var tile = 0; tile < 4; tile++)
            game.Click(game.Tile(tile), PointerButton.Right);

        game.Choose(game.Tile(0));
        game.Choose(game.LargeCard.upgradeModeButton);
        game.Choose(game.LargeCard.upgradeCardButton!.button);
        game.Choose("Not now");
        // Two steps back close the large card. The editor beneath must still be open with its four
        // cards.
        game.Escape();
        game.Escape();

        Assert.True(game.CanClick("Done"));
        Assert.Equal(4, game.DeckSize);
    }

    [Fact]
    public void ADeckIsSharedImportedCopiedAndDeleted()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var decks = game.Shelf.Count;
        // Nothing has been copied yet, so there is no code to import.
        game.Choose("Import");
        Assert.True(game.Shows(Strings.DecksNoCode.GetText()));

        game.Choose(game.Shelf[0]);
        game.Choose(game.Collection.deckEditBurgerButton);
        game.LookAtCollection("deck-menu");
        game.Choose("Share deck");
        game.Choose("Copy code");
        game.LookAtCollection("deck-code");
        game.Escape();
        game.Escape();

        // The code copied above now opens as a new deck, with all 15 cards.
        game.Choose("Import");
        Assert.Equal(15, game.DeckSize);
        var left = Enumerable.Range(0, 8).Select(game.Tile).First(tile => !tile.Model!.InDeck);
        game.Click(left, PointerButton.Right);
        // A shorter wait than Choose would give, as the message goes away by itself.
        game.Advance(0.5);
        Assert.True(game.Shows(Strings.DecksFull.GetText()));
        game.LookAtCollection("deck-full");

        // The first message has to be gone, or the check after the next click could not tell an
        // old one from a new one.
        game.Until(() => !game.Shows(Strings.DecksFull.GetText()));
        game.Choose(left);
        game.LookAtCollection("deck-full-card");
        // Clicks the spot where the button is: with a full deck a click there neither adds the
        // card nor brings the message back.
        game.Choose(game.LargeCard.collectionAddToDeckButtons!.addToDeckButton!.RectTransform.ScreenRect().Centre);
        Assert.False(game.Shows(Strings.DecksFull.GetText()));
        game.Escape();

        // Takes one card out first, so that 15 afterwards proves the import replaced the cards.
        // The name typed here has to outlast it.
        game.Hold(game.DeckPlaces[0], 0.5);
        game.Enter("Deck name", "Shipwrights");
        game.ChooseFromMenu("Import copied code");
        game.Choose("Replace");
        Assert.Equal((15, "Shipwrights"), (game.DeckSize, game.Collection.Model!.DeckCardsAreaModel!.DeckName));
        game.ChooseFromMenu("Share deck");
        Assert.True(game.Shows("Anyone with this code can build a deck of the same cards as Shipwrights."));
        game.Escape();
        game.Choose("Done");

        // Opens the menu of one deck and then of another; the first must close.
        game.Hold(game.Shelf[1], 1);
        game.Hold(game.Shelf[0], 1);
        Assert.False(game.Shelf[1].deckCloneMenu!.IsOpen);
        game.LookAtCollection("deck-held");
        game.Choose("Copy");
        // One more from the import and one from the copy. The newest comes first, so Shelf[0] is
        // the copy, and it has no name.
        Assert.Equal(decks + 2, game.Shelf.Count);
        Assert.Equal("", game.Shelf[0].Model!.DeckName);
        game.LookAtCollection("deck-copied");

        game.Choose(game.Shelf[0]);
        game.ChooseFromMenu("Delete deck");
        game.LookAtCollection("deck-delete");
        game.Choose("Delete");
        game.RestartToHub();
        game.OpenCollection();
        // The copy is deleted and the import remains, so one of the two extra decks is left after
        // the restart.
        Assert.Equal(decks + 1, game.Shelf.Count);
    }

    [Theory]
    [InlineData(21)]
    [InlineData(48)]
    public void ACodeWithTooManyCardsStaysWithinTheEditor(int size)
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        // Both sizes are above the 15 of a full deck. The code is put on the clipboard directly,
        // as the editor would not let such a deck be built.
        var cards = Catalogue.Collectibles.Take(size).Select(card => new DeckCard(card.Id)).ToList();
        game.Platform.Clipboard = new Deck { Cards = cards }.Encode();

        game.Choose("Import");
        game.LookAtCollection($"deck-of-{size}");
        Assert.Equal(size, game.DeckSize);
        var area = game.Collection.deckCardsArea!.RectTransform;
        // Looks at one corner of each place, measured in the area's own coordinates.
        Assert.All(game.DeckPlaces, place => Assert.True(area.Rect.Contains(place.RectTransform.BoundsIn(area).Min)));
        // The last place must also be within reach: holding it takes its card out.
        game.Hold(game.DeckPlaces[^1], 0.5);
        Assert.Equal(size - 1, game.DeckSize);
    }

    [Fact]
    public void EditsSurviveAChangeOfDeckUnlessDiscarded()
    {
        using var game = TestGame.AtHub(new() { Line = true });
        game.ExpectError("The server gave no answer");
        game.OpenCollection();
        // The models are kept because the shelf may change its order once a deck is edited.
        var (first, second) = (game.Shelf[0].Model!, game.Shelf[1].Model!);
        game.Choose(game.Shelf[0]);
        game.Hold(game.DeckPlaces[0], 0.5);

        game.Choose("Other decks");
        game.LookAtCollection("deck-drawer");
        // Set before the change of deck, so that saving the first deck gets no answer while the
        // second is opened.
        game.Line!.State = LineState.Silent;
        game.Choose(game.View<DeckSelectionDrawerViewModel>().deckSelectionContainerViewModel!.ActiveViewModels[1]);
        game.Hold(game.DeckPlaces[0], 0.5);
        Assert.Equal(14, game.DeckSize);
        // Only the second deck is put back. The first was left with its edit and keeps 14 cards,
        // as the counts after the restart show.
        game.ChooseFromMenu("Discard changes");
        game.Choose("Discard");
        game.Choose("New deck");
        Assert.Equal(0, game.DeckSize);
        game.Choose("Done");

        // The line has to work again before the restart, which needs the server.
        game.Line.State = LineState.Working;
        game.RestartToHub();
        var decks = game.Get<IDeckService>();
        Assert.Equal(14, decks.GetDeckByKey(first.DeckId)!.Cards.Count);
        Assert.Equal(15, decks.GetDeckByKey(second.DeckId)!.Cards.Count);
    }

    [Fact]
    public void ADeckMovesToTheChronicleAndIsFoundThere()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var deck = game.Shelf[0].Model!.DeckId;
        game.Choose(game.Shelf[0]);
        game.ChooseFromMenu("Move to chronicle decks");
        game.Choose("Done");
        game.Choose("Switch");
        // The shelf shown after the switch does not list the moved deck, yet the deck's own route
        // still opens it with its cards.
        Assert.DoesNotContain(game.Shelf, box => box.Model!.DeckId == deck);

        game.Open(Routes.DeckEdit + deck);
        game.Advance(1);
        Assert.Equal(15, game.DeckSize);
    }

    [Fact]
    public void EveryCopyOfACardInTheDeckIsMarkedAndTakesItOut()
    {
        using var game = TestGame.AtHub();
        var card = game.Profile.Cards.First();
        // A second copy of a card the player has: the same card id under another key.
        game.ChangePlayer(player => player.Profile.Cards["gilded"] = new(card.Value.CardId, BaseId: "Base_Gilded"));
        game.OpenCollection();
        var decks = game.Get<IDeckService>();
        var deck = decks.GetSelectedDeckId();
        game.Choose(game.Shelf.Single(box => box.Model!.DeckId == deck));
        game.LookAtCollection("deck-copies");
        // The deck holds one of the two, but a deck takes a card once, so both copies are marked
        // and neither can be dragged in.
        Assert.All([card.Key, "gilded"], id => Assert.True(Tile(id).Model is { InDeck: true, CanDrag: false }));

        game.Click(Tile("gilded"), PointerButton.Right);
        game.Advance(0.5);
        Assert.Equal(14, game.DeckSize);
        Assert.All([card.Key, "gilded"], id => Assert.True(Tile(id).Model is { InDeck: false, CanDrag: true }));

        game.Click(Tile("gilded"), PointerButton.Right);
        game.Advance(0.5);
        // The copy that was clicked is the one that goes in, at the end of the deck, in place of
        // the one that was there before.
        Assert.Equal((15, "gilded"), (game.DeckSize, decks.GetDeckByKey(deck)!.Cards[^1].InstanceId));

        // Looks the tile up again at each call, among the first four.
        CardCollectionCardViewModel Tile(string id) =>
            Enumerable.Range(0, 4).Select(game.Tile).Single(tile => tile.Model!.CardInstanceId == id);
    }

    [Fact]
    public void TheNewDeckCommandRunsOnce()
    {
        using var game = TestGame.AtHub();
        game.Get<INavigationService>().PushState(Routes.CardCollection, new() { ["command"] = "new-deck" });
        // The editor opens from the route's command alone, without a click.
        game.Until(() => game.CanClick("Done"));
        game.Advance(1);

        // Going back must not run the command again, or the second Escape would close another new
        // deck instead of leading to the hub.
        game.Escape();
        game.UntilRoute(Routes.CardCollection);
        game.Escape();
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void ADeckThatWasAlsoChangedElsewhereIsKeptBesideThePlayersOwn()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var (count, id) = (game.Shelf.Count, game.Shelf[0].Model!.DeckId!);
        game.Choose(game.Shelf[0]);
        game.Hold(game.DeckPlaces[0], 0.5);
        var elsewhere = game.Get<IDeckService>().GetDeckByKey(id)!.Clone();
        // The copy already has the edit made above, so it holds 14 cards; taking out 9 from index
        // 5 onwards leaves the first 5.
        elsewhere.Cards.RemoveRange(5, 9);
        // Written straight to storage, past the deck service, so the client learns of the other
        // version only when it saves.
        game.Run(
            game.Get<INakamaConnection>()
                .WriteStorageObjects(ConnectionCalls.PrivateObject("player_decks", id, elsewhere))
        );

        game.Choose("Done");
        game.UntilShown("Changed elsewhere");
        game.LookAtCollection("deck-elsewhere");
        game.Choose("OK");

        game.RestartToHub();
        var decks = game.Run(game.Get<IDeckService>().Decks.FirstValue()).Values;
        Assert.Equal(count + 1, decks.Count);
        // Both versions are kept: 5 cards from elsewhere and 14 from the player. Full decks are
        // left out and the rest sorted, so their order on the shelf does not matter.
        Assert.Equal([5, 14], decks.Select(deck => deck.Deck.Cards.Count).Where(cards => cards < 15).Order());
    }

    [Fact]
    public void ADeckThatCouldNotBeSavedIsToldOfOnceAndStoredOnceTheServerIsBack()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var id = game.Shelf[0].Model!.DeckId!;
        game.Choose(game.Shelf[0]);
        game.Hold(game.DeckPlaces[0], 0.5);
        game.ExpectError("onnection");
        // Stopped after the edit and before the editor is left, so it is the save on leaving that
        // fails.
        game.StopServer();
        game.Escape();
        game.UntilShown("Deck not saved");
        game.Choose("OK");
        game.Choose(game.Shelf[0]);
        game.Click("Done");
        game.Advance(5);
        // Leaving the same deck a second time fails as before, but the player is not told again.
        Assert.False(game.Shows("Deck not saved"));

        game.StartServer();
        game.Until(() => game.Get<INakamaConnection>().Connected.Current(), seconds: 30);
        // Time for the waiting deck to be stored. A restart right after connecting could come
        // before that.
        game.Advance(5);
        game.RestartToHub();
        Assert.Equal(14, game.Get<IDeckService>().GetDeckByKey(id)!.Cards.Count);
    }
}
