using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>Players who go on while the server takes its time end up where they went, and with what they asked for.</summary>
public sealed class SlowLineTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub(new() { Line = true });

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(4)]
    public void AChronicleLevelWaitsForAPlayerWhoHasGoneToTheShop(double seconds)
    {
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Line!.Delay = TimeSpan.FromSeconds(0.75);
        game.Click("Play level 1");
        game.Advance(seconds);
        game.Click("Back");
        game.UntilRoute(Routes.Frontend);
        game.Click("Shop");
        for (var waited = 0; waited < 20; waited++)
        {
            game.Advance(1);
            Assert.Equal(Routes.Shop, game.Route);
        }

        game.Click("City");
        game.UntilRoute(Routes.Frontend);
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match, seconds: 60);
        game.Match.UntilAsked();
        Assert.Empty(game.Profile.Chronicle.Strikes);
    }

    [Fact]
    public void ADialogOverTheChronicleDoesNotKeepItsLevelFromOpening()
    {
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Line!.Delay = TimeSpan.FromSeconds(0.75);
        game.Click("Play level 1");
        game.Open(Routes.Settings, new() { [Consts.NavigationParams.IsPopup] = true });
        game.UntilRoute(Routes.Match, seconds: 60);
    }

    [Fact]
    public void ANewCardOpensAtOnceAndIsMarkedMeanwhile()
    {
        game.OpenCollection();
        var id = game.Tile(0).Model!.CardInstanceId!;
        game.ChangePlayer(player => player.Profile.Cards[id].IsViewed = false);
        game.Advance(1);
        game.Line!.Delay = TimeSpan.FromSeconds(3);

        game.Click(game.Tile(0));
        game.Advance(1);
        Assert.Equal((Routes.CardInstance + id, true), (game.Route, game.LargeCard.Model!.Show));
        game.Until(() => game.Profile.Cards[id].IsViewed);
    }
}
