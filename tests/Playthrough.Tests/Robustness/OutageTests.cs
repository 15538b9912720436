using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>Losses of the connection that last long enough for the player to see them.</summary>
public sealed class OutageTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub(new() { Seed = 1 });

    public void Dispose()
    {
        NakamaConnection.ForceDisconnection.Value = false;
        game.Dispose();
    }

    [Fact]
    public void TheOverlayCoversAMatchUntilTheConnectionIsBack()
    {
        game.StartMatch();
        GoOffline();
        game.UntilShown("Stop waiting", seconds: 15);
        game.Advance(1);
        game.Screenshot("outage/overlay");

        GoOnline();
        game.Until(() => !game.Shows("Stop waiting"));
        game.Match.EndTurn();
    }

    [Fact]
    public void APlayerWhoStopsWaitingFindsTheMatchAgainFromTheHub()
    {
        game.StartMatch().EndTurn();
        var (round, hand) = (game.Match.Round, game.Match.Player.Hand);
        GoOffline();
        game.UntilShown("Stop waiting", seconds: 15);
        game.Click("Stop waiting");
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("outage/hub-offline");

        GoOnline();
        game.Screenshot("outage/hub-online");
        var match = game.StartMatch();

        Assert.Equal(round, match.Round);
        Assert.Equal(hand, match.Player.Hand);
        match.EndTurn();
    }

    [Fact]
    public void AMatchThatWentDownWithItsServerMakesWayForANewOne()
    {
        game.ExpectError("");
        game.StartMatch();
        game.StopServer();
        game.UntilShown("No connection", seconds: 60);
        game.Advance(1);
        game.Screenshot("outage/gave-up");
        game.Click("OK");
        game.UntilRoute(Routes.Frontend);

        game.StartServer();
        GoOnline();
        game.Screenshot("outage/match-gone");
        game.Click("OK");
        game.UntilRoute(Routes.Frontend);
        game.StartMatch().EndTurn();
    }

    [Fact]
    public void ASearchThatLosesTheConnectionEndsInTheHubAndCanBeRepeated()
    {
        game.ExpectError("");
        game.Click("Play");
        game.UntilShown("Finding a rival");
        game.StopServer();
        game.Until(() => game.CanClick("OK"), seconds: 60);
        game.Screenshot("outage/search");
        game.Click("OK");
        game.UntilRoute(Routes.Frontend);

        game.StartServer();
        GoOnline();
        game.Screenshot("outage/search-back");
        game.StartMatch();
    }

    [Fact]
    public void AServerThatStaysAwayRestartsTheGame()
    {
        game.ExpectError("");
        game.StopServer();
        game.Until(() => game.CanClick("OK"), seconds: 330);
        game.Screenshot("outage/five-minutes");
        game.StartServer();
        game.Click("OK");
        game.Until(() => game.Route != Routes.Frontend);
        game.ReachHub();
    }

    void GoOffline()
    {
        NakamaConnection.ForceDisconnection.Value = true;
        game.CutSocket();
    }

    void GoOnline()
    {
        NakamaConnection.ForceDisconnection.Value = false;
        game.Until(() => game.Get<INakamaConnection>().Connected.Current(), seconds: 30);
        game.Advance(2);
    }
}
