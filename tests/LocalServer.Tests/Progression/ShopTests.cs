/*
 * Drives the shop of an in-process test server through the calls a client makes, and checks what a
 * purchase charges, grants, announces and refuses. A typical test signs a new player in, notes
 * balances or an offer, calls buy_shop_items, then compares the wallet, the inventory and the
 * bundle_awarded notifications with what was noted. Two tests skip the player's request and grant
 * rewards straight through the backend's player store. Time-limited offers are reached by moving
 * the server's clock with Skip, so expected dates are fixed values. Item finds an offer in the
 * nested shop content for the tests that need its details.
 */
using System.Text.Json.Nodes;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Content.Records;
using QuillmoorGames.Velk.LocalServer.Progression;
using QuillmoorGames.Velk.LocalServer.Protocol;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class ShopTests : IAsyncDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so a wallet, clock or sold-out offer
    /// changed by one test is not seen by the next.
    /// </summary>
    readonly TestServer host = new();

    public ValueTask DisposeAsync() => host.DisposeAsync();

    [Fact]
    public async Task TwentyPurchasesAtOnceNeverOverspend()
    {
        var player = await host.SignIn();
        var (gems, coins) = (await player.Balance("GEMS"), await player.Balance("COINS"));

        // ToList starts all twenty calls before any is awaited. Left lazy, the query would send
        // new purchases each time it was enumerated.
        var attempts = Enumerable
            .Range(0, 20)
            .Select(_ => player.Call("buy_shop_items", new { Id = "offer_coins_1500" }))
            .ToList();
        // At least one attempt has to fail, so the starting gems must be under 20 * 500 = 10000.
        await Task.WhenAll(attempts).ShouldBeRefused("wallet update rejected negative value");

        // WhenAll ends only once all attempts have ended, even if one failed early, so this count
        // is final.
        var bought = attempts.Count(attempt => attempt.IsCompletedSuccessfully);
        // Whole division gives the number of affordable purchases: 1200 gems would allow 2 and
        // leave 200.
        Assert.Equal(gems / 500, bought);
        Assert.Equal(
            (gems - bought * 500, coins + bought * 1500),
            (await player.Balance("GEMS"), await player.Balance("COINS"))
        );
        // None of the attempts set Notify, so even the successful ones announce nothing.
        Assert.Empty(await player.Notified("bundle_awarded"));
    }

    [Fact]
    public async Task APackSentTwiceIsChargedOnceAndGivesANewCard()
    {
        var player = await host.SignIn();
        var (coins, before) = (await player.Balance("COINS"), await player.Call("get_card_inventory"));
        var purchase = new
        {
            Id = "offer_card_pack",
            Notify = true,
            MetricId = "once",
        };

        await player.Call("buy_shop_items", purchase);
        await player.Call("buy_shop_items", purchase);

        var award = Assert.Single(await player.Notified("bundle_awarded"));
        // Card keys have the form "id:rest", while the inventory is keyed by the id alone. Single
        // also demands that the pack gave exactly one card.
        var cardId = award.At("cards").AsObject().Single().Key.Split(':')[0];
        Assert.Equal((coins - 400, "once"), (await player.Balance("COINS"), award.Text("metric_id")));
        Assert.NotNull((await player.Call("get_card_inventory"))[cardId]);
        // A card the player already had is acceptable only if the award also reports experience
        // gained for it.
        Assert.True(before[cardId] is null || award.At("card_xp_gain_result").Each().Any());
    }

    [Fact]
    public async Task EveryKindOfRewardIsOnOfferAndTold()
    {
        var player = await host.SignIn();
        // One sample item for each reward type found in the catalogue's bundles is enough here.
        var offered = Catalogue.Bundles.Values.SelectMany(bundle => bundle.Items).DistinctBy(item => item.Type);
        // The query is lazy: each item is granted when the assertion at the end enumerates it. A
        // type counts as told when its grant serialises differently from an empty Granted.
        var told = offered.Where(item =>
        {
            var granted = new Granted();
            host.Server.Backend.Players.Change(player.Id, owner => granted = owner.Grant(new Bundle([item])));
            return Json.Write(granted) != Json.Write(new Granted());
        });

        // The first two come only out of packs, and points are for the event that gives them.
        RewardType[] others =
        [
            RewardType.CardTable,
            RewardType.SpecificCardExperience,
            RewardType.ChallengeEventPoints,
        ];
        // Both sides are in ascending enum order, so a type missing from the offers and a type
        // granted silently each show up as a difference.
        Assert.Equal(Enum.GetValues<RewardType>().Except(others), told.Select(item => item.Type).Order());
    }

    [Fact]
    public async Task TheCardsOfAPackAreToldWithTheRarestLast()
    {
        var player = await host.SignIn();
        // Three packs in one claim must produce a single notification, with the packs counted
        // together as 3.
        host.Server.Backend.Players.Change(
            player.Id,
            owner => owner.PayClaim(["grand_pack", "grand_pack", "grand_pack"], new())
        );

        var award = Assert.Single(await player.Notified("bundle_awarded"));
        List<Rarity> told =
        [
            .. award.At("cards").AsObject().Select(card => Catalogue.Characters[card.Key.Split(':')[0]].Rarity),
        ];
        // JSON objects keep the order of their members, so the keys show the order of telling.
        // Equality with the sorted copy means that rarity never falls from one card to the next.
        Assert.Equal(told.Order(), told);
        Assert.Equal(3, (int)award.At("packs/GRAND_PACK"));
    }

    [Fact]
    public async Task APackOfNamedCardsGivesEachOnceAndIsThenSoldOut()
    {
        var player = await host.SignIn();
        var pack = new { Id = "offer_festival_pack", Notify = true };
        // Writes the balance directly, so the purchases below do not depend on the starting gems.
        host.Server.Backend.Players.Use(player.Id, owner => owner.Profile.Wallet["GEMS"] = 2000);

        for (var left = 4; left > 0; left--)
        {
            var offer = Item(await player.CallFor("shop_content", "fetch_shop_items"), pack.Id);
            // The odds list one roll for each card still to be had: 4 before the first purchase, 1
            // before the last.
            Assert.Equal(left, offer.At("gacha_odds/rolls").Each().Count());
            await player.Call("buy_shop_items", pack);
        }

        var cards = (await player.Notified("bundle_awarded")).SelectMany(award => award.At("cards").AsObject());
        // A card given twice would be merged by its key and bring the count below 4.
        Assert.Equal(4, cards.DistinctBy(card => card.Key).Count());
        await player.Call("buy_shop_items", pack).ShouldBeRefused("Failed to purchase item sale has ended");
    }

    [Fact]
    public async Task TheFreePackComesBackTheNextDay()
    {
        var player = await host.SignIn();
        var gift = new { Id = "offer_daily_pack", Notify = true };

        // Reads the shop content that arrives with the purchase itself, so the client learns that
        // the offer is used up without fetching again.
        var soldOut = Item(await player.CallFor("shop_content", "buy_shop_items", gift), gift.Id);
        Assert.Equal(
            (0, "2030-03-31T00:00:00Z"),
            (soldOut.Int("limited_purchase/remaining"), soldOut.Text("limited_purchase/refresh_time"))
        );
        await player.Call("buy_shop_items", gift).ShouldBeRefused("Failed to purchase item sale has ended");
        await player
            .Call("buy_shop_items", new { Id = "offer_corsair" })
            .ShouldBeRefused("Failed to purchase item is not on sale");

        // A full day passes the midnight named in refresh_time, whatever the hour was before.
        host.Skip(TimeSpan.FromDays(1));
        await player.Call("buy_shop_items", gift);
    }

    [Fact]
    public async Task APassBoughtAsItsSeasonEndedIsNotThatOfTheNext()
    {
        var player = await host.SignIn();
        var offer = Item(await player.CallFor("shop_content", "fetch_shop_items"), "SEASON_PASS").At("item");
        // The purchase carries the end time the player was shown. The id stays the same from one
        // season to the next, so only this value tells the two passes apart.
        var purchase = new { Id = offer.Text("id"), EndTime = offer.Text("end_time") };
        var gems = await player.Balance("GEMS");

        host.Skip(TimeSpan.FromHours(37));
        await player.Call("buy_shop_items", purchase).ShouldBeRefused("Failed to purchase item sale has ended");
        Assert.Equal(gems, await player.Balance("GEMS"));
        // The same id with the new season's end time is accepted, which shows that the refusal
        // above came from the old date.
        await player.Call("buy_shop_items", purchase with { EndTime = "2030-05-01T00:00:00Z" });
    }

    [Fact]
    public async Task AQuickUpgradeRaisesTheCardOnItsTile()
    {
        var player = await host.SignIn();
        var item = Item(await player.CallFor("shop_content", "fetch_shop_items"), "quick_upgrades_").At("item");

        var reply = await player.Call("buy_shop_items", new { Id = item.Text("id"), Notify = true });

        // The first entry of the tile's contents is the key of the card to upgrade. Single fails
        // if the update holds it nowhere or in more than one group.
        var card = reply
            .Update("card_inventory")
            .Each()
            .Select(copies => copies[item.Text("contents/0")])
            .Single(copy => copy is not null);
        Assert.Equal((2, item.Text("contents/0")), (card.Int("upgrade_view/level"), item.Text("image_id")));
        Assert.True((bool)reply.At("additional_data/new_visual"));

        var upgrades = await player.CallFor("quick_upgrades", "fetch_shop_items");
        Assert.All(
            upgrades.At("current_upgrades").Each(),
            upgrade => Assert.Equal(1, upgrade.Int("collection_level_gain"))
        );
    }

    /// <summary>
    /// Matches by prefix, so callers can pass a full id or just its fixed start, such as
    /// "quick_upgrades_". Throws if nothing matches.
    /// </summary>
    static JsonNode Item(JsonNode shop, string id) =>
        shop.At("categories")
            .Each()
            .SelectMany(category => category.At("items").Each())
            .First(item => item.Text("item/id").StartsWith(id, StringComparison.Ordinal));
}
