/*
 * Checks buying in the shop: what the player sees at once, what is sent, and what happens when the
 * server refuses or stays silent. The constructor loads the bundles and then stocks four items
 * whose contents refer to them by key. Tests set the server's behaviour through the rig, buy
 * through Buy or PurchaseShopItem, and compare the requests, the remaining stock and the reported
 * errors. Coins can be revealed locally, whereas a pack has to wait for the server.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class ShopTests : IDisposable
{
    readonly FeatureRig rig = new();
    readonly IShopService shop;

    public ShopTests()
    {
        shop = rig.Get<IShopService>();
        rig.Connect();
        rig.LoadBundles(
            """
{
  "80": {"items":[{"type":"currency","id":"COINS","count":80}]},
  "40": {"items":[{"type":"currency","id":"COINS","count":40}]},
  "pack": {"items":[{"type":"pack","id":"basic","count":1}]}
}
"""
        );
        // These stand for 80, 160 and 120 coins and one pack. The 120 are sold out, and 999 gems
        // are more than the rig's player has.
        Stock(
            """
{"item":{"id":"small","contents":["80"],"price":{"id":"GEMS","amount":10}},"limited_purchase":{"remaining":3}},
{"item":{"id":"large","contents":["80","80"],"price":{"id":"GEMS","amount":999}}},
{"item":{"id":"gone","contents":["80","40"]},"limited_purchase":{"remaining":0}},
{"item":{"id":"pack","contents":["pack"]}}
"""
        );
    }

    public void Dispose() => rig.Dispose();

    [Fact]
    public void APurchaseIsRevealedAtOnceAndTakenBackIfItIsRefused()
    {
        rig.Refuse("buy_shop_items");

        var purchase = shop.PurchaseShopItem(shop.GetShopItem("small")!.Item, null, null, null);
        // No frame has passed and the refusal is not in yet, but the purchase is complete, its
        // screen is open and the stock is down from 3 to 2. The steps below let the refusal
        // arrive, which restores the 3 and fetches the cards again.
        Assert.True(purchase.IsCompleted);
        Assert.Equal(["/gacha-rewards"], rig.PushedRoutes);
        Assert.Equal(2, shop.GetShopItem("small")?.LimitedPurchase?.Remaining);
        rig.Step(5);

        // Notify is false because the client has already revealed the reward. The absent
        // transaction id is left out rather than sent as null.
        Assert.Matches(
            """^{"Id":"small","Notify":false,"MetricId":"[-0-9a-f]{36}"}$""",
            rig.Sent("buy_shop_items").Single()
        );
        Assert.Equal(3, shop.GetShopItem("small")?.LimitedPurchase?.Remaining);
        Assert.Single(rig.Sent("get_card_inventory"));
        Assert.Equal(["refused"], rig.ReportedErrors);
    }

    [Fact]
    public void WhatWasBoughtStaysSoldWhileAnEarlierPurchaseIsAnswered()
    {
        const string Stocked = """
{"item":{"id":"first","contents":["80"]},"limited_purchase":{"remaining":1}},
{"item":{"id":"second","contents":["40"]},"limited_purchase":{"remaining":1}}
""";
        Stock(Stocked);
        rig.Answer(
            "buy_shop_items",
            () =>
            {
                // Only the first request is answered, so the purchase of the second item stays
                // open. The Replace matches just the first item, as the second has no comma after
                // it. The answer therefore still lists the second with 1 left, and the shop must
                // go on showing 0.
                rig.Silence("buy_shop_items");
                return FeatureRig.Envelope("shop_content", ShopOf(Stocked.Replace("1}},", "0}},")));
            }
        );

        Buy("first");
        Buy("second");
        rig.Advance(1);

        Assert.Equal(2, rig.Sent("buy_shop_items").Count);
        Assert.Equal(0, shop.GetShopItem("second")?.LimitedPurchase?.Remaining);
    }

    /// <summary>
    /// Repeats must have the same body, or the server could not tell them from new purchases. Only
    /// a pack kept waiting for 35 seconds is told of the delay; the coins of small were revealed at
    /// once. The count must lie between 2 and the number of silent seconds, so requests are
    /// repeated but not sent in a flood.
    /// </summary>
    [Theory]
    [InlineData("small", 35)]
    [InlineData("pack", 5)]
    [InlineData("pack", 35, "no_answer_yet")]
    public void APurchaseWithoutAnAnswerIsRepeatedAsTheSameTransaction(string id, int seconds, params string[] told)
    {
        rig.Silence("buy_shop_items");
        var purchase = shop.PurchaseShopItem(shop.GetShopItem(id)!.Item, "T1", null, null);
        rig.Advance(seconds);
        rig.Answer("buy_shop_items", "{}");
        rig.Advance(5);
        rig.Run(purchase);

        Assert.InRange(rig.Sent("buy_shop_items").Count, 2, seconds);
        Assert.Single(rig.Sent("buy_shop_items").Distinct());
        Assert.Contains("\"TransactionId\":\"T1\"", rig.Sent("buy_shop_items")[0]);
        Assert.NotEmpty(rig.Sent("get_card_inventory"));
        Assert.Equal(told, rig.ReportedErrors);
    }

    [Fact]
    public void ALateRefusalIsToldOnceHoweverOftenThePackWasAskedFor()
    {
        rig.Silence("buy_shop_items");
        var first = shop.PurchaseShopItem(shop.GetShopItem("pack")!.Item, null, null, null);
        rig.Advance(10);
        Buy("pack");
        Assert.Empty(rig.ReportedErrors);
        rig.Advance(15);
        rig.Run(first);
        // The third request for the pack while the first is still unanswered. Two notes about the
        // delay may result, but the refusal that follows is reported once.
        Buy("pack");

        rig.Refuse("buy_shop_items");
        rig.Advance(5);
        Assert.Equal(["no_answer_yet", "no_answer_yet", "refused"], rig.ReportedErrors);
    }

    [Theory]
    [InlineData("small", false, "no_connection")]
    [InlineData("large", true, "not_enough_funds")]
    public void APurchaseThatCannotBeAppliedIsNotSent(string id, bool connected, string error)
    {
        rig.Connected.Value = connected;
        Buy(id);

        Assert.Empty(rig.Sent("buy_shop_items"));
        Assert.Equal([error], rig.ReportedErrors);
    }

    [Fact]
    public void APackIsLeftToTheServer()
    {
        Buy("pack");

        Assert.Contains("\"Notify\":true", rig.Sent("buy_shop_items").Single());
        Assert.Empty(rig.PushedRoutes);
    }

    /// <summary>
    /// A need of 80 is met exactly by small. For 100 the closest would be the 120 of gone, but it
    /// is sold out, so large is offered although its price is out of reach. Nothing covers 161.
    /// </summary>
    [Theory]
    [InlineData(80, "small", 80)]
    [InlineData(100, "large", 160)]
    [InlineData(161, null, 0)]
    public void TheSmallestPackInStockThatCoversTheNeedIsOffered(int needed, string? id, int amount) =>
        Assert.Equal((id, amount), (shop.FindBestFittingPack("COINS", needed, out var awarded)?.Item.Id, awarded));

    /// <summary>
    /// Stock also answers the refetch with the same past time, so each answer would call for
    /// another fetch at once. The second must wait: one request after 25 seconds, two after 35.
    /// </summary>
    [Fact]
    public void ARestockTimeThatStaysInThePastIsRetriedSlowly()
    {
        Stock(
            """{"item":{"id":"free","price":{"amount":0}},"limited_purchase":{"remaining":1,"refresh_time":"2001-01-01T00:00:00Z"}}"""
        );
        Assert.Equal(1, rig.Badge("free_pack"));

        rig.Advance(25);
        Assert.Single(rig.Sent("fetch_shop_items"));
        rig.Advance(10);
        Assert.Equal(2, rig.Sent("fetch_shop_items").Count);
    }

    [Theory]
    [InlineData("velk:/shop")]
    [InlineData("velk:/shop/not-enough-currency")]
    public void AShortWalletOpensTheDialogOverTheCurrentScreen(string current)
    {
        Stub.For(rig.Get<INavigationService>()).Answer("GetCurrentHistoryState", _ => new HistoryState(new(current)));
        var checks = rig.Get<INotEnoughCurrencyService>();

        Assert.False(checks.CanAffordPurchase("GEMS", 5, itemToBuy: null, null));
        Assert.True(checks.CanAffordCardUpgrade("GEMS", 0, null));
        Assert.False(checks.CanAffordCardUpgrade("GEMS", 5, null));
        // Two of the checks fail, but just one dialog may be pushed, even if it is the current
        // screen.
        Assert.Equal(["velk:/shop/not-enough-currency"], rig.PushedRoutes);
    }

    static string ShopOf(string items) => $$"""{"categories":[{"item_style":"narrow","items":[{{items}}]}]}""";

    /// <summary>
    /// Sets the answer for later fetches as well as the present content, so that a refetch does not
    /// change the stock under a test.
    /// </summary>
    void Stock(string items)
    {
        rig.Answer("fetch_shop_items", FeatureRig.Envelope("shop_content", ShopOf(items)));
        rig.Update("shop_content", ShopOf(items));
    }

    void Buy(string id) => rig.Run(shop.PurchaseShopItem(shop.GetShopItem(id)?.Item, null, null, null));
}
