using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class HubTests
{
    const string DeckDrawer = "Choose a deck";

    [Fact]
    public void TheDeckDrawerChoosesTheDeckAndClosesOnEscape()
    {
        using var game = TestGame.AtHub();
        var decks = game.Get<IDeckService>();
        var first = decks.GetSelectedDeckId();

        OpenDeckDrawer(game);
        game.Screenshot("hub/decks");
        game.Click(game.View<DeckSelectionContainerViewModel>().ActiveViewModels.First(deck => !deck.Model!.Selected));
        game.Until(() => !game.Shows(DeckDrawer));
        Assert.NotEqual(first, decks.GetSelectedDeckId());

        OpenDeckDrawer(game);
        game.PressKey(Key.Escape);
        game.Until(() => !game.Shows(DeckDrawer));
        Assert.Equal(Routes.Frontend, game.Route);
    }

    [Fact]
    public void TheRankMessageShowsOnce()
    {
        using var game = TestGame.AtHub(
            new() { Flags = new Dictionary<string, string> { [ReachedRankMessageLocationLoader.MessageId] = "0" } }
        );
        game.Click("Onward");
        game.Advance(seconds: 11); // Seen marks are saved ten seconds after the last one.

        game.RestartToHub();
        Assert.False(game.Shows("Onward"));
    }

    static void OpenDeckDrawer(TestGame game)
    {
        game.Click("CurrentDeck");
        game.UntilShown(DeckDrawer);
        game.Advance(1);
    }
}
