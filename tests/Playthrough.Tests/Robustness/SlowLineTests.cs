/*
 * Slows or silences the line between game and server, lets the player carry on regardless, and
 * checks the route, the marks on buttons and the player's profile. Tests usually prepare the
 * profile and open a screen at full speed, then set the delay just before the action that is to be
 * slow. Most then wait for the late answer and check that it took effect once and pulled nobody
 * away. OpenOffer and Offer find things in the shop for them. Each test case has its own game,
 * since xUnit makes a new instance of the class for it.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>Players who go on while the server takes its time end up where they went, and with what they asked for.</summary>
public sealed class SlowLineTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub(new() { Line = true });

    /// <summary>What is still on its way would keep the next test waiting, as only this game's time can bring it.</summary>
    public void Dispose()
    {
        // The delay has to go first, or the five seconds might not be enough for what is still
        // under way.
        game.Line!.Delay = TimeSpan.Zero;
        game.Advance(5);
        game.Dispose();
    }

    /// <summary>
    /// The seconds are how long the player stays after choosing the level: 0 leaves before the
    /// delay of 0.75 s has passed, 4 well after it.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(4)]
    public void AChronicleLevelWaitsForAPlayerWhoHasGoneToTheShop(double seconds)
    {
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Line!.Delay = TimeSpan.FromSeconds(0.75);
        game.Click("Play level 1");
        game.Advance(seconds);
        game.Click("Back");
        game.UntilRoute(Routes.Frontend);
        game.Click("Shop");
        // The route is checked after every second, so that even a short pull into the match is
        // noticed.
        for (var waited = 0; waited < 20; waited++)
        {
            game.Advance(1);
            Assert.Equal(Routes.Shop, game.Route);
        }

        // The pack comes while the player is on the way back.
        OpenOffer("offer_card_pack");
        game.Hover(game.BuyButton);
        game.Line.Delay = TimeSpan.FromSeconds(1.5);
        game.Click(game.BuyButton);
        game.Click("City");
        game.UntilRoute(Routes.Frontend);
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match, seconds: 60);
        game.Line.Delay = TimeSpan.Zero;
        game.Match.UntilAsked();
        // Staying away from a level that has started must not be held against the player.
        Assert.Empty(game.Profile.Chronicle.Strikes);
    }

    /// <summary>
    /// The search begins at least 1 s after the level is chosen in the first two cases, and at
    /// least 5 s after it in the last, so the 2 s delay is still running in the former and over in
    /// the latter. Without a cancel the search itself has to lead to the level; with one, the
    /// player goes there by "Rejoin".
    /// </summary>
    [Theory]
    [InlineData(0.5, null)]
    [InlineData(0.5, 12.0)]
    [InlineData(4.5, 0.5)]
    public void ASearchThatBeginsWhileAChronicleLevelStartsLeadsToIt(double begins, double? isCancelledAfter)
    {
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Line!.Delay = TimeSpan.FromSeconds(2);
        game.Click("Play level 1");
        game.Advance(0.5);
        game.Click("Back");
        game.UntilRoute(Routes.Frontend);
        game.Advance(begins);
        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
        if (isCancelledAfter is { } seconds)
        {
            game.Advance(seconds);
            game.Click("Cancel");
            game.UntilRoute(Routes.Frontend);
            game.Advance(15);
            game.Click("Rejoin");
        }

        game.UntilRoute(Routes.Match, seconds: 90);
        game.Line.Delay = TimeSpan.Zero;
        game.Match.UntilAsked();
        // A ranked match would satisfy the route as well, so the title has to show that this is
        // the chronicle level.
        Assert.True(game.Shows("The Drowned Bells"));
        Assert.Empty(game.Profile.Chronicle.Strikes);
    }

    [Fact]
    public void ARivalWhoIsFoundJustBeforeACancelCanStillBeMet()
    {
        using var friend = new Friend(game);
        var deck = game.Get<IDeckService>().GetSelectedDeckId()!;
        // The friend searches before the line is slowed, and so is already waiting when the player
        // begins.
        friend.Search(new(GameMode.Ranked, deck, new(), MatchMakingOptions.HostileTakeover));
        game.Line!.Delay = TimeSpan.FromSeconds(1.5);
        game.Click("Play");
        // The friend's side tells of the match, so the cancel comes while the player's side may
        // not have heard of it.
        game.Until(() => friend.IsMatched);
        game.Click("Cancel");
        game.UntilRoute(Routes.Frontend);
        game.Until(() => game.CanClick("Rejoin"));
    }

    [Fact]
    public void ADialogOverTheChronicleDoesNotKeepItsLevelFromOpening()
    {
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Line!.Delay = TimeSpan.FromSeconds(0.75);
        game.Click("Play level 1");
        // The dialog must not open before the level has begun to start, or it would cover the
        // button's effect instead of the wait.
        game.UntilShown("Starting");
        game.Open(Routes.Settings, new() { [Consts.NavigationParams.IsPopup] = true });
        game.UntilRoute(Routes.Match, seconds: 60);
    }

    [Fact]
    public void APackThatIsBoughtOnTheWayOutIsRevealedInTheCity()
    {
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 2000);
        OpenOffer("offer_card_pack");
        game.Hover(game.BuyButton);
        game.Line!.Delay = TimeSpan.FromSeconds(2);
        // The double click tries to buy twice. One pack costs 400, so 2000 coins become 1600 at
        // the end, where two would leave 1200.
        game.DoubleClick(game.BuyButton);
        game.Click("City");

        game.UntilRoute(Routes.GachaRewards, seconds: 60);
        // Clicking on through the reveal has to end in the city, where the player was, and not in
        // the shop.
        game.ClickOn(0.7, () => game.Route == Routes.Frontend, seconds: 60);
        Assert.Equal(1600, game.Profile.Wallet["COINS"]);
    }

    /// <summary>A free pack is bought on its shelf, and the preview of an upgrade stays open.</summary>
    [Theory]
    [InlineData("offer_daily_pack", false)]
    [InlineData("offer_card_pack", true)]
    [InlineData("quick_upgrades_", true)]
    public void WhatHasBeenBoughtShowsThatItIsOnItsWay(string id, bool hasPreview)
    {
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 2000);
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        game.Line!.Delay = TimeSpan.FromSeconds(2);
        OpenOffer(id);
        game.Advance(1);
        // The free pack has been bought by the click in OpenOffer; the other two need a second
        // click, in the preview.
        if (hasPreview)
            game.Click(game.BuyButton);
        game.Advance(1);
        game.Screenshot($"slow-line/{id}");
        Assert.True(Offer(id).buyButton!.awaitedMark!.ActiveSelf);
        // The upgrade's preview stays open and so carries a mark of its own. For the packs, "City"
        // can be clicked only if no preview lies over it.
        if (id == "quick_upgrades_")
            Assert.True(game.View<ShopFullscreenViewModel>().buyButtonForCards!.awaitedMark!.ActiveSelf);
        else
            Assert.True(game.CanClick("City"));

        // A pack ends in its reveal, an upgrade in a message, and either will do here.
        game.Until(() => game.Route == Routes.GachaRewards || game.Shows("Your collection level has risen"));
    }

    [Fact]
    public void WhatIsOnItsWayStillIsWhenThePlayerComesBackToTheShop()
    {
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 2000);
        OpenOffer("offer_card_pack");
        game.Hover(game.BuyButton);
        // Four seconds are meant to outlast the way to the city and back, so that the purchase is
        // still open when the offer is looked at again.
        game.Line!.Delay = TimeSpan.FromSeconds(4);
        game.Click(game.BuyButton);
        game.Click("City");
        game.UntilRoute(Routes.Frontend);
        OpenOffer("offer_card_pack");
        game.Advance(1);
        game.Screenshot("slow-line/back-in-the-shop");
        Assert.True(Offer("offer_card_pack").buyButton!.awaitedMark!.ActiveSelf);

        // Another click on the pending purchase must neither close the preview nor pay again: the
        // 1600 coins at the end are 2000 less one price of 400.
        game.Click(game.BuyButton);
        game.Advance(1);
        Assert.True(game.View<ShopFullscreenViewModel>().IsActiveAndEnabled);
        game.UntilRoute(Routes.GachaRewards, seconds: 60);
        Assert.Equal(1600, game.Profile.Wallet["COINS"]);
    }

    [Fact]
    public void APackIsPaidAtOnceFromAPurchaseOfWhichTheServerHasYetToHear()
    {
        game.ExpectError("");
        // The pack costs 400, so 350 coins pay for it only together with the 150 just bought: 350
        // + 150 - 400 = 100.
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Wallet["GEMS"]) = (350, 60));
        OpenOffer("offer_coins_150");
        var buy = game.BuyButton;
        game.Advance(1);
        // The line is silent just while the coins are bought, so the server does not hear of that
        // purchase at once.
        game.Line!.State = LineState.Silent;
        game.Click(buy);
        game.Advance(0.3);
        game.Line.State = LineState.Working;
        OpenOffer("offer_card_pack");
        game.Hover(game.BuyButton);
        game.Line.Delay = TimeSpan.FromSeconds(1);
        game.Click(game.BuyButton);
        game.Until(() => game.Get<IWalletService>().GetCurrencyAmount("COINS") == 100);
        // The wallet service has already taken off the price while the profile has not. Both have
        // to agree on 100 once the pack is revealed.
        Assert.NotEqual(100, game.Profile.Wallet["COINS"]);

        game.UntilRoute(Routes.GachaRewards, seconds: 60);
        Assert.Equal(100, game.Get<IWalletService>().GetCurrencyAmount("COINS"));
        Assert.Equal(100, game.Profile.Wallet["COINS"]);
    }

    [Fact]
    public void AnUpgradeThatComesLateLeavesTheNextOfferAlone()
    {
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 2000);
        OpenOffer("quick_upgrades_");
        game.Hover(game.BuyButton);
        game.Line!.Delay = TimeSpan.FromSeconds(1.5);
        var levels = Levels();
        game.DoubleClick(game.BuyButton);
        game.Escape();

        OpenOffer("offer_coins_150");
        game.Until(() => Levels() > levels);
        // The late upgrade gets ten more seconds in which it could still disturb the offer now
        // open.
        game.Advance(10);
        game.Screenshot("slow-line/offer-after-upgrade");
        var shown = game.View<ShopFullscreenViewModel>().Model!;
        // Exactly one level more shows that the double click upgraded once, and the id that the
        // coin offer was not replaced.
        Assert.Equal(("offer_coins_150", levels + 1), (shown.ShopItemId, Levels()));
        Assert.True(game.Shows("Your collection level has risen"));

        int Levels() => game.Profile.Cards.Values.Sum(card => card.Level);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATaskShowsAsClaimedBeforeTheServerHasAnswered(bool isLost)
    {
        game.ExpectError("");
        game.ChangePlayer(player =>
        {
            var task = player.Profile.ChallengeEvents["daily_tasks"].Challenges[0];
            // A task can be claimed once its count has reached the target.
            task.Current = task.Definition.Target;
        });
        game.Click("Tasks");
        game.UntilRoute(Routes.DailyTasks);
        // Either the claim is made into a silent line that works again 0.3 s later, or its answer
        // is merely slow.
        if (isLost)
            game.Line!.State = LineState.Silent;
        else
            game.Line!.Delay = TimeSpan.FromSeconds(2);
        game.Click("Claim");
        game.Advance(0.3);
        game.Line.State = LineState.Working;
        // Checked every second, because a late or missing answer could set the task back for a
        // moment only.
        for (var waited = 0; waited < 12; waited++)
        {
            game.Advance(1);
            Assert.True(game.Shows("Claimed") && game.Shows("Today: 10 points"), $"after {waited + 1} s");
        }
    }

    [Fact]
    public void AnUpgradeIsMadeOnceEvenIfThePlayerLeavesTheCard()
    {
        var id = game.Profile.Cards.Keys.First();
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Cards[id].Xp) = (2000, 500));
        game.Open(Routes.CardInstance + id);
        game.Click(game.LargeCard.upgradeModeButton);
        game.Hover(game.LargeCard.upgradeCardButton!.button);
        game.Line!.Delay = TimeSpan.FromSeconds(1.5);
        game.DoubleClick(game.LargeCard.upgradeCardButton!.button);
        // The player leaves by navigation right after the double click, while the upgrade is still
        // under way.
        game.Get<INavigationService>().PushState(Routes.Shop);
        game.UntilRoute(Routes.Shop);
        game.Until(() => game.Get<ICardCollectionService>().GetCardInstance(id).GetCardLevel() == 2);
        game.Advance(5);
        // Level 2 and not 3 means one upgrade from two clicks, and the late answer must not have
        // brought the player back to the card.
        Assert.Equal((Routes.Shop, 2), (game.Route, game.Profile.Cards[id].Level));
        game.PressKey(Key.Escape);
        game.Until(() => game.Route != Routes.Shop);
    }

    [Fact]
    public void AnAccountIsDeletedOnceAndGoesOnUntilThen()
    {
        game.ExpectDeletion();
        game.Open(Routes.DeleteAccount);
        game.Line!.Delay = TimeSpan.FromSeconds(3);
        game.Click("Delete");
        game.Advance(0.5);
        game.PressKey(Key.Escape);
        game.Advance(0.5);
        // Escape has not closed the dialog, and there is no way to cancel once the deletion has
        // been sent.
        Assert.Equal((true, false), (game.Shows("Deleting your account"), game.Shows("Cancel")));
        // Going elsewhere and asking again while the first request is under way must not disturb
        // it.
        game.Open(Routes.Shop);
        game.Open(Routes.DeleteAccount);
        game.Click("Delete");

        game.Click("OK");
        game.UntilShown("New player", seconds: 60);
    }

    [Fact]
    public void ANewCardOpensAtOnceAndIsMarkedMeanwhile()
    {
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        game.ChangePlayer(player => player.Profile.Cards[id].IsViewed = false);
        // The changed card gets a second to reach the game before the line is slowed.
        game.Advance(1);
        game.Line!.Delay = TimeSpan.FromSeconds(3);

        game.Click(game.Tile(0));
        game.Advance(1);
        // Only one of the three seconds has passed, so the card is open before the server can have
        // answered. The profile is marked later.
        Assert.Equal((Routes.CardInstance + id, true), (game.Route, game.LargeCard.Model!.Show));
        game.Until(() => game.Profile.Cards[id].IsViewed);
    }

    /// <summary>
    /// Ends with a click on the offer's shelf button, which opens a preview or, for the free pack,
    /// buys at once. Outside the shop, a "Shop" button has to be within reach.
    /// </summary>
    void OpenOffer(string id)
    {
        if (game.Route != Routes.Shop)
            game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        game.Click(Offer(id).buyButton);
    }

    /// <summary>
    /// The id may be just a beginning, as with "quick_upgrades_"; the first match is taken, and
    /// First throws if there is none.
    /// </summary>
    ShopItemViewModel Offer(string id) =>
        game.View<ShopScreenViewModel>()
            .GetComponentsInChildren<ShopItemViewModel>()
            .First(offer => offer.Model!.ShopItemId!.StartsWith(id, StringComparison.Ordinal));
}
