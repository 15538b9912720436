/*
 * Takes the connection away for long enough that the player sees it, and checks what can be done
 * meanwhile and afterwards. GoOffline and GoOnline work on the client through a static switch and
 * leave the server and its matches running, whereas StopServer and StopServerAndMatches take away
 * the other side. MeetAFriend sets up a match with a second player, who can end it while the first
 * is away. Tests that stop the server have to start it again before they wait for the connection.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>Losses of the connection that last long enough for the player to see them.</summary>
public sealed class OutageTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub(new() { Seed = 1 });

    public void Dispose()
    {
        // The switch is static and outlives the game, so left on it would keep the next test
        // offline.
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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlayerWhoStopsWaitingFindsTheMatchAgainFromTheHub(bool fromItsPlace)
    {
        // One turn is passed and a card placed first, so that there are a hand, a round and a plan
        // to find again.
        game.StartMatch().EndTurn();
        Assert.True(game.Match.PlayACard());
        var (round, hand, planned) = (game.Match.Round, game.Match.Player.Hand, game.Match.Model.Actions);
        GoOffline();
        game.UntilShown("Stop waiting", seconds: 15);
        game.Click("Stop waiting");
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("outage/hub-offline");

        GoOnline();
        game.UntilShown("Rejoin");
        // The tutorial would start another match, so it must be refused while this one can be
        // rejoined.
        game.Open(Routes.Settings);
        game.Click("Replay the tutorial"); // It would end the match.
        game.UntilShown("You are still in another match");
        game.Click("OK");
        // Rejoin must also work with the drawer of a location open, not only from the bare hub.
        if (fromItsPlace)
            game.OpenLocationDrawer("The Exchange");
        game.Screenshot("outage/rejoin");
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        var match = game.Match.UntilAsked();

        Assert.Equal(round, match.Round);
        Assert.Equal(hand, match.Player.Hand);
        // The card placed before the outage must still be planned, and not merely be back in the
        // hand.
        Assert.Equal(planned, match.Model.Actions);
        match.EndTurn();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMatchThatEndsBehindThePlayersBackShowsItsResultAndDoesNotBarTheNext(bool whileOffline)
    {
        using var friend = MeetAFriend();
        GoOffline();
        game.UntilShown("Stop waiting", seconds: 15);
        // Either the game gives up by itself and its notice stays open, or the player stops
        // waiting, goes online and is on another screen when the match ends.
        if (whileOffline)
        {
            game.UntilShown("Connection failed", seconds: 20);
        }
        else
        {
            game.Click("Stop waiting");
            game.UntilRoute(Routes.Frontend);
            GoOnline();
            game.Click("Duel");
            game.UntilRoute(Routes.PrivateGame);
        }

        // The rival ends the match while the player is out of it, so the result can only be
        // learned afterwards.
        friend.Retreat();
        friend.Leave();
        game.Advance(2);
        if (whileOffline)
        {
            GoOnline();
            game.Advance(20);
            // The result has to wait until the notice about the connection is closed.
            Assert.Equal(Routes.Frontend, game.Route);
            game.Screenshot("outage/notice-before-result");
            game.Click("OK");
        }
        else
        {
            // The result does not break in on another screen either; it comes once the player is
            // back in the hub.
            Assert.Equal(Routes.PrivateGame, game.Route);
            game.Escape();
        }

        game.UntilShown("Your rival retreated");
        // No second notice may lie over the result.
        Assert.False(game.CanClick("OK"));
        game.ContinueToHub();
        Assert.False(game.StartMatch().IsOver);
    }

    [Fact]
    public void WhoeverCameToTheMatchSecondReturnsToItToo()
    {
        using var friend = MeetAFriend(friendWaits: true);
        GoOffline();
        // Stop waiting is not pressed here, so the game has to give up by itself.
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Click("OK");

        GoOnline();
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked().EndTurn();
    }

    [Fact]
    public void AMatchThatEndedMeanwhileIsPlayedOutFromItsReplayAndPaid()
    {
        // A replay shows no player's own earnings.
        game.ExpectError("Card xp changes were missing");
        using var friend = MeetAFriend();
        var coins = Coins();
        GoOffline();
        // The rival ends the match during the outage and the player is back soon after, without
        // having left the match screen.
        friend.Retreat();
        friend.Leave();
        game.Advance(2);
        GoOnline();

        game.UntilShown("Your rival retreated", seconds: 60);
        game.Match.Leave();
        game.Until(() => game.Route != Routes.Match);
        // The seed has no effect on the way back; it only names the screenshot if that fails.
        new Monkey(game, seed: 0).ReturnToHub();
        // The exact sum is left open; what counts is that the match was paid at all.
        Assert.True(Coins() > coins);
        Assert.False(game.StartMatch().IsOver);

        int Coins() => game.Get<IWalletService>().GetCurrencyAmount("COINS");
    }

    [Fact]
    public void AMatchThatIsGoneMakesWayForANewOne()
    {
        game.ExpectError("");
        game.StartMatch();
        // The matches go with the server, so once it is back there is nothing to rejoin and the
        // hub has to offer Play.
        game.StopServerAndMatches();
        game.UntilShown("Connection failed", seconds: 60);
        game.Advance(1);
        game.Screenshot("outage/gave-up");
        game.Click("OK");
        game.UntilRoute(Routes.Frontend);

        Assert.True(game.Shows("No connection"));
        game.StartServer();
        game.UntilShown("Play");
        game.StartMatch().EndTurn();
    }

    [Fact]
    public void ASearchThatLosesTheConnectionEndsInTheHubAndCanBeRepeated()
    {
        game.ExpectError("");
        game.Click("Play");
        game.UntilShown("Waiting for a rival");
        game.StopServer();
        // Either notice will do, as both end the search and are closed with OK.
        game.Until(() => game.Shows("No match made") || game.Shows("Connection failed"), seconds: 60);
        game.Click("OK");
        game.UntilRoute(Routes.Frontend);

        game.StartServer();
        // The switch was never set here, so this only waits until the client has connected again.
        GoOnline();
        game.StartMatch();
    }

    [Fact]
    public void ASearchThatLosesItsMatchGoesOnWithoutIt()
    {
        game.ExpectError(nameof(FakeDisconnection));
        // Strikes between finding the match and joining it. The switch is set before the
        // connections are closed, so that the client cannot slip back in at once.
        game.Get<INakamaConnection>().BeforeMatchJoin += _ =>
        {
            NakamaConnection.ForceDisconnection.Value = true;
            game.Server.Backend.Connections.CloseAll();
        };
        game.Click("Play");
        // The switch doubles as the sign that the handler has run.
        game.Until(() => NakamaConnection.ForceDisconnection.Value);
        // The match that was lost must be forgotten, and the screen must show the search again
        // rather than an error.
        game.Until(() => game.Get<ITrainingService>().TrainingGameCreated.Current() is null, seconds: 5);
        game.UntilShown("Waiting for a rival", seconds: 1);
    }

    [Fact]
    public void ScreensThatWereOpenedOfflineWorkOnceTheServerIsBack()
    {
        (string Tab, string Route)[] tabs =
        [
            ("Shop", Routes.Shop),
            ("Cards", Routes.CardCollection),
            ("Season", Routes.SeasonPass),
            ("News", Routes.News),
            ("City", Routes.Frontend),
            ("Tasks", Routes.DailyTasks),
        ];
        game.ExpectError("");
        game.StopServer();
        // All tabs are opened offline before any is tried again, so a screen that remembers its
        // failure is caught in the second round.
        foreach (var (tab, _) in tabs)
        {
            game.Click(tab);
            game.Advance(3);
            // A tab may raise several notices in turn, and each has to name the connection as the
            // cause.
            while (game.CanClick("OK"))
            {
                Assert.True(game.Shows("Connection failed"), $"{tab} blames something else.");
                game.Click("OK");
                game.Advance(1);
            }
        }

        game.StartServer();
        GoOnline();
        new Monkey(game, seed: 0).ReturnToHub();
        foreach (var (tab, route) in tabs)
        {
            game.Click(tab);
            game.UntilRoute(route);
        }
    }

    [Fact]
    public void AServerThatStaysAwayRestartsTheGame()
    {
        game.ExpectError("");
        game.StopServer();
        game.Until(() => game.CanClick("OK"), seconds: 330);
        // Started before OK is pressed, so that the restart finds a server.
        game.StartServer();
        game.Click("OK");
        // Leaving the hub shows that the game did start over; without this wait, the old hub could
        // be taken for the new one.
        game.Until(() => game.Route != Routes.Frontend);
        game.ReachHub();
    }

    /// <summary>
    /// Returns with both players in the match and a move asked of this one. The caller owns the
    /// friend and disposes of it; friendWaits decides which of the two searches first.
    /// </summary>
    Friend MeetAFriend(bool friendWaits = false)
    {
        var friend = new Friend(game);
        var search = new MatchMakingOptions(
            GameMode.Ranked,
            game.Get<IDeckService>().GetSelectedDeckId()!,
            new(),
            MatchMakingOptions.HostileTakeover
        );
        if (friendWaits)
            friend.Search(search);
        game.Get<INavigationService>().OpenMatchmaking(search);
        // Gives the player's search time to be under way before the friend's, so that the order is
        // certain.
        game.Advance(2);
        if (!friendWaits)
            friend.Search(search);
        friend.Join();
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked();
        return friend;
    }

    void GoOffline()
    {
        // The session may end meanwhile, and cannot be renewed.
        game.ExpectError(nameof(FakeDisconnection));
        // Set before the disconnection, or the client could connect again straight away.
        NakamaConnection.ForceDisconnection.Value = true;
        game.Run(game.Get<NakamaConnection>().Disconnect());
    }

    void GoOnline()
    {
        NakamaConnection.ForceDisconnection.Value = false;
        // Clearing the switch does not connect by itself, so callers get control back only once
        // the client has done so and has had 2 seconds to catch up.
        game.Until(() => game.Get<INakamaConnection>().Connected.Current(), seconds: 30);
        game.Advance(2);
    }
}
