/*
 * Plays through the progression features as a signed-in player and checks that the client and a
 * real local server end up agreeing. Most steps go through OnlinePlayer.Do, which fails by itself
 * when the client's holdings differ from what a reload brings, so the assertions here cover only
 * what that comparison cannot show. Cheat calls prepare the account with currency, experience or
 * progress before the feature under test is used. Tests that hand out rewards finish with
 * AssertRewarded.
 */
using System.Reflection;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class OnlineProgressionTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so every case starts with its
    /// own server and a fresh account.
    /// </summary>
    readonly OnlinePlayer player = new();

    IShopService Shop => player.Get<IShopService>();
    IDeckService Decks => player.Get<IDeckService>();
    ICardCollectionService Collection => player.Get<ICardCollectionService>();
    /// <summary>
    /// Looked up anew on each use, so it gives the collection as it is after the latest update.
    /// </summary>
    List<CardCollectionCardData> Cards => Collection.CollectionData.Current()!;

    public void Dispose() => player.Dispose();

    [Fact]
    public void ANewAccountHasEverythingThatTheHubShows()
    {
        // These are not part of the load at sign-in, so the checks below would find them missing
        // without this step.
        player.Run(
            Wait.All(
                player.Get<IGameLocationService>().RefreshLocations(),
                Shop.GetStoreConfig(),
                Collection.GetQuickUpgrades(),
                player.Get<IChronicleService>().UpdateChronicleProgress()
            )
        );
        // The ranking is requested for the very leaderboard that the ranked configuration
        // displays, and the last assertion looks it up under the same id.
        var board = player.Get<IRankedService>().RankedConfig.Current()?.DisplayLeaderboard?.Id;
        player.Run(player.Get<ILeaderboardService>().RefreshLeaderboardRanking(board));
        player.Settle();

        Assert.True(Decks.SelectedDeck.Current()?.IsValid("ranked"));
        Assert.All(
            Cards,
            card =>
                Assert.NotEmpty(
                    new FullCardModel(card, false, CardLocationType.Hand).CardArtLevelConfig.Layers.GetAssets()
                )
        );
        Assert.Contains(
            player.Get<IGameLocationService>().GetLocations(),
            location => location.IsPlayable() && location.BackgroundLayers.GetAssets().Count > 0
        );
        Assert.All(Shop.ShopContent.Current()!.AllItems, offer => Assert.NotEmpty(offer.BundleReward));
        Assert.All(
            player.Get<IChallengeEventService>().Challenges.Current()!.Values,
            task => Assert.NotNull(task.Description)
        );
        Assert.NotEmpty(player.Get<IChallengeEventService>().GetDailyTaskEvent("daily_tasks").Current()!.Rewards);
        Assert.NotEmpty(player.Get<IChronicleService>().ChronicleProgress.Current()!);
        Assert.NotEmpty(Collection.QuickUpgrades.Current()!.CurrentUpgrades);
        Assert.NotEmpty(Shop.SpendThresholds);
        Assert.NotNull(player.Get<IRankedService>().RankInfo.Current());
        Assert.Contains(board, player.Get<ILeaderboardService>().LeaderboardRankings.Current()!.Rankings.Keys);
    }

    [Fact]
    public void ADeckIsSavedReloadedAndDeleted()
    {
        var code = Decks.SelectedDeck.Current()!.Deck.Encode();
        var id = Decks.InitialiseNewDeck(code, "ranked");
        // The quotation marks check that a name survives being serialised, stored and read back.
        Decks.ChangeDeckName(id, "Mine \"all\" mine");
        // Saves the deck once as edited and once as unedited, so both ways through SaveDeck have
        // to be accepted.
        player.Run(Decks.SaveDeck(id, edited: true));
        player.Run(Decks.SaveDeck(id, edited: false));
        Decks.UpsertSelectedDeck(id);
        player.Settle();
        // Fetches the decks from the server again, so the comparison below is not merely with what
        // the client remembered.
        player.Run(Decks.GetDeckInformation());

        var saved = Decks.SelectedDeck.Current()!;
        Assert.Equal(
            ("Mine \"all\" mine", code, true),
            (saved.Deck.Name, saved.Deck.Encode(), saved.IsValid("ranked"))
        );

        player.Run(Decks.DeleteDeck(id));
        player.Settle();
        Assert.Null(Decks.GetDeckByKey(id));
        // The deleted deck was the selected one, so another has to take its place.
        Assert.NotNull(Decks.GetSelectedDeckId());
    }

    [Fact]
    public void EveryShopItemCanBeBought()
    {
        GetRich();
        foreach (var id in Shop.ShopItems.Current()!.Keys)
        {
            // A card on offer may have come out of a pack that was bought before it.
            var offer = Shop.GetShopItem(id)!;
            if (offer.LimitedPurchase is { Remaining: < 1 })
                continue;

            // A purchase may show its reward either through the animation callback or on a reward
            // screen. The count is taken beforehand so that only a screen caused by this purchase
            // qualifies: if it was 3, it must reach at least 4 unless the callback ran.
            var seen = player.RewardScreensSeen;
            var animated = false;
            player.Do(
                Shop.PurchaseShopItem(
                    offer.Item,
                    Guid.NewGuid().ToString(),
                    "shop",
                    null,
                    _ => Task.FromResult(animated = true)
                )
            );

            Assert.Empty(player.Errors);
            Assert.True(animated || player.RewardScreensSeen > seen, $"Nothing was shown for {id}");
        }
    }

    [Fact]
    public void APurchaseThatTheServerRefusesIsTakenBack()
    {
        // Adding the negative of the balance empties it: with 500 gems, the amount is -500.
        player.Cheat("add_currency", new { id = "GEMS", amount = -player.Balance("GEMS") });

        // The client believes in gems that the server does not have.
        player.Get<IWalletService>().ProcessDummyAward([new("GEMS", 100_000, RewardType.Currency)]);
        // Offers without a price drop out here, because a missing id does not equal "GEMS". The
        // highest price is surely beyond the server's empty balance, provided it is above zero.
        var dearest = Shop
            .ShopContent.Current()!
            .AllItems.Where(offer => offer.Item.Price?.Id == "GEMS")
            .MaxBy(offer => offer.Item.Price!.Amount)!;

        // The comparison inside Do is what proves the purchase was taken back: after the refusal,
        // neither the invented gems nor the bought item may remain in the client's holdings.
        player.Do(Shop.PurchaseShopItem(dearest.Item, null, null, null));

        Assert.Equal(["not_enough_funds"], player.Errors);
    }

    [Fact]
    public void AnUpgradeThatWasMadeOnAnotherDeviceIsNotPaidForAgain()
    {
        var levels = player.Get<ICollectionLevelService>();
        var card = Cards.First(entry => entry.Owned && entry.CardInstance.UpgradeView.IsUpgradeableXp());
        player.Cheat("increase_card_xp", new { card_id = card.Id, amount = 9999 });
        // Goes straight to the server instead of through UpgradeCard, so the collection service
        // has not made this upgrade itself and still holds the old level.
        player.Run(player.Connection.Call("upgrade_card", new { card_instance_id = card.CardInstanceId }));
        // Read before the news of the upgrade is processed, since the waits at the end measure
        // against these values.
        var (level, score) = (
            Collection.GetCardInstance(card.CardInstanceId).GetCardLevel(),
            levels.CollectionLevelScore
        );

        // Started while the client still believes in the old level, which is what the server has
        // to notice.
        var upgrade = Collection.UpgradeCard(card.CardInstanceId!, null);

        Assert.Contains("upgraded since", Record.Exception(() => player.Run(upgrade))?.Message);
        // Exactly one level above the start: from level 1, the card must show 2 and not 3,
        // although an upgrade was requested twice.
        player.Until(() => Collection.GetCardInstance(card.CardInstanceId).GetCardLevel() == level + 1);
        player.Until(() => levels.CollectionLevelScore > score);
    }

    /// <summary>
    /// With isAway set, the upgrade happens while this client is disconnected, so it has to catch
    /// up after reconnecting. Otherwise the change has to arrive over the open connection.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUpgradeOnAnotherDeviceShowsOnThisOne(bool isAway)
    {
        var levels = player.Get<ICollectionLevelService>();
        var card = Cards.First(entry => entry.Owned && entry.CardInstance.UpgradeView.IsUpgradeableXp());
        // Taken before the upgrade, as the expected level and balance are worked out from it.
        var price = card.CardInstance!.UpgradeView!;
        var (coins, score) = (player.Balance(price.CurrencyId!), levels.CollectionLevelScore);

        if (isAway)
            player.LoseConnection();
        player.OnAnotherDevice("upgrade_card", new { card_instance_id = card.CardInstanceId });

        // All parts have to hold at the same moment. For a card at level 2 with a cost of 100 and
        // a balance of 300, that means level 3 and a balance of 200.
        player.Until(() =>
            levels.CollectionLevelScore > score
            && Collection.GetCardInstance(card.CardInstanceId).GetCardLevel() == price.Level + 1
            && player.Balance(price.CurrencyId!) == coins - price.RequiredCurrencyCost
        );
    }

    [Fact]
    public void AnUpgradeRaisesTheLevelAndCostsCurrency()
    {
        // Picks a card without enough experience on purpose, to see the refusal before the cheat
        // makes the upgrade possible.
        var card = Cards.First(entry => entry.Owned && !entry.CardInstance.UpgradeView.IsUpgradeableXp());
        Assert.Contains(
            "too little experience",
            Record.Exception(() => player.Run(Collection.UpgradeCard(card.CardInstanceId!, null)))?.Message
        );

        GetRich();
        player.Cheat("increase_card_xp", new { card_id = card.Id, amount = 9999 });
        // Price and balance are read after the cheats, so the upgrade is the only thing that can
        // change them before the assertions.
        var price = card.CardInstance!.UpgradeView!;
        var before = player.Balance(price.CurrencyId!);
        player.Do(Collection.UpgradeCard(card.CardInstanceId!, _ => Task.CompletedTask));

        Assert.Equal(price.Level + 1, Collection.GetCardInstance(card.CardInstanceId).GetCardLevel());
        Assert.Equal(before - price.RequiredCurrencyCost, player.Balance(price.CurrencyId!));

        // The upgrade is bought first and selected second, and the assertion then looks for it
        // among the selected ones.
        var upgradeId = card.CardData.ChronicleUpgrades!.Selection!.Order[0];
        player.Do(Collection.PurchaseChronicleUpgrade(card.CardInstanceId!, upgradeId));
        player.Do(Collection.SelectChronicleUpgrades(card.CardInstanceId!, [upgradeId]));
        Assert.Contains(
            upgradeId,
            Collection.GetCardInstance(card.CardInstanceId)!.ChronicleUpgradeState!.SelectedUpgrades!.Keys
        );

        var lore = new LoreContentModel();
        // Claimed lore is recorded per card and variant, so the check uses the variant of the
        // instance that the player owns.
        player.Do(Collection.ClaimLore(lore, card));
        Assert.Contains(
            LoreStatusType.Claimed,
            Collection.CardLore.Current()![card.Id].LoreContent[card.CardInstance.GetVariantId()]
        );
    }

    [Fact]
    public void CollectionLevelsAreClaimed()
    {
        var levels = player.Get<ICollectionLevelService>();
        player.Cheat("increase_collection_level", new { amount = 100_000 });

        // Claims one level at a time, so Do compares client and server after every single claim
        // and a mismatch points to its level.
        for (var index = 0; index < 8; index++)
            player.Do(levels.ClaimCollectionLevelReward(index));

        // Sorting makes the order of the claims irrelevant, but a missing, extra or repeated index
        // among 0 to 7 still fails.
        Assert.Equal(Enumerable.Range(0, 8), levels.GetPlayerCollectionLevel().Current()!.LevelsClaimed.Order());
        AssertRewarded();
    }

    [Fact]
    public void SeasonRewardsAreClaimedAndTheSeasonEnds()
    {
        var seasons = player.Get<ISeasonService>();
        var season = seasons.ActiveSeason.Current()!.Season;
        // Index 7 is the eighth level, while the loop below claims only from the first six. That
        // leaves room for ClaimAllRewards to have something of its own to do.
        player.Cheat("debug_award_season_xp", new { season_id = season.Id, amount = season.Levels[7].XpRequired });

        foreach (var (index, level) in season.Levels.Take(6).Index())
        {
            // Tracks that are not open to this player are passed over, as their rewards are not
            // expected to be claimable.
            foreach (var trackId in level.Rewards.Keys.Where(trackId => season.IsTrackOpen(trackId, [])))
                player.Do(seasons.ClaimReward(season.Id, level.Id, trackId, index));
        }

        player.Do(seasons.ClaimAllRewards(season.Id));
        Assert.Equal(0, seasons.ActiveSeason.Current()!.GetNumAvailableRewards([]));
        AssertRewarded();

        // Jumps by the time that remains, which lands on the end of the season. A later EndTime on
        // the active season then shows that a new one has taken over.
        player.SkipTime(season.EndTime!.Value - Time.UtcNow);
        player.Until(() =>
            seasons.SeasonTransitionData.Current() is not null
            && seasons.ActiveSeason.Current()!.Season.EndTime > season.EndTime
        );
    }

    [Fact]
    public void TasksAndTheirMilestonesAreClaimed()
    {
        var challenges = player.Get<IChallengeEventService>();
        player.Cheat("complete_all_challenges");

        foreach (var id in challenges.Challenges.Current()!.Keys)
            player.Do(challenges.ClaimChallenge(new([id])));
        // The event's own rewards come last, because they depend on the tasks claimed in the loop.
        player.Do(challenges.ClaimChallengeEvent(new("daily_tasks")));

        var daily = challenges.GetDailyTaskEvent("daily_tasks").Current()!;
        // Zero means that nothing is left to claim, and the flag shows that the first milestone
        // was really paid and not just hidden.
        Assert.Equal((0, true), (daily.GetCtaAmount(), daily.Rewards[0].Claimed));
        AssertRewarded();
    }

    [Fact]
    public void RankedAndNewsRewardsAreClaimedAndACosmeticIsEquipped()
    {
        var ranked = player.Get<IRankedService>();
        // Moves the rank by the highest rank that has a milestone, so there are milestone rewards
        // to claim.
        player.Cheat(
            "force_rank_change",
            new { amount = ranked.RankedConfig.Current()!.MaxRankFromMilestones, favour_amount = 0 }
        );
        player.Do(ranked.ClaimRewards());
        player.Run(ranked.CompleteRankChangeNotification());
        Assert.NotEmpty(ranked.ClaimedMilestoneIndexes.Current()!);

        var news = player.Get<INewsService>();
        // Needs at least one article with a reward in the server's news, and First throws if there
        // is none.
        var gift = news.NewsConfig.Current()!.News.First(article => article.Value.Reward.HasSources).Key;
        news.MarkAsSeen([gift]);
        player.Do(news.ClaimReward(gift));
        Assert.True(news.NewsConfig.Current()!.News[gift] is { IsSeen: true, IsClaimed: true });

        var cosmetics = player.Get<ICosmeticsService>();
        var title = cosmetics.Cosmetics.Current()!.Get(CosmeticType.Title).Values.Last(state => state.Unlocked).Id;
        cosmetics.EquipCosmetic(CosmeticType.Title, title);
        // EquipCosmetic gives no task to wait for. Passing a finished one still makes Do settle,
        // reload and compare, which checks that the server has stored the choice.
        player.Do(Task.CompletedTask);
        Assert.True(cosmetics.Equipped.IsEquipped(CosmeticType.Title, title));
        AssertRewarded();
    }

    [Fact]
    public void AChronicleCountsWinsAndLivesAndPaysItsLevels()
    {
        var chronicles = player.Get<IChronicleService>();
        var chronicle = chronicles.Chronicles.Current()!.Values.First();
        // Four wins bring the next level to 5, and the single loss takes one life from the
        // starting number, which is what the assertion below expects.
        foreach (var result in Enumerable.Repeat(MatchResult.Won, 4).Append(MatchResult.Lost))
            player.Finish(new(result, chronicle.Location.Id) { IsChronicle = true });

        player.Run(chronicles.UpdateChronicleProgress(chronicle.Id));
        var progress = chronicles.GetChronicleProgress(chronicle.Id)!;
        Assert.Equal(
            (5, chronicle.Lives.StartingLives - 1),
            (progress.NextLevel, chronicle.GetLivesRemaining(progress))
        );

        // The loop ends when no unclaimed level is left. It keeps using the same progress object,
        // so it relies on each claim updating that object in place, and the assertion inside stops
        // it at once if a claim makes no headway.
        while (chronicle.GetUnclaimedRewardLevel(progress.NextLevel, progress.ClaimedLevel) is { } level)
        {
            player.Do(chronicles.ClaimChroniclesRewards(chronicle.Id));
            Assert.Equal(level, progress.ClaimedLevel);
        }

        AssertRewarded();
    }

    /// <summary>
    /// Each case names a developer panel by its group and one button on it. The test passes if
    /// pressing the button leads to no reported error.
    /// </summary>
    [Theory]
    [InlineData("Collection Level", "Change")]
    [InlineData("Cosmetics", "Unlock all cosmetics")]
    [InlineData("Bundles", "Unlock all cards")]
    [InlineData("Bundles", "Max all cards and editions")]
    [InlineData("Card Collection", "Max Out XP")]
    [InlineData("Card Reward Sequence", "Play Sequence")]
    [InlineData("Reward Sequence", "Play All types Sequence")]
    [InlineData("Ranked", "Force Reset")]
    [InlineData("Season", "Award")]
    [InlineData("Challenges", "Reset Challenge Event")]
    [InlineData("Shop", "Set all bundles available")]
    public void ADeveloperButtonWorks(string group, string button)
    {
        // A container on top of the player's services, adding the menu that a panel may ask for.
        using var services = Container.Build(
            bindings => bindings.Instance(new SceneObject("Menu").Add<CheatMenu>()),
            player.Services
        );
        // Panels are private static methods found by their attribute. Single makes the test fail
        // if a group is missing or if two methods share it.
        var method = typeof(Deck)
            .Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.NonPublic))
            .Single(candidate => candidate.GetCustomAttribute<CheatGUIAttribute>()?.Group == group);
        using var panel = Gui.Show(new CheatGUIAttribute(group).CreateAction(method)!(services)!.Render);

        player.Click(button);
        player.Settle();

        Assert.Empty(player.Errors);
    }

    /// <summary>
    /// Belongs at the end of a test. The empty queue shows that no reward command is still waiting,
    /// and the count shows that at least one reward screen was opened along the way.
    /// </summary>
    void AssertRewarded()
    {
        Assert.Empty(player.Errors);
        Assert.NotEqual(0, player.RewardScreensSeen);
        Assert.Empty(player.Get<IUiCommandService>().UICommandQueue);
    }

    void GetRich()
    {
        // Each Cheat settles and reloads, so the client already knows the new balance when this
        // returns. The amount is added to what the player has.
        foreach (var id in new[] { "COINS", "GEMS", "TOKENS" })
            player.Cheat("add_currency", new { id, amount = 100_000 });
    }
}
