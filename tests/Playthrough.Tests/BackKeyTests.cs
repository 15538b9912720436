/*
 * Walks through the hub, the collection and a match, and checks that the back key undoes one step
 * at a time. Explorer does the broad sweep: each Visit notes the current place, opens something,
 * looks inside it, presses Escape and expects the noted place again. Visits nest, so an inner one
 * must return to where the outer one opened before the outer one presses its own key. Two further
 * tests cover a chain of screens after an upgrade, and double clicks.
 */
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>Opens everything that opens, and has the back key close it and nothing else.</summary>
public class BackKeyTests
{
    [Fact]
    public void EverythingThatTheHubLeadsToIsLeftByTheBackKey()
    {
        using var game = TestGame.AtHub();
        var explorer = new Explorer(game);
        explorer.ExploreHub();
        explorer.ExploreScreens();
        explorer.ExploreCollection();
    }

    [Fact]
    public void SoIsEverythingAfterAMatch()
    {
        using var game = TestGame.AtHub();
        var explorer = new Explorer(game);
        var match = game.StartMatch();
        match.TakeTurn();
        explorer.ExploreMatch(match);
        // Ends the match with the player as winner, so that the walk back to the hub passes
        // through what follows a match before the same tour is made again.
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        match.Leave();
        game.ContinueToHub();

        explorer.ExploreHub();
        explorer.ExploreScreens();
        explorer.ExploreCollection();
    }

    [Fact]
    public void AnUpgradeMadeInTheDeckEditorIsLeftOneStepAtATime()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        game.ChangePlayer(player => player.Profile.Cards[id].Xp = 5);
        game.Choose(game.Shelf[0]);
        // The editor's route is kept for the comparison at the end, where the back key has to pass
        // through it.
        var editor = game.Route;
        game.Choose(game.Tile(0));
        game.Choose(game.LargeCard.upgradeModeButton);
        game.Choose(game.LargeCard.upgradeCardButton!.button);
        game.Until(() => game.CanClick(game.LargeCard.cardUpgradeCompleteButton));
        game.Advance(2);
        game.Click(game.LargeCard.cardUpgradeCompleteButton);
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(4);

        List<string> steps = [];
        // Notes the route after each press, and stops at the hub or after eight presses, so a key
        // that does nothing fails the comparison instead of looping for ever. Four presses are
        // expected: the card, the editor, the collection, the hub.
        for (var presses = 0; presses < 8 && game.Route != Routes.Frontend; presses++)
        {
            game.PressKey(Key.Escape);
            game.Advance(2);
            steps.Add(game.Route);
        }
        Assert.Equal([Routes.CardInstance + id, editor, Routes.CardCollection, Routes.Frontend], steps);
    }

    /// <summary>After a long frame, both clicks arrive before anything has opened.</summary>
    [Fact]
    public void WhatADoubleClickOpensIsLeftByOneKey()
    {
        using var game = TestGame.AtHub();
        Open(game.View<FrontendScreenViewModel>().rankedButton!.button);
        Open(
            game.View<TopBarViewModel>().settingsButton,
            () => Open(game.View<GeneralSettingsViewModel>().changeNameButton)
        );

        // Raises both clicks with no time between them, then expects a single Escape to restore
        // the route. Had the second click opened the same thing again, one key would leave a copy
        // behind. The inside action runs while the thing is open and must end on the route it
        // began on, as the nested call for the name change does.
        void Open(Button? button, Action? inside = null)
        {
            var start = game.Route;
            button!.RaiseClick();
            button.RaiseClick();
            game.Advance(2);
            Assert.NotEqual(start, game.Route);
            inside?.Invoke();
            game.PressKey(Key.Escape);
            game.Advance(2);
            Assert.Equal(start, game.Route);
        }
    }

    /// <summary>
    /// Place is what the visits compare. With route R and ways back A and B it reads "R &gt; A &gt;
    /// B", so a popup that leaves the route alone still counts as a change.
    /// </summary>
    sealed class Explorer(TestGame game)
    {
        /// <summary>Where the player is, and the ways back from there, the newest last.</summary>
        string Place =>
            string.Join(
                " > ",
                Application.Current.Scenes.FindAll<WayBack>().Select(way => way.SceneObject.Name).Prepend(game.Route)
            );

        /// <summary>
        /// Has to start at the hub and ends there, since each outer visit returns to the place it
        /// began.
        /// </summary>
        public void ExploreHub()
        {
            Visit("currency", () => game.Click(game.View<InventoryItemViewModel>()));
            Visit("decks", () => game.Click(game.Find("CurrentDeck")));
            Visit(
                "places",
                () => game.Click("Places"),
                () =>
                    Visit("place", () => game.Click(game.View<LocationContentContainerViewModel>().ActiveViewModels[0]))
            );
            Visit(
                "drawer",
                () => game.OpenLocationDrawer("The Exchange"),
                () =>
                {
                    Visit(
                        "decks from the drawer",
                        () => game.Click(game.View<LocationDrawerViewModel>().frontendDeckSelection!.currentDeck)
                    );
                    Visit("lobby", () => game.Click("Duel"));
                }
            );
            Visit("search", () => game.Click("Play"));
        }

        public void ExploreScreens()
        {
            // Taken before the tour, outside any visit, because a gift can be taken once while a
            // visit opens its target twice.
            game.TakeWelcomeGift();
            Visit(
                "tasks",
                () => game.Click("Tasks"),
                () => Visit("milestone", () => game.Click(game.View<DailyTasksMilestoneRewardViewModel>()))
            );
            Visit("profile", () => game.Click(game.Find("Profile")));
            Visit(
                "season",
                () => game.Click("Season"),
                () =>
                    Visit(
                        "season reward",
                        () => game.Click(game.View<SeasonPassRewardTrackItemViewModel>().left.button)
                    )
            );
            Visit(
                "collection level",
                () => game.Click("CollectionLevelButton"),
                () =>
                    Visit(
                        "level reward",
                        () => game.Click(game.View<CollectionRewardTrackItemViewModel>().rewardButton)
                    )
            );
            Visit(
                "ranked",
                () => game.Click(game.View<FrontendScreenViewModel>().rankedButton),
                () => Visit("leaderboard", () => game.Click("Leaderboard"))
            );
            Visit("news", () => game.Click("News"));
            Visit(
                "shop",
                () => game.Click("Shop"),
                () =>
                {
                    Visit("help", () => game.Click("Help"));
                    Visit("offer", () => game.Click("Offer"));
                }
            );
        }

        /// <summary>
        /// The visits nest as deep as the screens do: the fact is opened from the lore, the lore
        /// from the card and the card from the collection, and each level is left by a key of its
        /// own.
        /// </summary>
        public void ExploreCollection() =>
            Visit(
                "cards",
                () => game.Click("Cards"),
                () =>
                {
                    Visit("filter", () => game.Click("Filter"));
                    Visit("sort", () => game.Click("Sort"));
                    Visit(
                        "card",
                        () => game.Click(game.Tile(0)),
                        () =>
                            Visit(
                                "lore",
                                () => game.Click("Lore"),
                                () => Visit("fact", () => game.Click(game.View<CardAttributesViewModel>()))
                            )
                    );
                    // Holding the deck opens its menu, while the click in the next visit opens the
                    // editor.
                    Visit("deck's menu", () => game.Hold(game.Shelf[0], 1));
                    Visit(
                        "deck editor",
                        () => game.Click(game.Shelf[0]),
                        () =>
                        {
                            Visit("menu", () => game.Click(game.Collection.deckEditBurgerButton));
                            // The visit notes its place before the menu opens, so one key has to
                            // lead back to the editor itself and not to the menu that the entry
                            // was chosen from.
                            Visit("deck code", () => ChooseFromMenu("Share deck"));
                            Visit("deletion", () => ChooseFromMenu("Delete deck"));
                            Visit("other decks", () => game.Click(game.Find("Other decks")));
                            Visit("card to add", () => game.Click(game.Tile(0)));
                        }
                    );
                }
            );

        /// <summary>
        /// Needs a match in progress with at least one card in the player's hand, and leaves the
        /// match running, since each thing opened is closed again.
        /// </summary>
        public void ExploreMatch(MatchDriver match)
        {
            game.Advance(1);
            Visit("match settings", () => game.Click("Settings"));
            Visit("emotes", () => game.Click(match.Screen.playerStatus));
            Visit("rival", () => game.Click(match.Screen.opponentStatus));
            Visit("location", () => game.Click("Location"));
            Visit("retreat", () => game.Click("Retreat"));
            Visit("inspected card", () => game.Click(match.HandCard(match.Player.Hand[0])));
        }

        void ChooseFromMenu(string entry)
        {
            game.Click(game.Collection.deckEditBurgerButton);
            game.Click(entry);
        }

        /// <summary>
        /// Opens a thing twice: first at leisure, with the inside action run while it is open, then
        /// in a hurry, with the key pressed while it may still be opening. The open action must
        /// therefore work twice from the same place, and the inside action, which runs once, must
        /// finish where it started.
        /// </summary>
        void Visit(string what, Action open, Action? inside = null)
        {
            // Settles before noting the place, so that a transition still running is not taken for
            // the starting point.
            Settle();
            var start = Place;

            open();
            Settle();
            // Without this check, something that offers no way back would pass below, as the place
            // would seem never to have changed.
            Assert.True(start != Place, $"The back key knows of no way out of the {what}.");
            inside?.Invoke();
            game.PressKey(Key.Escape);
            Settle();
            Assert.True(
                start == Place,
                $"Leaving the {what} led to {Place}, not {start}; see {game.Screenshot("back")}"
            );

            open();
            // Much shorter than the 1.2 seconds that Settle takes at least, so the key can arrive
            // in the middle of the opening.
            game.Advance(0.15);
            game.PressKey(Key.Escape);
            Settle();
            // The early key may have closed the thing or gone unheeded, and both are accepted. A
            // second key is pressed only when the place still differs, because at the start it
            // would leave the starting place too.
            if (Place != start)
                game.PressKey(Key.Escape);
            Settle();
            Assert.True(
                start == Place,
                $"Once the {what} was hurried, it led to {Place}, not {start}; see {game.Screenshot("back")}"
            );
        }

        /// <summary>
        /// Waits in three steps: 0.4 seconds for a navigation to begin, then until the navigator is
        /// idle, then 0.8 seconds more. Asking at once could find the navigator idle only because
        /// the navigation had not started.
        /// </summary>
        void Settle()
        {
            game.Advance(0.4);
            game.Until(() => !game.Get<ISceneNavigator>().IsBusy);
            game.Advance(0.8);
        }
    }
}
