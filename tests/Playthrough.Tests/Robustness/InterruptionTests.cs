using QuillmoorGames.Velk.Game.Frontend;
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
        Assert.Equal(Game.Match.State.GamePhase.Mulligan, game.Match.State.Phase);
        game.Match.EndTurn();

        // Each round is broken off a little later: as the turn is sent, during the reveal, and during the scoring.
        foreach (var delay in (double[])[0, 1.5, 4, 7])
        {
            var match = game.Match;
            var round = match.Round;
            var hand = match.Player.Hand;
            Interrupt();
            match = game.Match;
            Assert.Equal(round, match.Round);
            Assert.Equal(hand, match.Player.Hand);

            Assert.True(match.Playable is [] || match.PlayACard(), "No card could be dragged.");
            match.Confirm();
            game.Advance(delay);
            Interrupt();
            while (game.Match.Request?.ChooseAction is null)
                game.Match.TakeTurn();
            Assert.Equal(round + 1, game.Match.Round);
        }

        void Interrupt()
        {
            if (killed)
                game.Kill();
            else
                game.CutSocket();
            game.Advance(1);
            game.UntilRoute(Routes.Match, seconds: 60);
            game.Until(() => game.Run(game.Get<INakamaConnection>().Connected.FirstValue()), seconds: 60);
            game.Advance(2);
            game.Match.UntilAsked();
        }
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
        shop.PurchaseShopItem(pass, Guid.NewGuid().ToString(), "shop", sequenceId: null).Forget();
        game.Step(framesLater);
        game.Kill();
        new Monkey(game, seed: 0).ReturnToHub();

        var wallet = game.Profile.Wallet;
        Assert.Equal(player, game.PlayerId);
        Assert.Equal(wallet.ContainsKey("SEASON_PASS_1") ? before - pass.Price!.Amount : before, wallet["GEMS"]);
        Assert.Equal(wallet["GEMS"], game.Get<IWalletService>().GetCurrencyAmount("GEMS"));
    }
}
