/*
 * Checks a player's card collection against a running test server: what a new player owns, what
 * packs give, how upgrades and splits work, and how chronicle upgrades spread over the editions of
 * a card. Tests act through the same procedures as a client, and reach into the server's backend
 * where they need to grant a bundle or alter a stored profile. Most checks follow one card, whose
 * instance id has to be looked up while the player still has a single copy of it.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Nakama;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class CardTests : IAsyncDisposable
{
    const string Card = "Card_00001";

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no test sees the players or the
    /// clock of another.
    /// </summary>
    readonly TestServer host = new();

    public ValueTask DisposeAsync() => host.DisposeAsync();

    [Fact]
    public async Task ANewPlayerOwnsOneDeckAndHasRecipesForTheOthers()
    {
        var player = await host.SignIn();
        var inventory = (await player.Call("get_card_inventory")).AsObject();
        // Each deck becomes the list of its card slots, in the order in which the storage listing
        // returns them.
        var decks = (
            await player.Client.ListUsersStorageObjectsAsync(player.Session, "player_decks", player.Id, 100)
        ).Objects.Select(deck => JsonNode.Parse(deck.Value).At("cards").Each().ToList());

        // The client selects the first.
        Assert.Equal([0, 10, 11], decks.Select(slots => slots.Count(slot => !inventory.ContainsKey(slot.Text("id")))));
        // Owning more than one deck's worth leaves something to choose from, and the upper bound
        // of half the collection leaves plenty to find.
        Assert.InRange(inventory.Count, Decks.Size + 1, Catalogue.Collectibles.Count / 2);
    }

    [Fact]
    public async Task PacksFindEveryMissingCardAndOnlyThenGiveExperience()
    {
        var player = await host.SignIn();
        // The grant goes straight to the player's profile, with no purchase and no price.
        Granted Open(string pack) =>
            host.Server.Backend.Players.Use(player.Id, owner => owner.Grant(Catalogue.Bundles[pack]));

        // ToList opens the packs now. Left lazy, they would be opened only when the results are
        // read, after the inventory had been counted.
        var found = Enumerable.Range(0, 400).Select(_ => Open("grand_pack")).ToList();

        Assert.Equal(Catalogue.Collectibles.Count, (await player.Call("get_card_inventory")).AsObject().Count);
        // A count of 1 for each card found means that no pack handed out the same card twice over.
        Assert.All(found.SelectMany(granted => granted.Cards), card => Assert.Equal(1, card.Value));
        // With the collection complete, a further pack can only raise experience, and the next one
        // must list no new cards.
        Assert.All(Open("grand_pack").CardXpGainResult.Values, gain => Assert.True(gain.NextXp > gain.InitialXp));
        Assert.Empty(Open("grand_pack").Cards);
    }

    [Fact]
    public async Task AnUpgradeTakesCoinsAndUnlocksLoreAndACollectionReward()
    {
        var player = await host.SignIn();
        var (coins, card) = (await player.Balance("COINS"), new { card_instance_id = await InstanceOf(player) });
        var reward = new { level_index = 0 };
        // Neither the lore nor the collection reward is open before the first upgrade, and both
        // refusals must leave the coins as they were for the sums below.
        await player.Call("claim_card_lore", card).ShouldBeRefused("locked");
        await player.Call("claim_collection_reward", reward).ShouldBeRefused("not been reached");

        // The request repeats the level and price that the player was shown, so that the server
        // can refuse when either no longer holds. Here a price of 20 is refused as changed, and
        // the same request sent again after success is refused because the card has left level 1.
        var shown = new
        {
            card.card_instance_id,
            level = 1,
            required_currency_cost = 25,
        };
        await player.Call("upgrade_card", shown with { required_currency_cost = 20 }).ShouldBeRefused("changed");
        var reply = await player.Call("upgrade_card", shown);
        await player.Call("upgrade_card", shown).ShouldBeRefused("upgraded since");
        Assert.Equal(2, reply.Update("card_inventory").Int($"{Card}/{card.card_instance_id}/upgrade_view/level"));
        Assert.Equal(
            (coins - 25, 1),
            (reply.Update("wallet").Int("COINS"), reply.Update("collection_level").Int("score"))
        );
        // Without the shown level and price the request gets past those two checks and meets the
        // next one, the card's experience.
        await player.Call("upgrade_card", card).ShouldBeRefused("too little experience");

        Assert.Equal(
            "claimed",
            (await player.CallFor("card_lore", "claim_card_lore", card)).Text($"{Card}/Variant_None/1")
        );
        // Twenty claims at the same time must all succeed, since WhenAll would throw otherwise,
        // yet pay only once: the balance ends at the first amount less 25 for the upgrade plus 50.
        await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => player.Call("claim_collection_reward", reward)));
        Assert.Equal(coins - 25 + 50, await player.Balance("COINS"));
    }

    [Fact]
    public async Task ThePlayersOtherDevicesAreToldWhatOneHasChanged()
    {
        // Signing in twice with one device id gives two sessions of the same player, which stand
        // for two devices.
        var device = $"{Guid.NewGuid()}";
        var (player, other) = (await host.SignIn(device), await host.SignIn(device));
        // The handlers do not run in step with the test, hence queues that can be filled from
        // another thread.
        ConcurrentQueue<IApiNotification> own = [];
        ConcurrentQueue<IApiNotification> others = [];
        var (socket, otherSocket) = (await player.Connect(), await other.Connect());
        socket.ReceivedNotification += own.Enqueue;
        otherSocket.ReceivedNotification += others.Enqueue;

        await player.Call("fetch_shop_items");
        await player.Call("upgrade_card", new { card_instance_id = await InstanceOf(player) });
        // The reply to a ping comes after what was sent earlier on the same socket, so
        // notifications still on their way are in the queues once both have answered.
        await Task.WhenAll(socket.RpcAsync("ping"), otherSocket.RpcAsync("ping"));

        Assert.Empty(own);
        // Exactly one notification for two calls: the upgrade is told to the other device, while
        // fetching the shop is not.
        var told = JsonNode.Parse(Assert.Single(others).Content)!;
        Assert.Equal(
            (await player.Balance("COINS"), 1),
            (told.Update("wallet").Int("COINS"), told.Update("collection_level").Int("score"))
        );
        await Task.WhenAll(socket.CloseAsync(), otherSocket.CloseAsync());
    }

    [Fact]
    public async Task ACardAtTheTopSplitsOnceIntoANewEdition()
    {
        var player = await host.SignIn();
        var card = new { card_instance_id = await InstanceOf(player) };
        // Without editions the card stays a single copy at the top level, and the experience added
        // next is what the split is paid with.
        await player.Call("debug_max_all_cards", new { award_editions = false });
        await player.Call("increase_card_xp", new { card_id = Card, amount = 999999 });

        var reply = await player.Call("upgrade_card", card);

        // The old copy comes first and the new edition second; the checks below rely on that
        // order.
        var copies = reply.Update("card_inventory").At(Card).Each().ToList();
        Assert.Equal(
            (true, false),
            ((bool)copies[0].At("upgrade_view/is_max"), (bool)copies[0].At("upgrade_view/can_split"))
        );
        Assert.Equal(
            (1, reply.Text("additional_data/new_split_base_id")),
            (copies[1].Int("upgrade_view/level"), copies[1].Text("base_id"))
        );
        // The experience left over after the split moves to the new edition, so the old copy has
        // none and a second upgrade of it is refused.
        Assert.Equal((0, true), (copies[0].Int("upgrade_view/xp"), copies[1].Int("upgrade_view/xp") > 0));
        await player.Call("upgrade_card", card).ShouldBeRefused("too little experience");

        // The bundle has the card's own id as its key. Its experience must go to some copy other
        // than the one at the top.
        var granted = host.Server.Backend.Players.Use(player.Id, owner => owner.Grant(Catalogue.Bundles[Card]));
        Assert.NotEqual(card.card_instance_id, Assert.Single(granted.CardXpGainResult).Key);
    }

    [Fact]
    public async Task ACardSplitsIntoEachEditionOnceAndThenLeavesItsExperienceToOthers()
    {
        var player = await host.SignIn();
        // Five calls are more than the two splits need, which shows that further ones add no
        // fourth copy.
        for (var times = 0; times < 5; times++)
            await player.Call("debug_max_all_cards", new { award_editions = true });

        var copies = (await player.Call("get_card_inventory")).At(Card).Each().ToList();
        Assert.Equal(["", "Base_Gilded", "Base_Moonlit"], copies.Select(copy => copy["base_id"]?.ToString() ?? ""));
        Assert.All(copies, copy => Assert.True((bool)copy.At("upgrade_view/is_max")));
        Assert.All(copies, copy => Assert.False((bool)copy.At("upgrade_view/can_split")));

        // The last collectible is granted after the maxing, so it is the one card with room to
        // grow. Experience for the maxed card has to end up there.
        var missing = Catalogue.Collectibles[^1].Id;
        Granted Grant(string bundle) =>
            host.Server.Backend.Players.Use(player.Id, owner => owner.Grant(Catalogue.Bundles[bundle]));
        Assert.Single(Grant(missing).Cards);
        var gain = Assert.Single(Grant(Card).CardXpGainResult).Key;
        Assert.True((await player.Call("get_card_inventory")).At(missing).AsObject().ContainsKey(gain));
    }

    [Fact]
    public async Task ChronicleUpgradesAreBoughtInOrderForEveryEditionAndOnlyOwnedOnesSelected()
    {
        var player = await host.SignIn();
        // Read before any split, because InstanceOf throws once there is more than one copy.
        var card_instance_id = await InstanceOf(player);
        Task<JsonNode> Buy(string id) =>
            player.Call("purchase_chronicle_upgrade", new { card_instance_id, chronicle_upgrade_id = id });
        Task<JsonNode> Select(params string[] ids) =>
            player.Call("select_chronicle_upgrade", new { card_instance_id, chronicle_upgrade_ids = ids });

        Task Split() => player.Call("debug_max_all_cards", new { award_editions = true });

        // The purchase lies between two calls that award editions, so it has to reach editions
        // whichever side of it they were made on.
        await Buy("upgrade_feared").ShouldBeRefused("in order");
        await Split();
        await Buy("upgrade_seasoned");
        await Split();
        // The order is satisfied by now, so the refusal is about the balance, which the price
        // would take below zero.
        await Buy("upgrade_feared").ShouldBeRefused("negative value");
        await Select("upgrade_feared").ShouldBeRefused("Only owned");

        // Selecting nothing clears the choice on the first edition alone: all three own the
        // upgrade, and the other two keep it selected.
        var editions = (await Select()).Update("card_inventory").At(Card).Each().ToList();
        int[] Count(string upgrades) =>
            [.. editions.Select(edition => edition.At($"chronicle_upgrade_state/{upgrades}").Each().Count())];
        Assert.Equal([1, 1, 1], Count("owned_upgrades"));
        Assert.Equal([0, 1, 1], Count("selected_upgrades"));
    }

    [Fact]
    public async Task WhatWasOnceBoughtForOneEditionIsThereForTheOthers()
    {
        var player = await host.SignIn();
        await player.Call("debug_max_all_cards", new { award_editions = true });
        // Runs the work on the editions as they are in the stored profile, so changes made by it
        // are kept for the next call.
        T Use<T>(Func<List<OwnedCard>, T> work) =>
            host.Server.Backend.Players.Use(
                player.Id,
                owner => work([.. owner.Profile.Cards.Values.Where(card => card.CardId == Card)])
            );
        // Written into one edition directly, past the purchase that would have shared it, to get a
        // profile in the older shape.
        Use(editions => editions[0].ChronicleUpgradeState.OwnedUpgrades["upgrade_seasoned"] = true);
        Assert.Equal((0, 0), Use(editions => Counts(editions[1])));

        // Profiles had no version then.
        host.Server.Backend.Database.Execute("UPDATE profiles SET value = json_remove(value, '$.version')");

        // Reading the profile without its version brings it up to date. The edition that had the
        // upgrade keeps its empty selection, while the other receives it both owned and selected.
        Assert.Equal((1, 0), Use(editions => Counts(editions[0])));
        Assert.Equal((1, 1), Use(editions => Counts(editions[1])));

        static (int, int) Counts(OwnedCard card) =>
            (card.ChronicleUpgradeState.OwnedUpgrades.Count, card.ChronicleUpgradeState.SelectedUpgrades.Count);
    }

    [Theory]
    [InlineData("unlock_all_cards")]
    [InlineData("unlock_all_bundles")]
    [InlineData("unlock_all_cosmetics")]
    [InlineData("debug_set_shop_item_availability")]
    [InlineData("complete_all_challenges")]
    [InlineData("force_challenge_reset")]
    [InlineData("force_challenge_expire")]
    public async Task DeveloperProceduresChangeWhatThePlayerSees(string procedure)
    {
        var player = await host.SignIn();
        string[] views = ["get_card_inventory", "get_cosmetics", "fetch_shop_items", "get_user_challenge_events"];
        // Joins four replies and the stored tasks into one text, so a change in any of them
        // counts.
        async Task<string> Seen() =>
            string.Concat<JsonNode>(await Task.WhenAll(views.Select(view => player.Call(view))))
            + await player.Read("player_data", "user_challenge", player.Id);
        var before = await Seen();

        await player.Call(procedure);

        Assert.NotEqual(before, await Seen());
    }

    /// <summary>
    /// Single throws unless the player has exactly one copy of the card.
    /// </summary>
    static async Task<string> InstanceOf(TestPlayer player) =>
        (await player.Call("get_card_inventory")).At(Card).AsObject().Single().Key;
}
