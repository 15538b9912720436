using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.UI.Controls;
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
    public void TheWidgetsAndTabsLeadToTheirScreens()
    {
        using var game = TestGame.AtHub();
        (string Button, string Route)[] ways =
        [
            ("Tasks", Routes.DailyTasks),
            ("SeasonButton", Routes.SeasonPass),
            ("CollectionLevelButton", Routes.CollectionRewards),
            ("Season", Routes.SeasonPass),
        ];

        foreach (var (button, route) in ways)
        {
            game.Click(button);
            game.UntilRoute(route);
            game.PressKey(Key.Escape);
            game.UntilRoute(Routes.Frontend);
        }
    }

    [Fact]
    public void PlayIsOutOfUseWhileTheServerIsAway()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("");
        var play = game.View<LocationPlayAreaViewModel>().button!;

        game.StopServer();
        game.Until(() => !play.Interactable);
        game.StartServer();

        game.Until(() => game.CanClick(play), seconds: 60);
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

    [Fact]
    public void AgreeingToRateOpensTheStorePage()
    {
        using var game = TestGame.AtHub(
            new() { ConfigOverrides = ["""{"store": {"url": "https://store.example/velk"}}"""] }
        );
        game.Get<IRateGameService>().DisplayRateGamePopup();
        game.UntilRoute(Routes.RateGame);

        game.Click("Rate it");
        game.UntilRoute(Routes.Frontend);

        Assert.Equal(["https://store.example/velk"], game.Platform.OpenedUrls);
    }

    static void OpenDeckDrawer(TestGame game)
    {
        game.Click("CurrentDeck");
        game.UntilShown(DeckDrawer);
        game.Advance(1);
    }
}
