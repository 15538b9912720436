/*
 * Buys, upgrades, edits, renames and equips while the line misbehaves, then checks that each
 * change took effect once. Most of it runs through During, which sets a fault, acts, waits, mends
 * the line, waits again and has AssertBothSidesAgree compare the server's profile with the
 * client's services. Tests that take a Fault run once for each of its values. The other two set
 * the line themselves, because they are about the order of two changes and not about a single one.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>What a player changes while the line is bad is changed once, and both sides agree on it afterwards.</summary>
public sealed class LostAnswerTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each case, so no wallet, deck or line state
    /// passes from one to the next.
    /// </summary>
    readonly TestGame game = TestGame.AtHub(new() { Line = true });

    public LostAnswerTests()
    {
        // Which of these errors appears depends on the fault, so the list covers them all for
        // every test.
        game.ExpectError("The server gave no answer");
        game.ExpectError("The socket returned an error");
        game.ExpectError("version check failed");
        game.ExpectError("The request timed out");
        game.ExpectError("Unknown network error");
    }

    /// <summary>
    /// How the line behaves while a change is made; During turns each value into a state and a
    /// delay, and Cut also breaks the line after the action.
    /// </summary>
    public enum Fault
    {
        ReplyLost,
        Silent,
        Late,
        Cut,
        Gateway,
    }

    public static TheoryData<Fault> Faults => [.. Enum.GetValues<Fault>()];

    public void Dispose() => game.Dispose();

    [Theory]
    [MemberData(nameof(Faults))]
    public void PurchasesAreChargedOnce(Fault fault)
    {
        // Fixed balances allow exact sums below, whatever a new player starts with.
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Wallet["GEMS"]) = (900, 600));
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);

        Buy("offer_coins_150");
        // 150 coins for 60 gems: 900 + 150 = 1050 and 600 - 60 = 540. A purchase carried out twice
        // would leave 1200 and 480.
        Assert.Equal((1050, 540), (game.Profile.Wallet["COINS"], game.Profile.Wallet["GEMS"]));

        Buy("offer_card_pack");
        // The pack costs 400 of the 1050 coins.
        Assert.Equal(650, game.Profile.Wallet["COINS"]);

        var upgrades = Levels();
        Buy("quick_upgrades_");
        // The levels are summed over all cards, so it does not matter which card the offer
        // upgrades.
        Assert.Equal(upgrades + 1, Levels());

        void Buy(string itemId)
        {
            // Opens the offer by the start of its id, which is enough where the rest varies.
            // Nothing is bought until the second button is clicked inside During.
            game.Click(
                game.View<ShopScreenViewModel>()
                    .GetComponentsInChildren<ShopItemViewModel>()
                    .First(tile => tile.Model!.ShopItemId!.StartsWith(itemId, StringComparison.Ordinal))
                    .buyButton
            );
            var buy = game.BuyButton;
            game.Advance(1);
            During(fault, itemId, () => game.Click(buy));
            game.SitThroughRewards();
            game.UntilRoute(Routes.Shop);
        }

        int Levels() => game.Profile.Cards.Values.Sum(card => card.Level);
    }

    [Theory]
    [MemberData(nameof(Faults))]
    public void AnUpgradeAndADeckAreKept(Fault fault)
    {
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        // Gives the card the experience for an upgrade, which then costs 25 coins and ends at
        // level 2. Doing it twice would show in either number.
        game.ChangePlayer(player => player.Profile.Cards[id].Xp = 50);
        var coins = game.Profile.Wallet["COINS"];
        game.Choose(game.Tile(0));
        game.Choose(game.LargeCard.upgradeModeButton);
        During(fault, "upgrade", () => game.Click(game.LargeCard.upgradeCardButton!.button));
        Assert.Equal((2, coins - 25), (game.Profile.Cards[id].Level, game.Profile.Wallet["COINS"]));

        game.Click(game.LargeCard.cardUpgradeCompleteButton);
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(4);
        game.Click("Back");
        game.UntilRoute(Routes.CardInstance + id);
        game.Advance(1);
        game.Escape();
        var deck = game.Shelf[0].Model!.DeckId;
        // Two saves in a row, expecting 14 cards and then 13, so that the second follows one whose
        // answer may have been lost.
        for (var cards = 14; cards > 12; cards--)
        {
            game.Choose(game.Shelf[0]);
            game.Hold(game.DeckPlaces[0], 0.5);
            During(fault, "deck", () => game.Click("Done"));
            Assert.Equal(cards, game.Get<IDeckService>().GetDeckByKey(deck)!.Cards.Count);
        }

        game.RestartToHub();
        Assert.Equal(13, game.Get<IDeckService>().GetDeckByKey(deck)!.Cards.Count);
    }

    [Fact]
    public void TheLastNameCountsAndNoneLeadsBackFromWhereThePlayerWent()
    {
        game.ExpectError("The connection was given up");
        game.Open(Routes.Shop);
        // Only the first name meets the silent line. The first pass sets it back to Working at its
        // end, so the second name goes out normally while the first may still be tried again.
        game.Line!.State = LineState.Silent;
        foreach (var name in new[] { "Quay Rat", "Harbour Cat" })
        {
            game.Open(Routes.ChangeName);
            game.Type(name);
            game.Click("Save");
            game.UntilShown("Saving your name");
            // Leaves while the name is being saved, which must lead back to the shop that was open
            // before.
            game.PressKey(Key.Escape);
            game.UntilRoute(Routes.Shop);
            game.Line.State = LineState.Working;
        }

        // Time for a late repeat of the first name to do its harm; neither the name nor the route
        // may change because of it.
        game.Advance(25);
        var account = game.Get<INakamaConnection>().Account.Current();
        Assert.Equal(("Harbour Cat", Routes.Shop), (account?.User.DisplayName, game.Route));
    }

    [Fact]
    public void AChoiceThatIsSentAgainDoesNotUndoALaterOne()
    {
        var cosmetics = game.Get<ICosmeticsService>();
        string[] titles = [.. cosmetics.Cosmetics.Current()!.Get(CosmeticType.Title).Keys.Take(2)];
        game.ChangePlayer(player => player.Profile.Cosmetics.UnionWith(titles));

        // The first choice loses its reply and so may be sent again after the second, which goes
        // out on a working line.
        game.Line!.State = LineState.LosingReplies;
        cosmetics.EquipCosmetic(CosmeticType.Title, titles[0]);
        game.Advance(1);
        game.Line.State = LineState.Working;
        cosmetics.EquipCosmetic(CosmeticType.Title, titles[1]);
        List<bool> shown = [];
        // Watched only from the second choice on, so a single false means that the older title
        // showed again, even if it was put right later.
        using var watch = cosmetics.OnEquippedChanged.Subscribe(worn =>
            shown.Add(worn.IsEquipped(CosmeticType.Title, titles[1]))
        );
        game.Advance(35);
        Assert.Contains(titles[1], game.Profile.Equipped.Values);
        Assert.DoesNotContain(false, shown);
    }

    /// <summary>Does something on a bad line, which mends after a while, and compares what both sides then hold.</summary>
    void During(Fault fault, string what, Action act)
    {
        // The first three faults change the state of the line and have no delay. Late and Cut
        // leave it working but slow, by 4 and 0.2 seconds.
        var line = game.Line!;
        (line.State, line.Delay) = fault switch
        {
            Fault.ReplyLost => (LineState.LosingReplies, default),
            Fault.Silent => (LineState.Silent, default),
            Fault.Gateway => (LineState.BadGateway, default),
            Fault.Late => (LineState.Working, TimeSpan.FromSeconds(4)),
            _ => (LineState.Working, TimeSpan.FromSeconds(0.2)),
        };
        act();
        game.Advance(0.3);
        // The cut comes 0.3 seconds after the action, just beyond the delay of 0.2 seconds, so
        // that something is already on its way.
        if (fault == Fault.Cut)
            line.Cut();

        // Longer than the 4 seconds of Late, so its answers can arrive while the fault still
        // lasts.
        game.Advance(5);
        game.Screenshot($"lost-answer/{what}-{fault}");
        (line.State, line.Delay) = (LineState.Working, default);
        // Leaves room for requests to time out and be repeated before the two sides are compared.
        game.Advance(35);
        game.Screenshot($"lost-answer/{what}-{fault}-over");
        AssertBothSidesAgree();
    }

    void AssertBothSidesAgree()
    {
        var profile = game.Profile;
        // Both are sorted by key, since the order of entries in a dictionary means nothing.
        Assert.Equal(
            profile.Wallet.OrderBy(entry => entry.Key),
            game.Run(game.Get<IWalletService>().Wallet.FirstValue()).OrderBy(entry => entry.Key)
        );
        // The client groups its copies by card and the server lists them by instance, so the
        // groups are flattened and both become sorted triples of id, level and experience.
        Assert.Equal(
            profile.Cards.Select(card => (card.Key, card.Value.Level, card.Value.Xp)).Order(),
            game.Get<ICardCollectionService>()
                .GetOwnedCards()
                .Values.SelectMany(copies => copies)
                .Select(copy => (copy.Key, copy.Value.UpgradeView!.Level, copy.Value.UpgradeView.Xp))
                .Order()
        );
    }
}
