/*
 * Breaks the game off at awkward moments, by killing it or by cutting its socket, and checks that
 * it picks up where it was. Each test notes a value before the break, lets the game find its way
 * back and compares. The match test does so through its local Interrupt, which returns only once
 * the match asks for a move again.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

public class InterruptionTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AMatchGoesOnAfterAnInterruptionInAnyPhase(bool killed)
    {
        using var game = TestGame.AtHub();
        game.StartMatch();

        Interrupt();
        Assert.Equal(GamePhase.Mulligan, game.Match.State.Phase);
        game.Match.EndTurn();

        // Every round is broken off while it is planned, and again in one of the phases that the screen shows next.
        foreach (var phase in (GamePhase?[])[null, GamePhase.Resolution, GamePhase.EndOfTurn, GamePhase.Scoring])
        {
            var match = game.Match;
            var round = match.Round;
            var hand = match.Player.Hand;
            Interrupt();
            // Read anew, so that the comparison is with what the game holds after the break.
            match = game.Match;
            Assert.Equal(round, match.Round);
            Assert.Equal(hand, match.Player.Hand);

            Assert.True(match.Playable is [] || match.PlayACard(), "No card could be dragged.");
            match.Confirm();
            // With a null phase the condition is true at once, so the break follows right after
            // Confirm, while the round is still being planned.
            game.Until(() => phase is null || match.State.Phase == phase);
            Interrupt();
            // Plays on to the next planning request, where the round must have gone up by exactly
            // one, neither repeated nor skipped.
            while (game.Match.Request?.ChooseAction is null)
                game.Match.TakeTurn();
            Assert.Equal(round + 1, game.Match.Round);
        }

        if (killed)
            return;

        game.Match.Retreat();
        Interrupt();
        game.Match.Leave();
        game.UntilRoute(Routes.PostMatch);

        void Interrupt()
        {
            if (killed)
                game.Kill();
            else
                game.CutSocket();
            game.Advance(1);
            game.UntilRoute(Routes.Match, seconds: 60);
            // The connection is looked up on each check, because a kill replaces the services of
            // the game.
            game.Until(() => game.Run(game.Get<INakamaConnection>().Connected.FirstValue()), seconds: 60);
            game.Advance(2);
            game.Match.UntilAsked();
        }
    }

    [Fact]
    public void AKillInTheFirstMomentsKeepsTheKeyToTheAccount()
    {
        using var game = new TestGame();
        // The kill falls after the device id exists but before the game has left its first route.
        game.Until(() => game.Route == Routes.Init && DeviceId() is not null);
        var key = DeviceId();
        game.Kill();
        game.ReachHub();

        Assert.Equal(key, DeviceId());

        string? DeviceId() => game.Get<ILocalGameDataService>().DeviceId;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(20)]
    public void AKillDuringAPurchaseLeavesHoldingsThatAddUp(int framesLater)
    {
        using var game = TestGame.AtHub();
        var (player, before) = (game.PlayerId, game.Profile.Wallet["GEMS"]);
        var shop = game.Get<IShopService>();
        var pass = shop.GetShopItem("SEASON_PASS_1")!.Item;
        // Not awaited, so that the kill can come while the purchase is under way; with 0 frames it
        // follows the call directly.
        shop.PurchaseShopItem(pass, Guid.NewGuid().ToString(), "shop", sequenceId: null).Forget();
        game.Step(framesLater);
        game.Kill();
        new Monkey(game, seed: 0).ReturnToHub();

        var wallet = game.Profile.Wallet;
        Assert.Equal(player, game.PlayerId);
        // Both outcomes are right as long as they are whole. With 600 gems and a price of 500,
        // say, 100 with the pass or 600 without it will pass, and 100 without it will not.
        Assert.Equal(wallet.ContainsKey("SEASON_PASS_1") ? before - pass.Price!.Amount : before, wallet["GEMS"]);
        Assert.Equal(wallet["GEMS"], game.Get<IWalletService>().GetCurrencyAmount("GEMS"));
    }
}
