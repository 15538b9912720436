/*
 * Plays through the revealing of rewards, from the first step to the summary, along with cosmetics
 * and the card upgrade offered during a reveal. Rewards arrive in two ways: Granted pays bundles
 * to the account and waits for the game to open the reveal itself, while Reveal opens the screen
 * directly with a given list. In the first case a UI command stays in the queue until the reveal
 * is finished, so several tests end by waiting for an empty queue. AtAnUpgrade builds on Reveal
 * and stops at a card that is ready for its next level.
 */
using Games.Quillmoor.Navigation;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Content.Assets;
using QuillmoorGames.Velk.LocalServer.Progression;
using CardXpGain = QuillmoorGames.Velk.Game.Cards.CardXpGain;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class RewardTests
{
    /// <summary>
    /// A point on the stage away from the buttons; clicking it moves a reveal to its next step.
    /// </summary>
    static readonly Vector2 Middle = new(270, 400);

    [Fact]
    public void EveryKindOfRewardIsRevealedInTurnAndTheCommandEnds()
    {
        // Goes through all items of all bundles and keeps the first one of each reward type, then
        // takes its bundle. A bundle that comes first for two types is listed, and granted, twice.
        var oneOfEach = Catalogue
            .Bundles.SelectMany(bundle => bundle.Value.Items, (bundle, item) => (bundle.Key, item.Type))
            .DistinctBy(reward => reward.Type)
            .Select(reward => reward.Key);
        using var game = Granted([.. oneOfEach]);
        for (var step = 0; game.Route == Routes.GachaRewards; step++)
        {
            // Keeps the loop from running forever: a reveal that never ends fails at step 16.
            Assert.InRange(step, 0, 15);
            game.Advance(3);
            game.Screenshot($"rewards/step-{step}");
            game.Click(game.CanClick("Continue") ? "Continue" : Middle);
            game.Advance(0.5);
        }

        game.UntilRoute(Routes.Frontend);
        // Leaving the screen is not enough. A command that stayed in the queue would bring the
        // reveal back.
        game.Until(() => game.Get<IUiCommandService>().UICommandQueue.Count == 0);
    }

    [Fact]
    public void EveryRewardThatIsPromisedHasAPicture()
    {
        using var game = TestGame.AtHub();
        var pictures = Catalogue
            .Bundles.Keys.SelectMany(id => game.Get<IBundleService>().GetBundle(id).ToBundleRewardItems() ?? [])
            .Select(reward => new AssetModel(reward, useCurrencyStacks: true))
            .Where(asset => asset.AssetVisualType is AssetVisualType.Image or AssetVisualType.CardBack);
        Assert.All(
            pictures.Select(asset => $"{JToken.FromObject(asset.AssetType)}/{asset.AssetId}.png").Distinct(),
            file => Assert.NotNull(AssetLibrary.Find(file))
        );
    }

    [Fact]
    public void ASkippedRevealIsSummedUpAndEndsTheCommand()
    {
        using var game = Granted("grand_pack", "coins_100", "card_xp_20");
        game.Click("Skip");
        game.UntilRoute(Routes.BundleRewards);
        game.UntilShown("20 XP");
        game.Advance(1);
        game.Screenshot("rewards/summary");
        // Three bundles make five tiles, because the summary counts single rewards and a bundle
        // may hold several.
        Assert.Equal(5, game.View<BundleRewardsScreenViewModel>().tiles!.Model!.Models!.Count);
        Assert.True(game.CanClick("Open in Cards"));

        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);
        game.Until(() => game.Get<IUiCommandService>().UICommandQueue.Count == 0);
    }

    [Fact]
    public void APackEndsWithItsLastCardInSight()
    {
        using var game = Granted("grand_pack");
        // Continue can be clicked only at the end of the reveal, so the loop stops on the last
        // card without knowing how many there are.
        while (!game.CanClick("Continue"))
        {
            game.Click(Middle);
            game.Advance(1);
        }

        game.Advance(1);
        game.Screenshot("rewards/last-card");
        var stage = game.View<GachaCardRewardViewModel>();
        Assert.True(game.Shows(stage.Model!.GachaCard!.Data!.Name));
    }

    [Fact]
    public void ARevealThatThePlayerIsLedAwayFromIsShownAgain()
    {
        using var game = Granted("grand_pack");
        game.Get<INavigationService>().PushState(Routes.Shop);
        // Makes sure the player really was led away; otherwise the wait for the rewards route
        // would prove nothing.
        Assert.Equal(Routes.Shop, game.Route);
        // Nothing is clicked here: the unfinished command has to open the reveal again by itself.
        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        game.Until(() => game.Get<IUiCommandService>().UICommandQueue.Count == 0);
    }

    [Fact]
    public void TheViewedCardIsTheVariantThatWasGranted()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player =>
        {
            // The plain card is owned first and its festival variant is paid afterwards, so a link
            // that goes by the card alone would open the wrong look.
            player.Grant(Catalogue.Bundles["Card_00027"]);
            player.PayClaim(["festival_00027", "coins_100"], new());
        });
        game.UntilRoute(Routes.GachaRewards);
        game.Click("Skip");
        game.UntilRoute(Routes.BundleRewards);
        game.UntilShown("You received");
        game.Advance(1);
        game.Click("Open in Cards");
        game.UntilShown("Lore");
        Assert.Equal("Variant_Festival", game.LargeCard.Model!.FullscreenControlModel.FullCardModel?.VariantId);
    }

    [Fact]
    public void ACardThatThePlayerHasAlreadyIsClaimedAsExperience()
    {
        const string Card = "festival_00027";
        using var game = TestGame.AtHub();
        // Index pairs each level with its zero-based position, which is what the claim below
        // expects. Single requires that exactly one level offers this bundle.
        var level = Catalogue.CollectionLevels.Index().Single(level => level.Item.BundleId == Card);
        game.ChangePlayer(player =>
        {
            // The score is just enough for the level, and the card is already owned, so the claim
            // has to turn into experience.
            player.Profile.CollectionScore = level.Item.Amount;
            player.Grant(Catalogue.Bundles[Card]);
        });
        game.Run(game.Get<ICollectionLevelService>().ClaimCollectionLevelReward(level.Index));
        game.UntilShown("+20 XP");
    }

    [Fact]
    public void AnAvatarIsWornAndATitleTakenOff()
    {
        using var game = TestGame.AtHub();
        var cosmetics = game.Get<ICosmeticsService>();
        // Notify is false so that no reveal opens and the test can go on from the hub.
        game.ChangePlayer(player => player.PayClaim(["avatar_apothecary", "title_bell_ringer"], new(Notify: false)));
        // Marks the title as new, so that the check at the end can show that the visit has cleared
        // the marks.
        cosmetics.RegisterCosmeticAsNew(CosmeticType.Title, "TITLE_BELL_RINGER");
        game.Click(game.Find("Profile"));
        game.UntilRoute(Routes.Customisation);

        var screen = game.View<CustomisationScreenViewModel>();
        // An avatar already worn would make the wait below pass without any change.
        var avatar = screen.GetComponentsInChildren<CustomisationItemViewModel>().Last(tile => !tile.Model!.Equipped);
        var id = avatar.Model!.Id;
        game.Click(avatar);
        game.Until(() => screen.Model!.NameplateModel!.ProfileImageId == id);
        game.Advance(1);
        game.Screenshot("rewards/avatars");

        game.Click("Card backs");
        game.Advance(1);
        game.Screenshot("rewards/card-backs");
        game.Click("Titles");
        game.Advance(1);
        game.Screenshot("rewards/titles");
        // The second click must not count as taking the title off again, so it is still expected
        // to be worn two seconds later.
        game.DoubleClick(Title(worn: false));
        game.Advance(2);
        Assert.Equal("TITLE_BELL_RINGER", game.Profile.Equipped["title"]);
        game.Click(Title(worn: true));
        game.Until(() => string.IsNullOrEmpty(game.Profile.Equipped.GetValueOrDefault("title")));
        game.Click(screen.closeButton);
        game.UntilRoute(Routes.Frontend);
        // Each type of cosmetic has its own set of new items, and all of them have to be empty.
        Assert.All(cosmetics.NewCosmetics.Current()!.Values, Assert.Empty);

        // Finds the row by its present state, so each call gives the right one after a change.
        // Single fails if two rows share that state.
        CustomisationTitleViewModel Title(bool worn) =>
            screen.GetComponentsInChildren<CustomisationTitleViewModel>().Single(row => row.Model!.Equipped == worn);
    }

    [Fact]
    public void TheLooksInViewStayThereWhenTheWindowIsResized()
    {
        using var game = TestGame.AtHub();
        // Owning every cosmetic makes the list long enough to scroll.
        game.ChangePlayer(player => player.Profile.Cosmetics.UnionWith(Catalogue.Cosmetics.Keys));
        game.Open(Routes.Customisation);
        game.Advance(1);
        var looks = game.View<CustomisationItemContainerViewModel>();
        var list = looks.GetComponentInParent<ScrollView>()!;
        game.Wheel(list, -5);
        game.Advance(1);
        // Picks the look whose upper edge is nearest to that of the visible area, which is the one
        // the player would notice moving.
        var first = looks.ActiveViewModels.MinBy(look => MathF.Abs(Passed(look)))!;
        var passed = Passed(first);
        game.Platform.Size = new(1024, 768);
        game.Advance(1);
        // The resize may change the layout, so the distance has to agree only to within 1.
        Assert.Equal(passed, Passed(first), 1f);

        // The distance between the upper edge of the look and that of the viewport, measured in
        // the viewport's space; 0 means that they are level.
        float Passed(CustomisationItemViewModel look) =>
            look.RectTransform.BoundsIn(list.Viewport).Max.Y - list.Viewport.Rect.Max.Y;
    }

    [Fact]
    public void EightAvatarsAreShownTogether()
    {
        using var game = TestGame.AtHub();
        var (cosmetics, texts) = (game.Get<ICosmeticsService>(), game.Get<IServerLocalisationService>());
        var avatars = Catalogue
            .Bundles.Values.SelectMany(bundle => bundle.Items)
            .Select(item => item.Id)
            .Where(id => id.StartsWith("AVATAR_", StringComparison.Ordinal));
        Reveal(
            game,
            [.. avatars.Take(8).Select(id => new SingleRewardData(CosmeticType.Avatar, id, cosmetics, texts))]
        );
        game.Advance(4);
        game.Screenshot("rewards/avatar-set");
        Assert.Equal(8, game.View<AssetRevealViewModel>().GetComponentsInChildren<RewardVisualViewModel>().Count);
        game.SitThroughRewards();
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void RewardsAreRevealedEvenIfTheAccountCannotBeRefreshed()
    {
        using var game = TestGame.AtHub();
        // The server is stopped before the reveal opens, so the refresh of the account is bound to
        // fail.
        game.StopServer();
        game.ExpectError("");
        Reveal(game, [new("COINS", 50, RewardType.Currency)]);
        game.Until(
            () => game.View<GachaRewardsScreenViewModel>().assetRevealViewModel.IsActiveAndEnabled,
            seconds: 120
        );
    }

    [Fact]
    public void ACardIsUpgradedOnTheSpotAfterARefusal()
    {
        using var game = AtAnUpgrade(coins: 500, gems: 0, out var card);
        // Changes the backend directly instead of through game.ChangePlayer, so the game still
        // believes in its 500 coins and offers the upgrade. The refusal then comes from the
        // server.
        game.Server.Backend.Players.Change(game.PlayerId, player => player.Profile.Wallet["COINS"] = 0);
        game.ExpectError("transaction failed");
        game.Click("Upgrade");
        game.UntilShown("You cannot afford this yet.");
        game.Click("OK");

        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 500);
        // Only one upgrade may come of the two clicks: level 2, with the experience spent and the
        // count back at 0 of 10.
        game.DoubleClick("Upgrade");
        game.Advance(4);
        game.Screenshot("rewards/upgraded");
        Assert.Equal(2, game.Profile.Cards[card].Level);
        Assert.True(game.Shows("0 / 10 XP"));
        game.Click("Continue");
        // The upgrade also moves the collection track on, so its screen comes before the hub.
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(3);
        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void ToppingUpForAnUpgradeDoesNotStartTheRevealAgain()
    {
        // No coins but enough gems, so the upgrade first leads to an offer to buy the missing
        // coins.
        using var game = AtAnUpgrade(coins: 0, gems: 100, out var card);
        game.Click("Upgrade");
        game.UntilShown("Not enough coins");
        game.Advance(1);
        // Turning the offer down must lead back to the same card, where Upgrade can be clicked
        // straight away.
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.GachaRewards);

        game.Click("Upgrade");
        game.UntilShown("Not enough coins");
        game.Click(game.View<PurchaseConfirmDialogViewModel>().purchaseButton!.buyButton);
        // After the purchase Upgrade is clicked without going past the first reward again; a
        // reveal that had started over would not show the button yet.
        game.UntilRoute(Routes.GachaRewards);
        game.Click("Upgrade");
        game.Until(() => game.Profile.Cards[card].Level == 2);
    }

    /// <summary>Goes past one reward to a card that has just gained enough experience for its next level.</summary>
    static TestGame AtAnUpgrade(int coins, int gems, out string card)
    {
        var game = TestGame.AtHub();
        // The copy is needed because a lambda may not use an out parameter.
        var id = card = game.Profile.Cards.Keys.First();
        game.ChangePlayer(player =>
        {
            (player.Profile.Wallet["COINS"], player.Profile.Wallet["GEMS"]) = (coins, gems);
            // Exactly the experience the next step asks for, so one upgrade is possible and
            // nothing is left over.
            player.Profile.Cards[id].Xp = player.Profile.Cards[id].NextStep.Xp;
        });
        Reveal(
            game,
            [new("GEMS", 5, RewardType.Currency)],
            new() { [id] = new() { NextXp = game.Profile.Cards[id].Xp } }
        );
        game.Advance(3);
        game.Click(Middle);
        game.Advance(3);
        game.Screenshot("rewards/upgrade");
        return game;
    }

    /// <summary>
    /// Opens the reveal without paying anything into the account. Without gains the parameter is
    /// still passed, as null.
    /// </summary>
    static void Reveal(TestGame game, List<SingleRewardData> rewards, Dictionary<string, CardXpGain>? gains = null) =>
        game.Open(
            Routes.GachaRewards,
            new() { [Consts.NavigationParams.BundleRewards] = rewards, [Consts.NavigationParams.XpChanges] = gains }
        );

    /// <summary>
    /// Returns once the game has opened the reveal by itself. The caller owns the game and has to
    /// dispose of it.
    /// </summary>
    static TestGame Granted(params string[] bundleIds)
    {
        var game = TestGame.AtHub();
        game.ChangePlayer(player => player.PayClaim(bundleIds, new()));
        game.UntilRoute(Routes.GachaRewards);
        return game;
    }
}
