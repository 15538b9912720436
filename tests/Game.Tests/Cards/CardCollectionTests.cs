/*
 * Tests the card collection service against a small fixed set of cards and an inventory. The
 * constructor delivers the card file first and then the inventory that refers to it, and the tests
 * push further updates, wallet contents or canned server answers through the same rig. Results are
 * read from the service's observables, from filtered lists or from the calls that the rig
 * recorded. The upgrade tests also pass a callback in place of the animation, to see what it is
 * given and when the response is applied.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Tests.Progression;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public sealed class CardCollectionTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so no wallet, inventory or recorded call
    /// carries over from one case to the next.
    /// </summary>
    readonly FeatureRig rig = new();
    readonly ICardCollectionService collection;

    public CardCollectionTests()
    {
        collection = rig.Get<ICardCollectionService>();
        // The costs are chosen to tell the filters apart: A costs 3, or 10 with its chronicle
        // upgrade of 7, while B costs 9 and C costs 5. T is a token and H is hidden, so neither
        // belongs in the lists.
        rig.Deliver(
            "card-data.json",
            """
{
  "A": {"id":"A","name":"Big Cat","blood":3,"flags":["beast"],"chronicle_upgrades":{"upgrades":{"u":{"blood":7,"price":{"id":"BELLS","amount":5}}},"selection":{"type":"linear","order":["u"]}}},
  "B": {"id":"B","name":"Zoë","blood":9,"rarity":"legendary"},
  "C": {"id":"C","name":"Dog","blood":5,"traits":{"t":{"name":"On reveal","description":"<b>Draw</b> a card"}}},
  "T": {"id":"T","token":true},
  "H": {"id":"H","hidden":true}
}
"""
        );
        // Two copies of A are owned, with "a2" given before "a1" so that order of delivery can't
        // pass for sorting. Only "a1" has full experience, and its upgrade costs 101 GEMS. "b1" is
        // at its maximum, and C is not owned.
        rig.Update(
            "card_inventory",
            """
{
  "A": {"a2":{"card_id":"A","upgrade_view":{"level":2,"required_xp":9}}, "a1":{"card_id":"A","upgrade_view":{"level":4,"xp":9,"required_xp":9,"currency_id":"GEMS","required_currency_cost":101},"chronicle_upgrade_state":{"owned_upgrades":{"u":true},"selected_upgrades":{"u":true}}}},
  "B": {"b1":{"card_id":"B","upgrade_view":{"level":3,"is_max":true}}}
}
"""
        );
    }

    public void Dispose() => rig.Dispose();

    [Fact]
    public void UpdatesFromTheSocketsThreadAreAppliedOnTheMainOneInOrder()
    {
        List<(bool OnMain, int Cards)> seen = [];
        // Subscribing yields the present inventory at once, so the first value is skipped and only
        // the two updates are recorded.
        using var watching = collection
            .OwnedCards.Skip(1)
            .Subscribe(cards => seen.Add((MainThread.IsCurrent, cards.Count)));

        rig.Run(
            Worker.Run(() =>
            {
                rig.Update("card_inventory", """{"C": {"c1":{"card_id":"C"}}}""");
                rig.Update("card_inventory", "{}");
            })
        );
        // The updates were sent from a worker thread and are applied when the main thread takes
        // its step. Each one replaces the whole inventory, so the counts are 1 and then 0.
        rig.Step();

        Assert.Equal([(true, 1), (true, 0)], seen);
    }

    /// <summary>
    /// An answer can be older than an update that arrives while the request is under way. Applying
    /// the empty first answer would lose card C, which the update had already brought.
    /// </summary>
    [Fact]
    public void AnInventoryThatAnUpdateHasOvertakenIsReadAgain()
    {
        const string WithNewCard = """{"C": {"c1":{"card_id":"C"}}}""";
        Queue<string> answers = new(["{}", WithNewCard]);
        rig.Answer(
            "get_card_inventory",
            () =>
            {
                // Both answers are still queued only during the first request, so the update
                // overtakes that one alone.
                if (answers.Count == 2)
                    rig.Update("card_inventory", WithNewCard);
                return answers.Dequeue();
            }
        );

        rig.Run(collection.UpdateCardInventory());

        Assert.Equal(["C"], collection.GetOwnedCards().Keys);
    }

    /// <summary>
    /// "beast" is a flag of A and finds both copies. "card" occurs only in the description of C's
    /// trait, and ShowUnowned keeps C in the running, so the empty result is due to the matching
    /// and not to ownership.
    /// </summary>
    [Theory]
    [InlineData("beast", "A A")]
    [InlineData("card", "")]
    public void AQuickTermMatchesTagsButNoOtherTexts(string term, string expected) =>
        Assert.Equal(
            expected,
            string.Join(
                ' ',
                Filter(new() { QuickSearchTerm = term, ShowUnowned = true }).Select(entry => entry.CardData.Id)
            )
        );

    /// <summary>
    /// A blank search keeps everything that may be listed. Terms parted by commas must all match,
    /// so "cat,dog" finds nothing. Case and accents are ignored, and "reveal draw" spans a trait's
    /// name and its description, past the bold tag. For the costs 3 and 8, the largest also admits
    /// anything above it: B at 9 passes, C at 5 does not.
    /// </summary>
    [Theory]
    [InlineData(" ", null, "A A B C")]
    [InlineData("big cat, BEA", null, "A A")]
    [InlineData("cat,dog", null, "")]
    [InlineData("zoe", null, "B")]
    [InlineData("leg", null, "B")]
    [InlineData("reveal draw", null, "C")]
    [InlineData(null, new[] { 3, 8 }, "A A B")]
    [InlineData(null, new int[0], "A A B C")]
    public void TheFilterMatchesWordsAndCosts(string? search, int[]? costs, string expected) =>
        Assert.Equal(
            expected,
            string.Join(
                ' ',
                Filter(
                        new()
                        {
                            SearchTerm = search,
                            ManaCosts = costs?.ToList(),
                            AllowMoreThanLargestManaCost = true,
                            ShowUnowned = true,
                            SortTypes = [SortType.Id],
                        }
                    )
                    .Select(entry => entry.Id)
            )
        );

    /// <summary>
    /// Sorting by Upgradable first puts the upgradable cards at the end, and Blood orders the rest.
    /// Exactly 101 GEMS is enough for "a1", which then moves from first place to last.
    /// </summary>
    [Fact]
    public void WhatIsUpgradableFollowsTheWalletAndComesLast()
    {
        var filter = new CardFilter { SortTypes = [SortType.Upgradable, SortType.Blood] };
        Assert.Equal(["a1", "a2", "b1"], Filter(filter).Select(entry => entry.CardInstanceId));
        Assert.Equal(1, rig.Badge("card_collection"));

        rig.Wallet.OnNext(new Dictionary<string, int> { ["GEMS"] = 101 });
        Assert.Equal(["a2", "b1", "a1"], Filter(filter).Select(entry => entry.CardInstanceId));
    }

    [Fact]
    public void TheChroniclesViewListsCardsByWhatTheyShowThere()
    {
        // No larger costs are allowed here, so 10 has to be listed for "a1" to stay in the list
        // once the chronicles view raises it from 3 to 10.
        var byCost = new CardFilter { SortTypes = [SortType.Blood], ManaCosts = [3, 9, 10] };
        Assert.Equal(3, Filter(byCost)[1].Blood);

        collection.SetChronicleUpgradeView(true);
        Assert.Equal(
            [("a2", 3), ("b1", 9), ("a1", 10)],
            Filter(byCost).Select(card => (card.CardInstanceId, card.Blood))
        );

        // In this view only the chronicle upgrade counts. "a2" lacks "u" and can pay its 5 BELLS.
        // "a1" already owns it, and the GEMS for its ordinary upgrade make no difference.
        var wallet = new Dictionary<string, int> { ["BELLS"] = 5, ["GEMS"] = 101 };
        Assert.Equal("a2", Assert.Single(Filter(byCost), card => card.IsMarkedUpgradeable(wallet)).CardInstanceId);
    }

    [Fact]
    public void ACardAwaitsItsUpgradeUntilItHasHadIt()
    {
        rig.Wallet.OnNext(new Dictionary<string, int> { ["GEMS"] = 500 });
        collection.CardUpgradeAvailable = "a1";
        Assert.Equal("a1", collection.CardUpgradeAvailable);

        // The experience is still full after this update, so it is the rise from level 4 to 5 that
        // clears the waiting card.
        rig.Update(
            "card_inventory",
            """{"A": {"a1":{"card_id":"A","upgrade_view":{"level":5,"xp":9,"required_xp":9}}}}"""
        );
        Assert.Null(collection.CardUpgradeAvailable);
    }

    [Fact]
    public void NoThumbnailInUseIsDeleted()
    {
        // Several services may register their wishes, so the right one is found by the text of its
        // definition. Single fails if there is not exactly one.
        var wishes = rig.Calls<IAssetPrioritisationService>("RegisterPrioritisationObservable")
            .Select(call => ((IObservable<AssetPrioritisationDefinition?>)call[0]!).Current())
            .Single(definition => $"{definition}" == nameof(CardCollectionService))!;

        // The owned copies of A are at levels 2 and 4, so those two thumbnails must stay off the
        // list while levels 1 and 3 may go.
        Assert.Equal(["A/Variant_None/1", "A/Variant_None/3", "B/Variant_None/1"], wishes.AssetsToDelete.Order());
        Assert.Equal(1, wishes.BackgroundPriorities["C/Variant_None/1"]);
    }

    /// <summary>
    /// The animation may apply the response itself, leave that to the service, or throw. In all
    /// four combinations the response is processed once, and a failure still reaches the caller.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void AnUpgradeIsDispatchedOnceWhateverItsAnimationDoes(bool applies, bool fails)
    {
        // The answer carries no inventory update, so the card stays at level 2 at the end. The end
        // model's level 3 is therefore worked out from the start level and not read from the
        // collection.
        rig.Answer("upgrade_card", """{"updates":[],"additional_data":{"new_visual":true}}""");
        var upgrade = collection.UpgradeCard(
            "a2",
            parameters =>
            {
                Assert.Equal((2, 3), (parameters.StartCardModel.CardLevel, parameters.EndCardModel.CardLevel));
                if (applies)
                    parameters.ApplyServerResponse!();
                return fails ? throw new TimeoutException() : Task.CompletedTask;
            }
        );

        Assert.Equal(fails ? typeof(TimeoutException) : null, Record.Exception(() => rig.Run(upgrade))?.GetType());
        Assert.Single(rig.Calls<IServerResponseService>("ProcessServerResponse"));
        Assert.Equal(2, collection.GetCardInstance("a2").GetCardLevel());
    }

    /// <summary>
    /// The inventory update reaches the collection before the answer does, so the card is already
    /// at level 3 when the animation is shown. The starting level must be remembered from before
    /// the request, or the animation would run from 3 to 4.
    /// </summary>
    [Theory]
    [InlineData("upgrade_card")]
    [InlineData("buy_shop_items")]
    public void AnUpgradeIsShownFromTheLevelThatTheCardHad(string procedure)
    {
        var shop = rig.Get<IShopService>();
        rig.Update(
            "shop_content",
            """{"categories":[{"items":[{"item":{"id":"quick_upgrades_1","contents":["a2"]}}]}]}"""
        );
        rig.Answer(
            procedure,
            () =>
            {
                // All that is read after a reconnection may come before the answer.
                rig.Update("card_inventory", """{"A": {"a2":{"card_id":"A","upgrade_view":{"level":3}}}}""");
                return """{"updates":[],"additional_data":{"new_visual":true}}""";
            }
        );
        List<(int, int)> shown = [];

        rig.Run(
            procedure == "upgrade_card"
                ? collection.UpgradeCard("a2", Show)
                : shop.PurchaseShopItem(shop.GetShopItem("quick_upgrades_1")!.Item, null, null, null, Show)
        );
        Assert.Equal([(2, 3)], shown);

        Task Show(UpgradeAnimationParameters upgrade)
        {
            shown.Add((upgrade.StartCardModel.CardLevel, upgrade.EndCardModel.CardLevel));
            return Task.CompletedTask;
        }
    }

    [Fact]
    public void OnlyAnUnseenCardThatIsNotIgnoredIsPresented()
    {
        var service = rig.Get<INeverBeforeSeenService>();
        List<string> presented = [];
        service.OnRequestReceived.Subscribe(presented.Add);
        // The flag is set before UpdateConfig is called, so that the call finds it.
        rig.Flags["NeverBeforeSeenConfig"] = """{"enabled":true,"ignored_card_ids":["T"]}""";
        service.UpdateConfig();

        service.RequestNewCard("T");
        service.RequestNewCard("C");

        Assert.Equal(["C"], presented);
        // A and B are owned and T is ignored, so these are marked as seen without being presented.
        // C is presented and is not marked yet.
        Assert.Equal(["A", "B", "T"], rig.Calls<IMiscAccountDataService>("SeeCard").Select(call => call[0]));
    }

    /// <summary>
    /// Takes the list's value at the moment of the call, so a test calls it again after changing
    /// the wallet, the view or the inventory.
    /// </summary>
    List<CardCollectionCardData> Filter(CardFilter filter) => collection.CreateFilteredCardList(filter).Current()!;
}
