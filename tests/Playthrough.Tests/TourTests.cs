/*
 * Drives the game from the hub with simulated clicks and keys, and checks where they lead and what
 * they leave behind. Each test opens its own TestGame, which is disposed when the test ends. The
 * first test walks the screens through nested Visit calls that must each end on the route they
 * began on. The other two make a change through the screens, then read it back from the models
 * after a restart or from the match that was started.
 */
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class TourTests
{
    /// <summary>
    /// Visits nested through the inside argument begin and end on the outer screen, so the
    /// leaderboard is reached from the ranked screen and a card from the collection. Moving such a
    /// call outside would look for its button on the wrong screen.
    /// </summary>
    [Fact]
    public void EveryScreenIsReachedByClicksAndLeftByItsButtonAndByEscape()
    {
        using var game = TestGame.AtHub(new() { Seed = 1 });
        game.Advance(2);
        game.Screenshot("tour/hub");

        Visit(Routes.DailyTasks, () => "Tasks", () => game.View<DailyTasksScreenViewModel>().closeButtons[0]);
        Visit(
            Routes.Customisation,
            () => game.Find("Profile"),
            () => game.View<CustomisationScreenViewModel>().closeButton
        );
        Visit(Routes.SeasonPass, () => game.View<SeasonWidgetViewModel>(), () => "City");
        Visit(
            Routes.CollectionRewards,
            () => game.View<CollectionLevelViewModel>(),
            () => game.View<CollectionRewardsScreenViewModel>().closeButton
        );
        Visit(Routes.News, () => "News", () => "City");
        Visit(Routes.Shop, () => "Shop", () => "City");
        Visit(
            Routes.RankedRewards,
            () => game.View<FrontendScreenViewModel>().rankedButton,
            () => game.View<RankedScreenViewModel>().backButton,
            inside: () => Visit(Routes.Leaderboard, () => "Leaderboard", () => "Back")
        );
        Visit(
            Routes.CardCollection,
            () => "Cards",
            () => "City",
            inside: () =>
            {
                Visit(Routes.CardInstance, () => game.Tile(0), () => game.LargeCard.fullscreenControl!.closeButton);
                Visit(Routes.DeckEdit, () => game.Shelf[0], () => "Done");
            }
        );
        Visit(Routes.Matchmaking, () => "Play", () => "Cancel");

        Visit(
            Routes.Chronicles,
            () => "Chronicle",
            () => game.View<ChroniclesScreenViewModel>().closeButton,
            inside: () =>
                Visit(
                    Routes.ChroniclesInfo,
                    () => game.View<ChroniclesScreenViewModel>().infoButton,
                    () => game.View<ChroniclesInfoScreenViewModel>().closeButton
                )
        );

        // In the settings themselves, Escape asks whether to quit.
        game.Click(game.View<TopBarViewModel>().settingsButton);
        game.UntilRoute(Routes.Settings);
        game.Screenshot("tour/settings");
        Visit(Routes.ChangeName, () => "Change name", () => "Cancel");
        Visit(Routes.SwitchAccount, () => "Switch account", () => "Cancel");
        Visit(Routes.DeleteAccount, () => "Delete account", () => "Cancel");

        // Goes in and out twice, first leaving by the button and then by Escape. The ways in and
        // out are functions because a view can only be looked up once its screen is open, and the
        // way in is needed again for the second round.
        void Visit(string route, Func<Target> wayIn, Func<Target> wayOut, Action? inside = null)
        {
            // Read before entering, so that a nested visit expects to return to its parent screen
            // and not to the hub.
            var from = game.Route;
            Enter();
            // Slashes would make folders of the route: "/a/b" is saved as "a-b" under tour.
            game.Screenshot($"tour/{route.Trim('/').Replace('/', '-')}");
            // Runs on the first entry only, and must leave this screen open for the click on its
            // way out.
            inside?.Invoke();
            game.Click(wayOut());
            game.UntilRoute(from);

            Enter();
            game.PressKey(Key.Escape);
            game.UntilRoute(from);

            void Enter()
            {
                game.Click(wayIn());
                // Compares only the start, so a route that goes on after the expected part is
                // accepted as well. The next wait is then given the full route that was reached.
                game.Until(() => game.Route.StartsWith(route, StringComparison.Ordinal), what: route);
                game.UntilRoute(game.Route);
            }
        }
    }

    /// <summary>
    /// The purchase, the claimed reward and the avatar are set up in one session and checked in the
    /// next, so they must come from what was stored and not from the running game.
    /// </summary>
    [Fact]
    public void WhatWasClaimedBoughtAndWornOutlastsARestart()
    {
        using var game = TestGame.AtHub();
        game.Click("Season");
        game.UntilRoute(Routes.SeasonPass);
        game.Hold(game.View<ShopBuyButtonViewModel>(), 2);
        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        game.UntilRoute(Routes.SeasonPass);
        game.Click(game.View<SeasonPassRewardTrackItemViewModel>().right.button);
        game.Advance(3);
        game.Click("City");
        game.UntilRoute(Routes.Frontend);
        game.Click(game.Find("Profile"));
        game.UntilRoute(Routes.Customisation);
        // Takes a tile that is not worn yet, as choosing the current avatar would prove nothing.
        // Its id is kept because the comparison comes after the restart.
        var avatar = game.View<CustomisationScreenViewModel>()
            .GetComponentsInChildren<CustomisationItemViewModel>()
            .First(tile => !tile.Model!.Equipped);
        var worn = avatar.Model!.Id;
        game.Choose(avatar);

        game.RestartToHub();
        Assert.Equal(worn, game.View<NameplateViewModel>().Model!.ProfileImageId);
        game.Click("Season");
        game.UntilRoute(Routes.SeasonPass);
        var season = game.View<SeasonPassScreenViewModel>().Model!;
        Assert.True(season.Purchased);
        Assert.True(season.SeasonPassRewardTrackContainerModel!.Models[0].RightClaimed);
    }

    /// <summary>
    /// Copies the code of the last deck on the shelf, imports it under another name and starts a
    /// match with it, so the whole way from the share menu to the dealt cards is covered.
    /// </summary>
    [Fact]
    public void AnImportedDeckIsChosenAndPlayed()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        game.Choose(game.Shelf[^1]);
        game.ChooseFromMenu("Share deck");
        game.Choose("Copy code");
        game.Escape();
        game.Escape();
        game.Choose("Import");
        game.Enter("Deck name", "Borrowed");
        game.Choose("Done");
        game.Click("City");
        game.UntilRoute(Routes.Frontend);

        game.Choose(game.Find("CurrentDeck"));
        // Single also fails the test if the import made two decks of that name, or none.
        game.Choose(
            game.View<DeckSelectionDrawerViewModel>()
                .GetComponentsInChildren<DeckSelectionViewModel>()
                .Single(deck => deck.Model!.DeckName == "Borrowed")
        );
        var deck = game.Get<IDeckService>().SelectedDeck.Current()!.Deck;
        var match = game.StartMatch();

        Assert.Equal("Borrowed", deck.Name);
        // Both sides are sorted because only the contents matter, not the order in the match. A
        // card held twice must still appear twice.
        Assert.Equal(
            deck.Cards.Select(card => card.Id).Order(),
            match.Player.Cards.Select(card => card.TemplateId).Order()
        );
    }
}
