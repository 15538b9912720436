/*
 * Plays the shop from a player's side: InShop starts a game with a chosen wallet and walks it to
 * the shop, then a test presses tiles, dialogs and buttons and checks routes, view models and the
 * wallet. Time moves on when a test asks for it, so presses are followed by Advance, Until or
 * Look, which lets animations and server answers arrive before anything is read. Tile finds an
 * offer by the start of its id, and SeeRewards follows a purchase through its reveal and back to
 * the shop. Prices are mostly not stated but follow from wallet amounts before and after.
 */
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class ShopTests
{
    /// <summary>
    /// The dialog's route is appended to the shop's, so waiting for this route proves that the
    /// shortfall opened on top of the shop and did not replace it.
    /// </summary>
    const string Shortfall = Routes.Shop + Routes.NotEnoughCurrency;

    /// <summary>The last two shelves show together in a window as tall as this, and most do in a wide one.</summary>
    [Theory]
    [InlineData(400)]
    [InlineData(1800)]
    public void EachJumpButtonLeadsToItsShelfAndLightsUp(int width)
    {
        using var game = InShop();
        game.Platform.Size = new(width, 960);
        game.Advance(0.1);
        foreach (var button in game.View<ShopScreenViewModel>().quickCategoryContainer!.ActiveViewModels)
        {
            game.Click(button);
            // Besides taking a picture, Look lets 1.5 seconds pass, so the scroll set off by the
            // press has time to end before the selected shelf is read.
            Look(game, $"{button.Model!.CategoryId}-{width}");
            Assert.Equal(button.Model.CategoryId, game.Run(button.Model.SelectedCategoryId!.FirstValue()));
        }

        game.Click("Help");
        Look(game, "help");
        game.PressKey(Key.Escape);
        game.Advance(1);
        Assert.False(game.Shows("Got it"));
        // The first Escape has only closed the help. This second one has to reach the shop itself
        // and lead out to the hub.
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void WhatIsInViewStaysThereInAWindowOfAnotherWidthAndBehindADialog()
    {
        using var game = InShop();
        game.Platform.Size = new(1800, 960);
        game.Advance(0.1);
        game.Click("Bundles");
        game.Advance(1);
        // The place is the top edge of the season pass tile measured inside the viewport, not in
        // the content, because the content's own height changes with the number of columns.
        var place = Place();
        game.Platform.Size = new(540, 960);
        game.Advance(0.1);
        Assert.Equal(place, Place(), 1f);

        game.Click("Settings");
        game.Advance(1);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Shop);
        game.Advance(1);
        Assert.Equal(place, Place(), 1f);
        var bar = game.View<ShopScreenViewModel>().quickCategoryContainer!.ActiveViewModels;
        // The first button will do whichever shelf it stands for: SelectedCategoryId tells the
        // shelf that is selected, while CategoryId tells the button's own.
        Assert.Equal("shop_bundles", game.Run(bar[0].Model!.SelectedCategoryId!.FirstValue()));

        float Place() =>
            Tile(game, "SEASON_PASS")
                .RectTransform.BoundsIn(game.View<ShopScreenViewModel>().scrollRect!.Viewport)
                .Max.Y;
    }

    [Fact]
    public void OnlyAnOfferThatIsAloneInItsCategoryTakesAWholeRow()
    {
        using var game = InShop();
        game.Platform.Size = new(1280, 720);
        game.Advance(0.5);
        var page = game.View<ShopScreenViewModel>().container!.Rect.Width;
        Assert.Equal(page, Width("offer_festival"), 1f);
        // The lower bound of 1 keeps a tile that was never laid out, and so has no width, from
        // passing as a narrow one.
        Assert.InRange(Width("offer_festival_pack"), 1, page / 2);

        // The id is compared whole here. Tile matches beginnings, and "offer_festival" is also the
        // beginning of "offer_festival_pack", so it could return the wrong one of the two.
        float Width(string offer) =>
            game.View<ShopScreenViewModel>()
                .GetComponentsInChildren<ShopItemViewModel>()
                .Single(tile => tile.Model!.ShopItemId == offer)
                .RectTransform.Rect.Width;
    }

    /// <summary>Each shape shows another number of columns.</summary>
    [Theory]
    [InlineData("Upgrades", 540, 960, 1280, 720)]
    [InlineData("Bundles", 1280, 720, 800, 600)]
    [InlineData("Gems", 1024, 768, 1920, 1040)]
    [InlineData("Gems", 540, 960, 1920, 1040)]
    public void WhatIsInViewIsThereAgainAfterTheWindowHadAnotherShape(
        string shelf,
        int width,
        int height,
        int otherWidth,
        int otherHeight
    )
    {
        using var game = InShop();
        var list = game.View<ShopScreenViewModel>().scrollRect!;
        Resize(width, height);
        game.Click(shelf);
        game.Advance(1);
        // Content positions can be compared only between equal shapes, which is why the window
        // returns to the first size before this value is checked again.
        var place = list.Content!.AnchoredPosition.Y;
        Resize(otherWidth, otherHeight);
        // Checks the other shape too: a list thrown back to position 1 by the resize would fail
        // here, even if the last resize happened to restore the place.
        Assert.InRange(list.VerticalNormalisedPosition, 0, 0.9f);
        Resize(width, height);
        Assert.Equal(place, list.Content.AnchoredPosition.Y, 1f);

        // The half second gives the layout time to follow the new size. Reading a position
        // straight after setting the size could still give the old one.
        void Resize(int width, int height)
        {
            game.Platform.Size = new(width, height);
            game.Advance(0.5);
        }
    }

    [Fact]
    public void APackIsPaidForOnceAndOpened()
    {
        using var game = InShop(coins: 900);
        game.Click("Packs");
        game.Advance(1);
        game.Click(Tile(game, "offer_card_pack").previewButton);
        Look(game, "pack");
        // The list must have left position 1 before the purchase, or finding it at 1 afterwards
        // would prove nothing.
        Assert.InRange(Position(), 0.1, 0.99);
        // 900 coins would pay for this pack twice. One purchase at 400 leaves 500, whereas a
        // second press that also counted would leave 100 and fail the check below.
        game.DoubleClick(game.BuyButton);
        SeeRewards(game);
        Assert.Equal((500, 1), (game.Profile.Wallet["COINS"], Position()));

        game.DoubleClick(Tile(game, "offer_daily_pack").buyButton);
        game.Advance(3);
        game.SitThroughRewards();
        game.Click("Packs");
        Look(game, "sold-out");
        Assert.False(Tile(game, "offer_daily_pack").Model!.BuyButtonModel!.ButtonActive);

        float Position() => game.View<ShopScreenViewModel>().scrollRect!.VerticalNormalisedPosition;
    }

    [Fact]
    public void ASkippedRevealOfAPurchaseEnds()
    {
        using var game = InShop(gems: 600);
        game.Click("Offer");
        game.Advance(1);
        // This offer is bought by holding the button. Two seconds are enough, while the bundle
        // test shows that a tenth of a second is not.
        game.Hold(game.BuyButton, 2);
        game.UntilRoute(Routes.GachaRewards);
        game.Click("Skip");
        game.UntilRoute(Routes.BundleRewards);
        game.Click("Continue");
        game.UntilRoute(Routes.Shop);
        // Reaching the shop again is not enough: the service must also have stopped reporting a
        // running reward sequence after the reveal was skipped.
        Assert.False(game.Get<IAwardedBundleService>().CurrentlyPlayingRewardsSequence.Current());
    }

    [Fact]
    public void ACardFoundElsewhereIsNoLongerSold()
    {
        using var game = InShop();
        var cards = game.Profile.Shop.CardsOnOffer;
        // Gives the player the first card on offer by a way other than the shop. Its tile must
        // then lose its active button while the other two keep theirs.
        game.ChangePlayer(player => CardCollection.Add(player, new(cards[0])));
        game.Advance(1);
        Assert.Equal([false, true, true], cards.Select(IsSold));

        bool IsSold(string card) => Tile(game, $"offer_{card}").Model!.BuyButtonModel!.ButtonActive;
    }

    [Fact]
    public void ABundleShowsEachRewardAndMustBeHeldToBuy()
    {
        using var game = InShop(gems: 600);
        game.Click("Offer");
        Look(game, "bundle");
        var preview = game.View<ShopFullscreenViewModel>();
        game.Click(preview.rewardVisualContainer!.ActiveViewModels[2]);
        Look(game, "bundle-reward");
        // Escape goes back one step at a time: first from the single reward to the whole bundle,
        // then out of the preview.
        game.PressKey(Key.Escape);
        Assert.False(preview.Model!.ShowSingleReward);
        game.PressKey(Key.Escape);
        Assert.False(preview.IsActiveAndEnabled);

        game.Click("Offer");
        game.Advance(1);
        // Too short a hold must cost nothing. The wallet holds exactly the bundle's price, so it
        // reads 600 after this and 0 after the long hold.
        game.Hold(game.BuyButton, 0.1);
        game.Advance(1);
        Assert.Equal(600, game.Profile.Wallet["GEMS"]);
        game.Hold(game.BuyButton, 2);
        SeeRewards(game);
        Assert.Equal(0, game.Profile.Wallet["GEMS"]);
        // The wallet is already settled while the amount on screen has yet to reach 500. Reading
        // the text once would catch it midway, hence the wait that follows.
        Assert.NotEqual("500", Coins());
        game.Until(() => Coins() == "500");
        Assert.False(game.Shows("Lantern Festival"));

        string Coins() => game.View<InventoryItemViewModel>().amountText!.Text;
    }

    [Fact]
    public void TheSeasonPassTellsWhatComesWhenBeforeItIsPaidFor()
    {
        using var game = InShop(gems: 800);
        game.Click(Tile(game, "SEASON_PASS_1").buyButton);
        Look(game, "season-pass");
        Assert.True(game.Shows("Now"));
        Assert.True(game.Shows("Level 15"));
        Assert.False(game.Shows("Everything in this offer"));

        // The last reward is opened alone, and the line about the price covering everything must
        // not be shown beside a single reward.
        game.Click(game.View<ShopFullscreenViewModel>().rewardVisualContainer!.ActiveViewModels[^1]);
        Look(game, "season-pass-reward");
        Assert.False(game.Shows("The price is for all of these"));
        var preview = game.View<ShopFullscreenViewModel>();
        // The hint's upper Y bound may not pass the lower Y bound of the card details, so the two
        // texts cannot overlap on the screen.
        Assert.InRange(
            preview.rewardTrackHint!.RectTransform.ScreenRect().YMax,
            0,
            preview.fullscreenControl!.cardDetails!.RectTransform.ScreenRect().YMin
        );
        game.PressKey(Key.Escape);
        game.Hold(game.BuyButton, 2);
        game.UntilRoute(Routes.GachaRewards);
        game.Advance(2);
        game.Click(new Vector2(270, 400));
        Look(game, "season-pass-ticket");
        Assert.True(game.Shows("Season Pass"));
        // The reveal is already on screen, so the first wait inside SeeRewards is met at once and
        // the rest sits through what remains.
        SeeRewards(game);
        // Ownership of the pass is kept as a wallet entry under the offer's own id, so the key is
        // what counts here.
        Assert.Contains("SEASON_PASS_1", game.Profile.Wallet.Keys);
    }

    [Fact]
    public void APackOfNamedCardsListsThem()
    {
        using var game = InShop();
        game.Click(Tile(game, "offer_festival_pack").buyButton);
        game.Click("Possible cards");
        Look(game, "possible-cards");
        var preview = game.View<ShopFullscreenViewModel>();
        Assert.Equal(4, preview.contentsPreviewViewModel!.rewardVisualContainer!.ActiveViewModels.Count);

        game.Click("Close");
        Assert.False(preview.contentsPreviewViewModel.IsActiveAndEnabled);
        // Closing the list of cards must take away that list alone and leave the offer's preview
        // open beneath it.
        Assert.True(preview.IsActiveAndEnabled);
    }

    [Fact]
    public void AQuickUpgradePlaysOnTheCardAndLeadsToTheCollectionLevel()
    {
        using var game = InShop(coins: 900);
        // Only the beginning of the id is given, so Tile takes the first quick upgrade on the
        // shelf, whichever card it is for.
        game.Click(Tile(game, "quick_upgrades_").buyButton);
        Look(game, "upgrade");
        game.DoubleClick(game.BuyButton);
        game.Advance(3);
        Look(game, "upgraded");
        // The level is read from the card in the preview that is still open. It must be 2 after
        // both presses of the double click.
        Assert.Equal(2, game.View<ShopFullscreenViewModel>().fullscreenControl!.FullCard!.Model!.CardLevel);

        game.Click(game.View<ShopFullscreenViewModel>().collectionLevelButton);
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(4);
        Look(game, "collection-level");
        game.Click("Continue");
        game.UntilRoute(Routes.Shop);
        Look(game, "after-upgrade");
    }

    /// <summary>
    /// Covers both ways a price can go stale: the client has not heard of the raised card, or it
    /// has fetched the shop again while the preview was open. The first press is refused either way
    /// and the wallet stays at 5000. In the second case the new price must then be on the button,
    /// and a further press pays exactly that.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AQuickUpgradeIsOnlyBoughtAtThePriceThatIsShown(bool isTold)
    {
        using var game = InShop(coins: 5000);
        game.ExpectError("price has changed");
        var tile = Tile(game, "quick_upgrades_");
        // Taken before the card is raised, so it keeps the old price for the comparison further
        // down, where the item is looked up anew.
        var offer = game.Get<IShopService>().GetShopItem(tile.Model!.ShopItemId)!;
        game.Click(tile.buyButton);
        game.Hover(game.BuyButton);

        // The card is raised on another device, of which this one may have yet to hear.
        game.Server.Backend.Players.Change(
            game.PlayerId,
            player => CardCollection.Raise(player, player.Profile.Cards[offer.Item.Contents[0]])
        );
        if (isTold)
            game.Run(game.Get<IShopService>().GetShopContents());
        game.Click(game.BuyButton);
        game.Advance(1);
        Assert.Equal(5000, game.Profile.Wallet["COINS"]);
        if (!isTold)
            return;

        var price = game.Get<IShopService>().GetShopItem(offer.Item.Id)!.Item.Price!.Amount;
        Assert.NotEqual(offer.Item.Price!.Amount, price);
        Assert.Equal(price, game.View<ShopFullscreenViewModel>().Model!.BuyButtonModel!.Cost);
        game.Click(game.BuyButton);
        game.Until(() => game.Profile.Wallet["COINS"] == 5000 - price);
    }

    [Fact]
    public void AShortfallOffersThePackThatCoversIt()
    {
        using var game = InShop(coins: 300, gems: 100);
        game.Click(Tile(game, "offer_card_pack").buyButton);
        game.Click(game.BuyButton);
        game.UntilRoute(Shortfall);
        Look(game, "shortfall");
        // The pack costs 400 and the wallet holds 300, which leaves 100 to find. The dialog
        // answers with a pack of 150 coins for 60 gems.
        Assert.True(game.Shows("You need 100 more. This will cover it:"));

        game.DoubleClick(game.View<PurchaseConfirmDialogViewModel>().purchaseButton!.buyButton);
        game.UntilRoute(Routes.Shop);
        Look(game, "topped-up");
        // One purchase turns 300 coins and 100 gems into 450 and 40, even though the button was
        // pressed twice. The 450 then cover the card pack, whose preview is still open for the
        // next press.
        Assert.Equal((450, 40), (game.Profile.Wallet["COINS"], game.Profile.Wallet["GEMS"]));
        game.Click(game.BuyButton);
        SeeRewards(game);
    }

    [Fact]
    public void DecliningLeavesAWholeChainOfShortfalls()
    {
        using var game = InShop();
        // Without a price the gem pack is within reach of an empty wallet, so the second dialog
        // has an offer to decline.
        game.Get<IShopService>().GetShopItem("offer_gems_300")!.Item.Price = null;
        game.Click(Tile(game, "offer_card_pack").buyButton);
        game.Click(game.BuyButton);
        game.UntilShown("Not enough coins");
        game.Click(game.View<PurchaseConfirmDialogViewModel>().purchaseButton!.buyButton);
        game.UntilShown("Not enough gems");

        // A single refusal must close the dialog about gems and the one about coins behind it. The
        // two Escapes then leave the preview and the shop.
        game.Click("Not now");
        game.UntilRoute(Routes.Shop);
        game.PressKey(Key.Escape);
        game.Advance(0.5);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void AShortfallThatNoPackInReachCoversTellsWhereTheCurrencyComesFrom()
    {
        // Gems are sold for more coins than this, and coins for gems.
        using var game = InShop(coins: 1060);
        // Asks the service directly, without a tile or preview. The question itself opens the
        // dialog when the wallet falls short.
        game.Get<INotEnoughCurrencyService>().CanAffordCardUpgrade("GEMS", 150, sequenceId: null);
        game.UntilShown("Not enough gems");
        game.UntilShown("Found on the season's track");
        game.Advance(1);
        game.Screenshot("shop/gems-source");
        game.Click("Got it");
        game.UntilRoute(Routes.Shop);
    }

    [Fact]
    public void APackWithoutAPriceIsGivenAndHelpOpensOnlyWebPages()
    {
        using var game = InShop();
        var shop = game.Run(game.Get<IShopService>().ShopContent.FirstValue())!;
        var help = shop.Categories.First(category => category.HelpPopup is not null).HelpPopup!;
        // The client's copy of the help is altered in place for each address. The one that is not
        // a web page comes first and must leave no trace among the opened addresses.
        foreach (var url in (string[])["file:///bin/sh", "https://example.com/packs"])
        {
            help.Url = url;
            game.Click("Help");
            game.Click(game.View<CategoryHelpPopupViewModel>().button);
        }
        Assert.Equal(["https://example.com/packs"], game.Platform.OpenedUrls);

        // The server still asks its own price.
        game.ChangePlayer(player => player.Profile.Wallet["GEMS"] = 60);
        game.Get<IShopService>().GetShopItem("offer_coins_150")!.Item.Price = null;
        // With no coins, being asked for 100 leads to the pack of 150. The button gives it away
        // because the client knows no price, yet the 60 gems set above are there for the server to
        // take.
        game.Get<INotEnoughCurrencyService>().CanAffordCardUpgrade("COINS", 100, sequenceId: null);
        game.Click("Take it");
        game.Until(() => game.Profile.Wallet["COINS"] == 150);
    }

    /// <summary>
    /// The wallet is set at the hub, before the shop is opened, so the shop is first shown with
    /// these amounts. The caller owns the game and has to dispose it.
    /// </summary>
    static TestGame InShop(int coins = 0, int gems = 0)
    {
        var game = TestGame.AtHub();
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Wallet["GEMS"]) = (coins, gems));
        game.TakeWelcomeGift();
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        return game;
    }

    /// <summary>
    /// Returns the first tile whose id begins with the text and throws if there is none.
    /// "SEASON_PASS" finds "SEASON_PASS_1", for instance, so a text that fits several offers
    /// depends on their order.
    /// </summary>
    static ShopItemViewModel Tile(TestGame game, string itemId) =>
        game.View<ShopScreenViewModel>()
            .GetComponentsInChildren<ShopItemViewModel>()
            .First(tile => tile.Model!.ShopItemId!.StartsWith(itemId, StringComparison.Ordinal));

    /// <summary>
    /// Waiting for the reveal first matters: straight after a purchase the route may still be the
    /// shop's, and the last wait would be met too early.
    /// </summary>
    static void SeeRewards(TestGame game)
    {
        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        game.UntilRoute(Routes.Shop);
    }

    /// <summary>
    /// Tests lean on the 1.5 seconds as much as on the picture, so removing a call also changes the
    /// timing of the steps after it.
    /// </summary>
    static void Look(TestGame game, string picture)
    {
        game.Advance(1.5);
        game.Screenshot($"shop/{picture}");
    }
}
