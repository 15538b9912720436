/*
 * Changes a deck or a match while the server cannot hear of it or the game is about to end, then
 * mends the line or starts again and looks for the change. Tests that need a bad line ask for one
 * with Line, set its State just before the action that is to suffer, and set it back to Working
 * afterwards. Decks are noted by id beforehand and looked up by it later, because a place on the
 * shelf says nothing lasting about which deck stands there.
 */
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>What the player has done and the server has yet to hear of is neither lost nor undone.</summary>
public sealed class KeptWorkTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADeckIsAsItWasLeftWhenTheGameEndedInItsEditor(bool killed)
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var deck = game.Shelf[0].Model!.DeckId;
        game.Choose(game.Shelf[0]);
        // Holding a place takes its card out of the deck. The editor is never left through Done,
        // so the change has to survive without it.
        game.Hold(game.DeckPlaces[0], 0.5);
        if (killed)
            game.Kill();
        else
            game.Restart();
        game.ReachHub();

        Assert.Equal(14, game.Get<IDeckService>().GetDeckByKey(deck)!.Cards.Count);
        game.Advance(1);
        // A second restart shows that the count of 14 was really stored and did not just last for
        // one session.
        game.RestartToHub();
        Assert.Equal(14, game.Get<IDeckService>().GetDeckByKey(deck)!.Cards.Count);
    }

    [Fact]
    public void ADeckWhoseLastSaveWasNeverAnsweredCanBeDeleted()
    {
        using var game = TestGame.AtHub(new() { Line = true });
        game.ExpectError("The server gave no answer");
        game.ExpectError("The server has not answered");
        game.ExpectError("version check failed");
        game.OpenCollection();
        var deck = game.Shelf[0].Model!.DeckId;
        game.Choose(game.Shelf[0]);
        game.Hold(game.DeckPlaces[0], 0.5);
        // Set only after the edit, so that the fault falls on the save that Done sets off.
        game.Line!.State = LineState.LosingReplies;
        game.Click("Done");
        game.Advance(36);
        // The notice may or may not be up by now, and either is accepted.
        if (game.CanClick("OK"))
            game.Choose("OK");

        game.Line.State = LineState.Working;
        game.Choose(game.Shelf.Single(box => box.Model!.DeckId == deck));
        game.ChooseFromMenu("Delete deck");
        // The deletion meets a dead line for 22 seconds and then has 20 more on a working one to
        // come through.
        game.Line.State = LineState.Silent;
        game.Click("Delete");
        game.Advance(22);
        game.Line.State = LineState.Working;
        game.Until(() => game.CanClick("New deck"), seconds: 20);
        game.Screenshot("kept-work/deleted");
        Assert.Null(game.Get<IDeckService>().GetDeckByKey(deck));
        // Starting again drops what the client remembers, so a deck that had only been hidden
        // would come back here.
        game.RestartToHub();
        Assert.Null(game.Get<IDeckService>().GetDeckByKey(deck));
    }

    [Fact]
    public void ADeckStaysDeletedWhenTheGameEndedBeforeTheServerHeardOfIt()
    {
        using var game = TestGame.AtHub(new() { Line = true });
        game.OpenCollection();
        var deck = game.Shelf[0].Model!.DeckId;
        game.Choose(game.Shelf[0]);
        game.ChooseFromMenu("Delete deck");
        game.Line!.State = LineState.Silent;
        game.Click("Delete");
        game.Advance(1);
        // Escape must not call off a deletion that has been sent: the progress text stays and no
        // Cancel is offered.
        game.Escape();
        game.Screenshot("kept-work/deleting");
        Assert.Equal((true, false), (game.Shows("Deleting…"), game.Shows("Cancel")));
        // No time passes between mending the line and the kill, so it is left to the next start to
        // carry the deletion out. The line must work by then for the game to reach the hub.
        game.Line.State = LineState.Working;
        game.Kill();
        game.ReachHub();
        Assert.Null(game.Get<IDeckService>().GetDeckByKey(deck));
    }

    [Fact]
    public void AMatchIsPlayedWithTheDeckAsItWasLeft()
    {
        using var game = TestGame.AtHub(new() { Line = true });
        game.ExpectError("The server gave no answer");
        game.OpenCollection();
        // The selected deck is edited rather than the first on the shelf, because it is the one
        // the match will use.
        var deck = game.Get<IDeckService>().GetSelectedDeckId();
        game.Choose(game.Shelf.Single(box => box.Model!.DeckId == deck));
        game.Hold(game.DeckPlaces[0], 0.5);
        game.Choose("Done");

        game.Choose(game.Shelf.Single(box => box.Model!.DeckId == deck));
        // Puts a card in for the one taken out, choosing the first of 16 tiles that is not in the
        // deck yet. Only this second save meets the silent line.
        game.Click(Enumerable.Range(0, 16).Select(game.Tile).First(tile => !tile.Model!.InDeck), PointerButton.Right);
        game.Line!.State = LineState.Silent;
        game.Choose("Done");
        game.Line.State = LineState.Working;
        game.Escape();
        game.Click("Play");
        // Getting into the match is the check: the unanswered save must not stand in its way.
        game.UntilRoute(Routes.Match, seconds: 60);
    }

    [Fact]
    public void ACardThatIsPlacedDuringAnOutageStaysAndIsPlayed()
    {
        using var game = TestGame.AtHub(new() { Line = true });
        game.ExpectError("The socket returned an error");
        game.ExpectError("The server gave no answer");
        var match = game.StartMatch("""{ "mulligan": false }""");
        // Turns are passed until some card can be played, since Playable[0] would fail on an empty
        // list.
        while (match.Playable is [])
            match.EndTurn();
        var card = match.Playable[0];
        var slot = match.FreeSlots(card)[0];
        // Silenced before the cut, so that a new connection gets no answer either until the line
        // works again.
        game.Line!.State = LineState.Silent;
        game.CutLine();
        match.Play(card, slot);
        game.Advance(2);
        game.Screenshot("kept-work/offline");

        game.Line.State = LineState.Working;
        game.Until(() => game.Get<INakamaConnection>().Connected.Current());
        game.Advance(3);
        game.Screenshot("kept-work/back");
        // The card must still lie in its slot after the reconnection, and must not return to the
        // hand when the turn ends.
        Assert.Equal(card, match.Player.CardIn(slot));
        match.EndTurn();
        Assert.DoesNotContain(card, match.Player.Hand);
    }
}
