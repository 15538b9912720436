/*
 * Plays through browsing the collection and through the large card: search, filters, sorting,
 * upgrades, splitting, lore and chronicle upgrades. A test starts a game of its own at the hub,
 * shapes the player's profile where it has to, then acts through the CollectionPlayer helpers. It
 * checks the screen, the route or the profile on the server side, and some tests restart the
 * client to see what was kept. The steps within a test build on each other: the filters, the open
 * card and the route carry over from one to the next.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class CollectionTests
{
    [Fact]
    public void CardsAreSearchedFilteredAndSorted()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        game.LookAtCollection("cards");
        // The default list holds owned cards only, so this is the number that clearing the filters
        // has to bring back.
        var owned = game.ListedCards.Count;

        game.Choose("Unowned");
        var all = game.ListedCards.Count;
        Assert.True(all > owned);
        var costs = game.Collection.filterArea!.filterOptionsDrawer!.manaFilter!.ActiveViewModels;
        // In the drawer a second cost replaces the first: costs[1] is 2 and costs[2] is 3, and
        // after both clicks just the cards of 3 are left. Clicking the chosen cost again lifts the
        // filter.
        game.Choose(costs[1]);
        game.Choose(costs[2]);
        Assert.All(game.ListedCards, card => Assert.Equal(3, card.Blood));
        game.LookAtCollection("by-cost");
        game.Choose(costs[2]);
        Assert.Equal(all, game.ListedCards.Count);
        // Leaves cost 3 chosen for the popup that opens next.
        game.Choose(costs[2]);

        game.Choose("Filter");
        // The popup adds to the choice made in the drawer, where the drawer would have replaced
        // it: 2 joins 3. The expected pairs are compared in order, so this also checks that the
        // list runs from low cost to high.
        game.Choose(game.Collection.filterOptionsPopup!.manaFilter!.ActiveViewModels[1]);
        game.Choose("Beasts");
        game.LookAtCollection("filter");
        Assert.Equal([(2, "thorn"), (3, "thorn")], game.ListedCards.Select(card => (card.Blood, card.Clan)).Distinct());
        // Clears the Unowned choice along with cost and clan, hence the return to the owned count
        // and not to the full one.
        game.Choose("Clear");
        Assert.Equal(owned, game.ListedCards.Count);
        game.Escape();

        game.Choose("Sort");
        game.Choose("Influence");
        // Turns the order round so that the highest influence comes first. The check compares
        // values and not cards, so a tie for first place does no harm.
        game.Choose(game.Collection.sortOptionsPopup!.sortOrderToggle);
        game.LookAtCollection("sort");
        Assert.Equal(game.ListedCards.Max(card => card.Influence), game.ListedCards[0].Influence);
        game.Escape();

        // The click that ends the search opens no card.
        game.Fill("Search", "bellows");
        // Fill leaves the search open, so this press is what ends it. Press and Lift are separate
        // to let time pass while the button is down over the tile.
        game.MovePointer(game.PointOn(game.Tile(0))!.Value);
        game.Press();
        game.Advance(0.1);
        game.Lift();
        game.Advance(1);
        // An opened card would have changed the route, so the unchanged route shows that the click
        // went no further than the search.
        Assert.Equal(("Card_00001", Routes.CardCollection), (Assert.Single(game.ListedCards).Id, game.Route));
        game.Enter("Search", "nobody at all");
        Assert.True(game.Shows("No card matches"));
        game.LookAtCollection("no-match");

        game.Escape();
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void AnUpgradeThatFailedCanBeTriedAgainAndIsKept()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        // Taken before anything changes, since the profile and the card's route are both looked up
        // by it later.
        var id = game.Tile(0).Model!.CardInstanceId!;
        game.ChangePlayer(player => player.Profile.Cards[id].Xp = 5);
        var coins = game.Profile.Wallet["COINS"];
        game.LookAtCollection("upgradeable");
        game.Choose(game.Tile(0));
        game.LookAtCollection("card");
        game.Choose(game.LargeCard.upgradeModeButton);
        game.LookAtCollection("upgrade");

        // Empties the wallet on the server alone. The client still counts the old coins and offers
        // the upgrade, so the refusal comes from the server.
        game.Server.Backend.Players.Change(game.PlayerId, player => player.Profile.Wallet["COINS"] = 0);
        game.Choose(game.LargeCard.upgradeCardButton!.button);
        game.LookAtCollection("upgrade-refused");
        Assert.True(game.Shows(Strings.ErrorFundsTitle.GetText()));
        game.Choose("OK");

        // After a refusal, the client reads what the player has.
        game.Until(() => Coins() == 0);
        // Waits for the client to have seen zero first; otherwise its late reading could overtake
        // the refill.
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = coins);
        game.Choose(game.LargeCard.upgradeCardButton!.button);
        game.Until(() => game.CanClick(game.LargeCard.cardUpgradeCompleteButton));
        game.Advance(2);
        game.LookAtCollection("upgraded");
        // The wallet was set back to its first amount after the refusal, so a difference of 25
        // means that the price was paid once, for the step from level 1 to 2.
        Assert.Equal((2, coins - 25), (game.Profile.Cards[id].Level, game.Profile.Wallet["COINS"]));

        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(4);
        game.LookAtCollection("level");
        game.Click("Continue");
        game.UntilRoute(Routes.CardInstance + id);
        game.Advance(1);
        // The first Escape closes the card, the second leaves the collection.
        game.Escape();
        game.Escape();
        game.UntilRoute(Routes.Frontend);

        // The restarted client has to load the card again, so level 2 on its tile comes from what
        // was stored.
        game.RestartToHub();
        game.OpenCollection();
        Assert.Equal(2, game.Tile(0).Model!.CardBaseControllerModel.CardLevel);

        int Coins() => game.Get<IWalletService>().GetCurrencyAmount("COINS");
    }

    [Fact]
    public void AMissingCardAndAChronicleUpgradeBeyondThePlayersMeansSayWhereToFindWhatItTakes()
    {
        using var game = TestGame.AtHub();
        // One short of the price of 20.
        game.ChangePlayer(player => player.Profile.Wallet["PRESTIGE_1"] = 19);
        game.OpenCollection();
        game.Choose(game.Tile(0));
        game.Choose(game.LargeCard.chronicleView!.toggle);
        game.LookAtCollection("chronicle-beyond-means");
        game.Choose(game.LargeCard.chronicleUpgradeContainerViewModel!.GetOrderedViewModels()[0].purchaseButton);
        game.LookAtCollection("chronicle-offer-beyond-means");
        // Has to be announced before the click that causes it.
        game.ExpectError("transaction failed");
        game.Choose("Buy for 20");
        game.LookAtCollection("bells-missing");
        Assert.True(game.Shows("You cannot afford this yet."));
        game.Choose("OK");
        // The second upgrade is asked for while the first is still not owned, which gets a
        // different answer from being short of bells.
        game.Choose(game.LargeCard.chronicleUpgradeContainerViewModel!.GetOrderedViewModels()[1].iconButton);
        game.LookAtCollection("chronicle-out-of-turn");
        Assert.True(game.Shows("Buy the upgrades to its left first."));
        game.Choose("Got it");
        game.Choose(game.LargeCard.chronicleView!.toggle);
        game.Escape();

        game.Choose("Unowned");
        // Searches the tiles by their model, as the place of the first missing card in the list
        // depends on what the player owns.
        game.Choose(game.Collection.GetComponentsInChildren<CardCollectionCardViewModel>().First(IsMissing));
        game.LookAtCollection("card-missing");
        Assert.True(game.Shows("Packs hold new cards"));
        game.Choose(game.LargeCard.chronicleView!.toggle);
        // In the chronicle view the hint about packs is hidden until an upgrade is clicked, so the
        // text found further down is a new one and not a leftover.
        Assert.False(game.Shows("Packs hold new cards"));
        game.Choose(game.LargeCard.chronicleUpgradeContainerViewModel!.GetOrderedViewModels()[0].iconButton);
        game.LookAtCollection("card-missing-chronicle");
        Assert.True(game.Shows("Packs hold new cards"));

        // A tile without a model does not match, so one that shows no card is not taken for a
        // missing card.
        static bool IsMissing(CardCollectionCardViewModel tile) => tile.Model is { CardInstanceId: null };
    }

    [Fact]
    public void ATopLevelCardSplitsOnceItsShortfallIsMadeUp()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        var owned = game.ListedCards.Count;
        // The level is set before NextStep is read, so the price is that of the step after level
        // 7. One coin less than that price forces the shortfall dialog.
        game.ChangePlayer(player =>
        {
            (player.Profile.Cards[id].Level, player.Profile.Cards[id].Xp) = (7, 9999);
            player.Profile.Wallet["COINS"] = player.Profile.Cards[id].NextStep.Price.Amount - 1;
            player.Profile.Wallet["GEMS"] = 5000;
        });
        game.Choose(game.Tile(0));
        game.Choose(game.LargeCard.upgradeModeButton);

        game.Choose(game.LargeCard.upgradeCardButton!.button);
        // The dialog's route is added to the end of the card's own, so only the ending is
        // compared.
        Assert.EndsWith(Routes.NotEnoughCurrency, game.Route);
        game.Choose(game.View<ShopBuyButtonViewModel>());
        game.Advance(3);

        game.Choose(game.LargeCard.upgradeCardButton!.button);
        var onward = game.LargeCard.cardUpgradeCompleteButton!;
        // Checked at every poll and not just at the end: while the button cannot be clicked it
        // must be inactive or less than half visible, so that it never looks ready too early.
        game.Until(() =>
        {
            var canClick = game.CanClick(onward);
            Assert.True(canClick || !onward.IsActiveAndEnabled || CanvasGroup.AlphaOf(onward.Transform) < 0.5f);
            return canClick;
        });
        game.Advance(2);
        game.LookAtCollection("split");

        Assert.True(game.Profile.Cards[id].IsFinished);
        // The split puts a second copy in the list, while the count of owned cards stays the same:
        // with 12 cards the list would show 13 and the count 12.
        Assert.Equal(owned + 1, game.ListedCards.Count);
        Assert.Equal(owned, game.Collection.Model!.OwnedCards);
        Assert.True(game.Shows("Gilded"));
        game.Click(onward);
        game.UntilRoute(Routes.CollectionRewards);
        game.Escape();
        // The card comes back after the rewards screen, and it has to be the gilded copy still.
        game.Until(() => game.LargeCard.Model is { Show: true });
        game.Advance(2);
        Assert.True(game.Shows("Gilded"));
        game.Escape();

        // The finished card now stands second.
        game.Choose(game.Tile(1));
        game.LookAtCollection("finished");
        Assert.True(game.Shows("Max"));
        // Clicks the spot and not the button, to see that a click there does not lead to an
        // upgrade on a finished card.
        game.Choose(game.LargeCard.upgradeModeButton!.RectTransform.ScreenRect().Centre);
        Assert.False(game.LargeCard.upgradeCardButton!.Model!.ShowUpgradeButton);
    }

    [Fact]
    public void LoreIsUnlockedAndAChronicleUpgradeBought()
    {
        using var game = TestGame.AtHub();
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        game.ChangePlayer(player => player.Profile.Wallet["PRESTIGE_1"] = 50);
        // Lore can be unlocked at this level, and the 50 bells above cover the upgrade at 20.
        game.ChangePlayer(player => player.Profile.Cards[id].Level = 7);

        game.Choose(game.Tile(0));
        game.Choose("Lore");
        game.LookAtCollection("lore-locked");
        game.Choose("Unlock");
        game.LookAtCollection("lore");
        Assert.Single(game.Profile.LoreClaimed);
        game.Escape();

        game.Choose(game.LargeCard.chronicleView!.toggle);
        game.LookAtCollection("chronicle");
        game.Choose(game.LargeCard.chronicleUpgradeContainerViewModel!.GetOrderedViewModels()[0].purchaseButton);
        game.LookAtCollection("chronicle-offer");
        game.Choose("Buy for 20");
        Assert.Single(game.Profile.Cards[id].ChronicleUpgradeState.OwnedUpgrades);

        game.Choose(game.LargeCard.fullscreenControl!.closeButton);
        game.LookAtCollection("decks-after-chronicle");
        // The card was closed with its chronicle view on. That choice belongs to the card and must
        // not switch the decks beside the grid.
        Assert.True(game.Shows("Ranked decks"));
        game.Click("City");
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void TheChronicleViewShowsWhatItsUpgradesAddAndOutlastsALookAtTheCollectionLevel()
    {
        using var game = TestGame.AtHub();
        var id = game.Profile.Cards.Keys.First();
        // Gives exactly the experience that the next level asks for. The restart afterwards makes
        // the client begin with these values.
        game.ChangePlayer(player =>
        {
            var card = player.Profile.Cards[id];
            (card.Xp, player.Profile.Wallet["PRESTIGE_1"]) = (card.NextStep.Xp, 50);
        });
        game.RestartToHub();
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Click("Spend bells on cards");
        game.UntilRoute(Routes.CardCollection);
        // Opened by route from a collection entered through the chronicle, so the card starts in
        // its chronicle view without a click on the toggle.
        game.Open(Routes.CardInstance + id);
        game.Advance(2);
        var plain = Influence();
        game.Choose(game.LargeCard.chronicleUpgradeContainerViewModel!.GetOrderedViewModels()[0].purchaseButton);
        game.Choose("Buy for 20");
        // The new influence arrives some time after the purchase, so it is waited for before it is
        // taken as the measure for the rest of the test.
        game.Until(() => Influence() > plain);
        var raised = Influence();

        game.Choose(game.LargeCard.upgradeModeButton);
        game.Click(game.LargeCard.upgradeCardButton!.button);
        // Compares at every poll, so a brief fall back to the plain value during the upgrade fails
        // the test too.
        game.Until(() =>
        {
            Assert.Equal(raised, Influence());
            return game.CanClick(game.LargeCard.cardUpgradeCompleteButton);
        });
        game.Click(game.LargeCard.cardUpgradeCompleteButton);
        game.UntilRoute(Routes.CollectionRewards);
        game.Escape();
        game.Until(() => game.LargeCard.Model is { Show: true });
        game.Advance(2);
        game.LookAtCollection("chronicle-again");
        // The trip to the rewards screen must lose neither the chronicle view nor the added
        // influence.
        Assert.Equal((true, raised), (game.LargeCard.Model!.ShowChronicleUpgrades, Influence()));

        game.Escape();
        game.UntilShown("Chronicle decks");
        game.LookAtCollection("chronicle-tiles");
        // Looks in the model of the whole list, since the card's tile need not be on the screen.
        var tile = game
            .Collection.cardList!.Model!.Models.SelectMany(row => row.Models!)
            .Single(card => card.CardInstanceId == id);
        Assert.Equal(raised, tile.CardBaseControllerModel.Influence!.Value);
        game.Escape();
        game.UntilRoute(Routes.Chronicles);

        // The chronicle decks have to be there again on coming back from the shop; the switch
        // button then leads to the ranked ones.
        game.Click("Spend bells on cards");
        game.UntilRoute(Routes.CardCollection);
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        game.Click("Cards");
        game.UntilShown("Chronicle decks");
        game.Click(game.Collection.switchModeButton);
        game.UntilShown("Ranked decks");

        int Influence() => game.LargeCard.fullscreenControl!.fullCard!.Model!.Influence!.Value;
    }

    [Fact]
    public void ChronicleUpgradesLeaveRoomForTheLongestAbilityAndTheNextLevel()
    {
        const string wordiest = "Card_00040";
        using var game = TestGame.AtHub();
        var id = game.Profile.Cards.Keys.First();
        // Puts another card under an id the player already has, so the route built from that id
        // leads to it. The experience of 5 allows the step to the next level.
        game.ChangePlayer(player => player.Profile.Cards[id] = new(wordiest) { Xp = 5 });
        game.RestartToHub();
        game.OpenCollection();
        game.Open(Routes.CardInstance + id);
        game.Advance(2);

        game.Choose(game.LargeCard.chronicleView!.toggle);
        game.LookAtCollection("chronicle-ability");
        Assert.False(Overlap());
        game.Choose(game.LargeCard.upgradeModeButton);
        game.LookAtCollection("chronicle-next-level");
        Assert.False(Overlap());

        // Measures both areas anew at each call, so the same question can be put before and after
        // the switch to upgrade mode, which changes the text.
        bool Overlap() =>
            game
                .LargeCard.chronicleUpgradeArea!.RectTransform.ScreenRect()
                .Overlaps(game.LargeCard.fullscreenControl!.cardDetails!.RectTransform.ScreenRect());
    }

    [Fact]
    public void ACardThatARouteAsksForOpensOnceTheGridHoldsIt()
    {
        using var game = TestGame.AtHub();
        // Tokens are passed over, and the card has to be unowned so that the default filter keeps
        // it out of the grid.
        var unowned = game.Run(game.Get<ICardCollectionService>().CollectionData.FirstValue())
            .Last(card => !card.Owned && !card.CardData.Token);
        game.Open(Routes.Card + unowned.Id);
        game.Advance(1);
        // The route names a card that the grid does not list yet, so nothing opens for now.
        Assert.Null(game.LargeCard.Model);

        game.Choose("Filter");
        game.Choose(game.Collection.filterOptionsPopup!.unownedToggle);
        game.LookAtCollection("unowned");
        // Showing unowned cards brings it into the grid, and the waiting route opens it without a
        // click. An unowned card comes with neither an upgrade button nor lore.
        Assert.True(game.LargeCard.Model is { Show: true, UpgradeCardButtonModel: null, LoreScreenModel: null });
        game.Escape();
        Assert.Equal(Routes.CardCollection, game.Route);
    }

    [Fact]
    public void ThousandsOfCardsNeedNoMoreTilesThanFitTheScreen()
    {
        using var game = TestGame.AtHub();
        // The copies go round 48 cards: copy 0 is Card_00001, copy 47 is Card_00048 and copy 48 is
        // Card_00001 again. Each has a key of its own, so the list grows by 2000.
        game.ChangePlayer(player =>
        {
            for (var copy = 0; copy < 2000; copy++)
                player.Profile.Cards[$"copy{copy}"] = new($"Card_{copy % 48 + 1:00000}");
        });
        game.OpenCollection();
        var grid = game.Collection.cardList!;
        var first = game.Tile(0).Model;

        for (var turn = 0; turn < 30; turn++)
            game.Wheel(grid, -3);

        // Sorting must leave the grid where it was scrolled to, so the position is noted first.
        var place = grid.scrollRect!.NormalisedPosition;
        game.Choose("Sort");
        game.Choose("Influence");
        game.Escape();
        Assert.Equal(place, grid.scrollRect.NormalisedPosition);

        Assert.True(game.ListedCards.Count > 2000);
        // The first active tile now shows another card, which proves that the grid did scroll.
        Assert.NotSame(first, game.Tile(0).Model);
        // Inactive tiles count as well, so tiles that are merely hidden would be found. At most 40
        // may exist for more than 2000 cards.
        Assert.InRange(
            grid.GetComponentsInChildren<CardCollectionCardViewModel>(includeInactive: true).Count(),
            12,
            40
        );
        game.LookAtCollection("thousands");
    }
}
