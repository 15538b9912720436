/*
 * Plays the hub as a player would: each test starts its own game with TestGame.AtHub, presses
 * buttons found by label or object name, and then checks the route, the visible texts or the view
 * models. Steps are separated either by waiting for a condition (Until, UntilShown, UntilRoute) or
 * by advancing a fixed time, and the order matters, since a press acts on whatever is on screen at
 * that moment. Tests share no state, only the DeckDrawer title and OpenDeckDrawer, which several
 * of them use to reach the deck list. Each game is disposed when its test ends.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class HubTests
{
    const string DeckDrawer = "Choose a deck";

    [Fact]
    public void AnyDeckCanBeChosenAndOneThatCannotBePlayedLeadsBackToTheOthers()
    {
        using var game = TestGame.AtHub();
        OpenDeckDrawer(game);
        game.Screenshot("hub/decks");
        // The test needs a player who owns at least one deck that is not valid, as First throws
        // when there is none.
        var recipe = game.View<DeckSelectionContainerViewModel>().ActiveViewModels.First(deck => !deck.Model!.Valid);
        game.Click(recipe);
        game.Until(() => !game.Shows(DeckDrawer));
        // The choice must be stored even though the deck cannot be played; the drawer closing is
        // not proof enough of that.
        Assert.Equal(recipe.Model!.DeckId, game.Get<IDeckService>().GetSelectedDeckId());
        game.Screenshot("hub/invalid-deck");

        // This label stands on the hub while the unplayable deck is selected, and a press on it
        // must reopen the drawer. The text ties the test to a deck that lacks exactly ten cards.
        game.Click("10 cards missing");
        game.UntilShown(DeckDrawer);
        game.Advance(1);
        game.PressKey(Key.Escape);
        game.Until(() => !game.Shows(DeckDrawer));
        // Escape must be used up by the drawer; if it also reached the screen below, the route
        // would no longer be the hub.
        Assert.Equal(Routes.Frontend, game.Route);
    }

    [Fact]
    public void TheWidgetsAndTabsLeadToTheirScreens()
    {
        // Names that are no visible label, such as SeasonButton, are object names. The season pass
        // is listed twice because two different buttons lead to it.
        using var game = TestGame.AtHub();
        (string Button, string Route)[] ways =
        [
            ("Tasks", Routes.DailyTasks),
            ("SeasonButton", Routes.SeasonPass),
            ("CollectionLevelButton", Routes.CollectionRewards),
            ("Season", Routes.SeasonPass),
        ];

        // Every round ends back at the hub, because the next button in the list is pressed from
        // there.
        foreach (var (button, route) in ways)
        {
            game.Click(button);
            game.UntilRoute(route);
            game.PressKey(Key.Escape);
            game.UntilRoute(Routes.Frontend);
        }
    }

    [Fact]
    public void TheLastOfTwoQuickPressesOnTheTabsWins()
    {
        using var game = TestGame.AtHub();
        // The pauses place the second press at different moments after the first one. The second
        // pair ends at the hub, so the next pause starts from the same screen as the one before
        // it.
        foreach (var pause in (double[])[0.05, 0.2, 0.35, 0.5])
        {
            PressTwo("Shop", "Cards", pause, Routes.CardCollection);
            PressTwo("News", "City", pause, Routes.Frontend);
        }

        Tap("Shop");
        Tap("Cards");
        Tap("Shop");
        // A fixed wait is used instead of UntilRoute, which would be content as soon as the shop
        // appeared and would miss a late switch to the cards.
        game.Advance(3);
        Assert.Equal(Routes.Shop, game.Route);

        game.Click("Cards");
        game.UntilRoute(Routes.CardCollection);
        // No wait follows Escape, so both tab presses come in while the step back may still be
        // under way.
        game.PressKey(Key.Escape);
        Tap("City");
        Tap("Season");
        game.UntilRoute(Routes.SeasonPass);

        // A press on the tab that has just opened calls off the other one, and opens nothing again.
        Tap("Shop");
        Tap("News");
        // The press is spelled out instead of using Tap, because the pointer has to stay down
        // until the navigator is idle. It is lifted only when the scene change is over.
        game.MovePointer(game.PointOn("Shop")!.Value);
        game.Press();
        game.Until(() => !game.Get<ISceneNavigator>().IsBusy);
        game.Lift();
        game.Advance(3);
        var history = game.Get<INavigationService>().GetHistory(out _);
        // Reading the history shows more than the route would: an opened News would stand among
        // the last two places, and a shop opened twice would give Shop, Shop.
        Assert.Equal([Routes.SeasonPass, Routes.Shop], history.TakeLast(2).Select(place => place.AbsolutePath));

        void PressTwo(string first, string last, double pause, string route)
        {
            Tap(first);
            game.Advance(pause);
            Tap(last);
            game.Advance(3);
            // The pause stands on both sides, so it can never cause a failure, but the message
            // then tells which pause failed, such as (0.2, route).
            Assert.Equal((pause, route), (pause, game.Route));
        }

        // Presses and lifts with two steps after each, so that a tap takes only a few steps and
        // the caller decides how long to wait before the next one.
        void Tap(string tab)
        {
            game.MovePointer(game.PointOn(tab) ?? throw new InvalidOperationException($"{tab} is covered."));
            game.Press();
            game.Step(2);
            game.Lift();
            game.Step(2);
        }
    }

    [Fact]
    public void PlayIsOutOfUseWhileTheServerIsAway()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("");
        // The button is fetched while the server is still up, and the same object is watched
        // through the outage and the return.
        var play = game.View<LocationPlayAreaViewModel>().button!;

        game.StopServer();
        game.Until(() => !play.Interactable);
        Assert.True(game.Shows("No connection"));
        game.Screenshot("hub/no-connection");
        game.StartServer();

        // Coming back may take far longer than going away, hence the limit of 60 seconds.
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

        // A message that was not saved as seen would be shown again by the new start.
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

        // The whole list is compared, so a page opened twice fails as much as a wrong one.
        Assert.Equal(["https://store.example/velk"], game.Platform.OpenedUrls);
    }

    [Fact]
    public void AfterAVisitToTheChronicleTheCityIsAsItWas()
    {
        using var game = TestGame.AtHub();
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Click("Spend bells on cards");
        game.UntilRoute(Routes.CardCollection);
        game.Advance(1);
        game.Click("City");
        game.UntilRoute(Routes.Frontend);

        // The collection still shows the chronicle decks here. After the switch to ranked decks,
        // Play at the hub must lead to matchmaking and not back into the chronicle.
        game.Click("Cards");
        game.UntilRoute(Routes.CardCollection);
        game.UntilShown("Chronicle decks");
        game.Click("Switch");
        game.UntilShown("Ranked decks");
        game.Click("City");
        game.UntilRoute(Routes.Frontend);
        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
    }

    [Fact]
    public void EveryFinishedTaskIsMentionedAgainAndAgain()
    {
        using var game = TestGame.AtHub();
        // The change is made in the server's own data, and the restart below makes the game load
        // it.
        game.Server.Backend.Players.Change(
            game.PlayerId,
            player =>
            {
                // A task counts as finished when its progress equals its target, so a target of 5
                // gets a progress of 5.
                foreach (var task in player.Profile.ChallengeEvents.Values.SelectMany(state => state.Challenges))
                    task.Current = task.Definition.Target;
            }
        );
        game.RestartToHub();
        game.Screenshot("hub/finished-tasks");

        Assert.True(IsMentioned() && game.CanClick("Play"));
        // A bare {0} on screen would mean that a text was shown without its value filled in.
        Assert.False(game.Shows("{0}"));
        Assert.True(game.View<FrontendScreenViewModel>().dailyTasksCta!.panel!.ActiveSelf);
        game.Until(() => !IsMentioned(), seconds: 8);

        // One more point of season experience has nothing to do with the tasks, yet this update
        // must bring the mention back after it has gone.
        game.ChangePlayer(player => player.Profile.Season.Xp++);
        game.Until(IsMentioned);

        static bool IsMentioned() =>
            Application.Current.Scenes.FindAll<DailyTasksWidgetViewModel>().Any(line => line.IsActiveAndEnabled);
    }

    [Fact]
    public void APurseCatchesUpWithAGainThatNothingCarriesToIt()
    {
        using var game = TestGame.AtHub();
        // The coins are set directly, with no reward shown on the way, so the purse has to notice
        // the new amount itself. It is looked for with its thousands separated: 98765 becomes
        // 98,765.
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 98765);

        game.UntilShown("98,765", seconds: 3);
    }

    /// <summary>
    /// Rows with one value leave isLast at true and choose the newest deck. Eight decks are also
    /// tried with the oldest one, so both ends of a long list are covered.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(8)]
    [InlineData(8, false)]
    public void TheDrawerShowsTheChosenDeckWhole(int deckCount, bool isLast = true)
    {
        using var game = TestGame.AtHub();
        var decks = game.Get<IDeckService>();
        var code = game.Run(decks.SelectedDeck.FirstValue())!.Deck.Encode();
        // The count is read anew on each turn and copies of the selected deck are saved until it
        // reaches deckCount. A player who already has that many gets no more.
        while (game.Run(decks.Decks.FirstValue()).Count < deckCount)
            game.Run(decks.SaveDeck(decks.InitialiseNewDeck(code, GameMode.Ranked), edited: false));
        var inOrder = game.Run(decks.Decks.FirstValue()).Values.OrderBy(deck => deck.CreateTime).ToList();
        // The deck is selected before the drawer opens, so the list itself has to bring it into
        // view.
        decks.UpsertSelectedDeck(inOrder[isLast ? ^1 : 0].Id);
        OpenDeckDrawer(game);
        game.Screenshot($"hub/{deckCount}-decks");

        var list = game.View<DeckSelectionContainerViewModel>();
        var chosen = list.ActiveViewModels.Single(deck => deck.Model!.Selected).RectTransform.ScreenRect();
        var view = list.GetComponentInParent<ScrollView>()!.RectTransform.ScreenRect();
        // The part of the deck inside the scroll view must be as tall as the deck: with a height
        // of 200 and 30 cut off, the overlap would be 170 and the check would fail.
        Assert.Equal(chosen.Height, chosen.Intersect(view).Height, 0.01);
    }

    [Fact]
    public void TheDrawerKeepsItsHeightInAWindowOfAnotherShape()
    {
        using var game = TestGame.AtHub();
        OpenDeckDrawer(game);
        var drawer = game.View<DeckSelectionDrawerViewModel>().drawerRectTransform!;
        var height = drawer.Rect.Height;
        game.Platform.Size = new(1280, 720);
        game.Advance(0.1);
        // Height and position are compared together, so a drawer that keeps its size but slips
        // from its anchor fails too.
        Assert.Equal((height, Vector2.Zero), (drawer.Rect.Height, drawer.AnchoredPosition));
    }

    [Fact]
    public void InAWideWindowTheTabsKeepToTheColumn()
    {
        using var game = TestGame.AtHub();
        game.Platform.Size = new(1600, 900);
        game.Advance(1);
        game.Screenshot("hub/wide");

        // Tabs stretched over the whole window would be 1600 wide here, far outside the range.
        Assert.InRange(game.View<NavigationTabContainerViewModel>().RectTransform.ScreenRect().Width, 400, 600);
    }

    /// <summary>
    /// Leaves the drawer open and gives it a second after its title appears, so that callers
    /// measure and photograph it once it has settled.
    /// </summary>
    static void OpenDeckDrawer(TestGame game)
    {
        game.Click("CurrentDeck");
        game.UntilShown(DeckDrawer);
        game.Advance(1);
    }
}
