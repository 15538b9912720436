/*
 * Checks that a tutorial releases the deck bar's filter button when it ends, and how a deck's
 * entries become places. The first test drives a stubbed tutorial service through a subject. The
 * second uses the studio's card services and needs no view.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public class DeckEditingControlTests
{
    [Fact]
    public void TheTutorialGivesTheFilterButtonsBack()
    {
        // The subject replays its current value, so the bar finds a running step as soon as it
        // subscribes. Sending null later ends the sequence.
        using var status = new BehaviorSubject<FtueSequenceStatus?>(new(new FtueStep(), null));
        var tutorial = Stub.Of<IFtueService>();
        Stub.For(tutorial).Answer(nameof(IFtueService.FtueSequenceStatus), _ => status);
        using var engine = new TestEngine(bindings => bindings.Instance(tutorial));
        var bar = new SceneObject("Bar").Add(new DeckEditingButtonBarViewModel());
        bar.filterButton = bar.SceneObject.Add(new Button());
        engine.Add(bar);
        engine.Step();
        Assert.False(bar.filterButton.Interactable);

        status.OnNext(null);
        Assert.True(bar.filterButton.Interactable);
    }

    [Fact]
    public void ADecksCardsAreOrderedByCostAndCopiesShareAPlace()
    {
        using var engine = Studio.OpenWithServices();
        var cards = engine.Get<ICardCollectionService>();
        var deck = new Deck
        {
            Cards =
            [
                new("Card_00008"),
                new("Card_00009"),
                new("Card_00001"),
                new("Card_00008"),
                new("Card_00002", "lost"),
            ],
        };

        var places = new DeckCardContainerModel(
            deck,
            cards,
            _ => { },
            (_, _) => { },
            canDrag: true,
            cardsPerDeck: 7
        ).Models!;

        // Five entries fill three places, because both Card_00008 entries share one and the "lost"
        // Card_00002 gets none. Two empty places follow, and these cannot be dragged.
        Assert.Equal(["Card_00001", "Card_00009", "Card_00008", "", ""], places.Select(place => place.CardId));
        Assert.All(places, place => Assert.Equal(place.IsEmpty, !place.CanDrag));
    }
}
