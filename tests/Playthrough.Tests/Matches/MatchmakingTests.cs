/*
 * Plays through the ways a search for a match can begin, end or fail, by clicks, keys and calls to
 * the game's own services, and checks the route or text that follows. A test sets up its own game,
 * usually at the hub, and opens the search with the Play button or through Search, which returns
 * once the search screen is up. Where a rival is needed, a Friend searches on the same server and
 * then joins. Other tests intercept a server procedure to count, replace or delay its answer, and
 * CancelBeforeTheAnswer runs inside such an interception.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MatchmakingTests
{
    const string Ranked = "ranked";

    /// <summary>
    /// Leaves the search once by the button and once by Escape, since both ways out have to
    /// withdraw it from the server.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASearchThatIsLeftKeepsNoTicket(bool byButton)
    {
        using var game = TestGame.AtHub();
        // Declared after the game, so it is disposed before the game it plays against.
        using var friend = new Friend(game);
        game.Click("Play");
        game.UntilShown("Waiting for a rival");
        game.Advance(1);
        game.Screenshot("match/searching");
        var screen = game.View<MatchmakingViewModel>();
        // The rectangle worked out through the canvas's world camera has to agree in height, to
        // within 1, with the one the element reports for itself.
        var window = screen.GetViewRect(screen.cameraViewRect!.GetComponentInParent<Canvas>()!.WorldCamera!);
        Assert.Equal(screen.cameraViewRect!.ScreenRect().Height, window.Height, 1f);

        if (byButton)
            game.Click("Cancel");
        else
            game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        // These options do not settle for the computer, so a match in the next ten seconds could
        // only come from the search that was just left.
        friend.Search(PatientSearch(game));
        game.Advance(10);
        Assert.False(friend.IsMatched);
        Assert.Equal(Routes.Frontend, game.Route);
    }

    [Fact]
    public void ARefusedGameLeadsBackToTheHub()
    {
        using var game = TestGame.AtHub();
        // The error has to be announced before the search that causes it.
        game.ExpectError("");
        Search(game, new(Ranked, "no such deck", new() { AiAllowed = true }, MatchMakingOptions.HostileTakeover));
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("match/refused");
    }

    [Fact]
    public void ARaiseIsSeenByAPlayerWhoWaitsForTheRivalOrThinksOfRetreat()
    {
        using var game = TestGame.AtHub();
        // Four favour in the rank is more than the two that the retreat below puts at risk.
        game.ChangePlayer(player => player.Profile.Ranked = new(FavourInRank: 4));
        using var friend = new Friend(game);
        Search(game, PatientSearch(game));
        game.Advance(2);
        friend.Search(PatientSearch(game));
        friend.Join();
        game.UntilRoute(Routes.Match);
        var match = game.Match.UntilAsked();
        match.EndTurn();
        game.Click("End turn");
        game.Advance(2);
        // Noted after the player's turn has ended, so that the check below can tell a raise seen
        // while waiting from one that only shows up with the next round.
        var round = match.Round;

        friend.Stake();
        // The rival's team is the other of two: 1 - 0 = 1 for a player with index 0, and 1 - 1 = 0
        // for one with index 1.
        game.Until(() => match.State.Teams[1 - match.Model.PlayerIndex].HasStaked, seconds: 5);
        game.Advance(1);
        game.Screenshot("match/raised-by-rival");
        Assert.Equal((round, 2), (match.Round, match.State.NextStake));

        game.Click("Retreat");
        game.UntilShown("You lose the match and 1 favour.");
        // The retreat panel stays open while the raise takes hold. Its text named 1 favour when it
        // opened and has to name 2 within a second of the stake changing, without being opened
        // again.
        game.Until(() => match.State.CurrentStake == 2, seconds: 150);
        game.UntilShown("You lose the match and 2 favour.", seconds: 1);
    }

    /// <summary>
    /// Tries a device clock that is 75 seconds fast and one that is 75 seconds slow.
    /// </summary>
    [Theory]
    [InlineData(75)]
    [InlineData(-75)]
    public void APlayerWhoseDeviceHasTheWrongTimeIsAskedAsLongAsTheRival(int secondsAhead)
    {
        using var game = new TestGame();
        // Set before the restart, so that the game starts up with the wrong device time already in
        // place.
        game.DeviceClock.Ahead = TimeSpan.FromSeconds(secondsAhead);
        game.Restart();
        game.ReachHub();
        using var friend = new Friend(game);
        Search(game, PatientSearch(game));
        game.Advance(2);
        friend.Search(PatientSearch(game));
        friend.Join();
        game.UntilRoute(Routes.Match);

        game.Match.UntilAsked().EndTurn();

        // A time taken straight from the device would be about 75 seconds out, far beyond the 1.1
        // seconds allowed here.
        Assert.Equal(game.Clock.GetUtcNow().UtcDateTime, Time.UtcNow, TimeSpan.FromSeconds(1.1));
        game.Click("End turn");
        game.UntilShown("Rival's move");
    }

    [Fact]
    public void FriendsMeetByACodeAndATurnThatRunsOutIsPlayedAsPlanned()
    {
        using var game = TestGame.AtHub();
        using var friend = new Friend(game);
        // The same options object is kept for the whole test, because the search writes the lobby
        // code into it and the friend's options are built from it.
        var lobby = HostedLobby(game);
        Search(game, lobby);
        game.Until(() => lobby.LobbyCode is { } code && game.Shows(code));
        game.Advance(1);
        game.Screenshot("match/lobby");

        friend.Search(new(Ranked, lobby.DeckId, lobby.MatchType, isHost: false, lobby.LobbyCode));
        friend.Join();
        game.Advance(1.5);
        game.Screenshot("match/found");
        game.UntilRoute(Routes.Match);

        var match = game.Match.UntilAsked();
        match.EndTurn();
        // PlayACard reports false when it could not play one. Turns are ended until a card goes
        // down, and the turn in which it does is left open.
        while (!match.PlayACard())
            match.EndTurn();
        // The round and the planned action are noted before the clock runs, for comparison once
        // the turn has ended by itself.
        var (round, planned) = (match.Round, match.Model.Actions![0]);
        game.Advance(42);
        game.Screenshot("match/low-time");
        // Nobody ends this turn for the player, so the round can only move on when the time runs
        // out.
        game.Until(() => match.Round > round, seconds: 90);
        // The card planned for the slot has to be the one lying there, which shows that running
        // out of time does not drop the plan.
        Assert.Equal(planned.PlaceCardIndex, match.Player.CardIn(planned.SlotId!));

        friend.Retreat();
        game.UntilShown("Your rival retreated");
        match.Leave();
        game.UntilShown("A duel pays nothing unless both of you have played a card");
        game.Advance(1);
        game.Screenshot("match/unpaid");
    }

    [Fact]
    public void APlayerWhoSearchesOnTwoDevicesMeetsSomebodyElse()
    {
        using var game = TestGame.AtHub();
        // Signs in with the game's own session, so the server sees one account searching from two
        // places.
        using var otherDevice = new Friend(game, game.Get<INakamaConnection>().GetSession());
        using var friend = new Friend(game);
        otherDevice.Search(PatientSearch(game));
        Search(game, PatientSearch(game));
        // The friend has not searched yet, so the other device can only have been paired with the
        // game's own search. The game has to pass over that pairing and still meet the friend
        // below.
        game.Until(() => otherDevice.IsMatched);

        friend.Search(PatientSearch(game));
        friend.Join();
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked();
    }

    [Fact]
    public void ARivalWithoutAMatchIsAFailedSearch()
    {
        using var game = TestGame.AtHub();
        game.ExpectError(nameof(MatchMakingFailed));
        Search(game, PatientSearch(game));
        game.Advance(3);

        var backend = game.Server.Backend;
        // Hands the game a matched message directly, naming the player and a rival but no match
        // id. Assert.Single also demands that the account has exactly one connection, so there is
        // no doubt who receives it.
        backend.Database.Transact(() =>
        {
            var player = Assert.Single(backend.Connections.Of(game.Get<INakamaConnection>().GetSession()!.UserId));
            player.SendMatched("", matchId: null, [new(player.Presence), new(new("rival", "", "Rival"))]);
        });

        game.UntilShown("No match made");
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("match/not-made");
        game.Click("OK");
        // A full match afterwards shows that the failed search does not block the next one.
        game.StartMatch();
    }

    [Theory]
    [InlineData("get_next_match_data")]
    [InlineData("create_lobby_code")]
    public void ACancelWhileTheServerIsAnsweringEndsTheSearch(string procedure)
    {
        using var game = TestGame.AtHub();
        var lobby = HostedLobby(game);
        Search(game, lobby);
        var stages = game.Get<INakamaConnection>().UserMatchState;
        // Completes as soon as the search reaches FindingMatch, so an uncompleted task at the end
        // shows that the cancelled search never got that far.
        var searched = stages.Where(state => state == UserMatchStates.FindingMatch).FirstValue();
        // Search returns while the screen still says it is getting ready, and the test relies on
        // the procedure not having been called by then. The cancel comes first and the real answer
        // after it, so the answer reaches a search that is already over.
        game.Intercept(
            procedure,
            answer =>
            {
                CancelBeforeTheAnswer(game);
                return answer();
            }
        );

        game.UntilRoute(Routes.Frontend);

        // The late answer may neither leave a code in the options nor move the search on.
        Assert.Null(lobby.LobbyCode);
        Assert.False(searched.IsCompleted);
    }

    [Fact]
    public void AGameThatComesJustAfterACancelIsForgotten()
    {
        using var game = TestGame.AtHub();
        var made = 0;
        game.Intercept(
            "play_training_game",
            answer =>
            {
                // Only the first request is cancelled: it finds made at 0 and raises it to 1. The
                // request of the second match finds 1 and is answered at once, which leaves made
                // at 2.
                if (made++ == 0)
                    CancelBeforeTheAnswer(game);
                return answer();
            }
        );
        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
        game.UntilRoute(Routes.Frontend);

        game.StartMatch();
        Assert.Equal(2, made);
    }

    [Fact]
    public void ALobbyWithoutACodeLeadsBackToWhereItIsOpened()
    {
        using var game = TestGame.AtHub();
        game.ExpectError(nameof(SomethingWentWrong));
        // An answer without any fields stands for a lobby that got no code.
        game.Intercept("create_lobby_code", _ => new { });
        // Opened first, so that the failed search has somewhere other than the hub to return to.
        game.Open(Routes.PrivateGame);

        Search(game, HostedLobby(game));

        game.UntilRoute(Routes.PrivateGame);
        game.UntilShown("something_went_wrong");
    }

    [Fact]
    public void AGameThatCannotBeJoinedIsNotTriedAgain()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("Match not found");
        // A fresh Guid makes an id that belongs to no match, so the game is announced as made but
        // joining it fails.
        game.Intercept("play_training_game", _ => new { MatchId = $"{Guid.NewGuid()}.gone" });

        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
        game.UntilRoute(Routes.Frontend);

        // The service must no longer hold the game that failed, or a later search could try to
        // join it again.
        Assert.Null(game.Run(game.Get<ITrainingService>().TrainingGameCreated.FirstValue()));
    }

    [Fact]
    public void AGameMadeByAReconnectionIsJoinedAndTheSearchLeavesNothingBehind()
    {
        using var game = TestGame.AtHub();
        var matchmaking = game.Get<IMatchmakingService>();
        var options = PatientSearch(game);
        Search(game, options);
        game.UntilShown("Waiting for a rival");
        game.Advance(1);

        // Leaves the service with the options of the search but no ticket, which is the state the
        // reconnection then finds.
        matchmaking.SetLastMatchmakingTicket(null, new(options));
        game.CutSocket();
        game.UntilRoute(Routes.Match, seconds: 60);
        var match = game.Match.UntilAsked();
        match.EndTurn();
        match.Retreat();
        match.Leave();
        game.ContinueToHub();

        // Restarting the flow after the match must not bring up a training game from the finished
        // search.
        matchmaking.RestartMatchmakingFlow();
        game.Advance(1);
        Assert.Null(game.Run(game.Get<ITrainingService>().TrainingGameCreated.FirstValue()));

        // Escape has to lead from the shop to the hub, which fails if the old search still takes
        // the key.
        game.Open(Routes.Shop);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATutorialMatchIsAskedForOnce(bool actsASearch)
    {
        const string steps = """
            { "ftue_steps": [
              { "id": "first_match", "ftue_match_id": "tutorial_match", "valid_navigation_urls": ["/frontend", "/matchmaking"] }
            ] }
            """;
        using var game = new TestGame(
            new()
            {
                Tutorial = true,
                Flags = new Dictionary<string, string> { ["FtueConfig"] = steps },
            }
        );
        var acted = new
        {
            Enabled = true,
            Duration = 1,
            Popups = new[] { new { ContentString = "TUTORIAL_WELCOME" } },
        };
        // Without matchmaking data the tutorial goes straight to its match; with it, a search is
        // acted out on screen first.
        var matches = new { TutorialMatch = new { Matchmaking = actsASearch ? acted : null } };
        game.Server.Backend.Storage.Publish("static_data", "ftue_matches", () => matches);
        var (requests, announcements) = (0, 0);
        using var listening = SoundEngine
            .Current.Posted.Where(sound => sound == Sounds.Notice)
            .Subscribe(_ => announcements++);
        // Counts the requests and passes the real answer through unchanged. It is in place before
        // the hub is reached, so no request can slip by uncounted.
        game.Intercept(
            "play_ftue_match",
            answer =>
            {
                requests++;
                return answer();
            }
        );
        game.ReachHub();

        game.Click("Play");
        if (actsASearch)
        {
            game.UntilShown("Click to continue");
            game.Advance(1);
            game.Screenshot("match/acted-search");
            // While the search is being acted there has been one notice and no request, so the
            // match is asked for only after the player has tapped through.
            Assert.Equal((0, 1), (requests, announcements));

            // The first tap completes the text, which is still being spelt out.
            game.Click(Screen.Size / 2);
            game.Click(Screen.Size / 2);
        }
        game.UntilRoute(Routes.Match);

        // Either way the match is requested once. The acted search gives two notices, and the
        // direct route gives none.
        Assert.Equal((1, actsASearch ? 2 : 0), (requests, announcements));
        Assert.True(game.Match.Model.IsFtue);
    }

    static MatchMakingOptions HostedLobby(TestGame game) =>
        new(Ranked, DeckOf(game), MatchMakingOptions.HostileTakeover, isHost: true, null);

    /// <summary>A search that never settles for the computer.</summary>
    static MatchMakingOptions PatientSearch(TestGame game) =>
        new(Ranked, DeckOf(game), new(), MatchMakingOptions.HostileTakeover);

    static string DeckOf(TestGame game) => game.Get<IDeckService>().GetSelectedDeckId()!;

    /// <summary>
    /// Waits until the search screen shows its first text, so that callers act on a search that has
    /// really begun.
    /// </summary>
    static void Search(TestGame game, MatchMakingOptions options)
    {
        game.Get<INavigationService>().OpenMatchmaking(options);
        game.Until(() => game.Shows("Getting ready"));
    }

    /// <summary>Presses the button while the server has yet to answer, which waits on its thread until the search has ended.</summary>
    static void CancelBeforeTheAnswer(TestGame game)
    {
        // Read before the press, so that the wait is for this search even if the service moves on
        // to another one.
        var search = game.Get<IMatchmakingService>().Search;
        // The press has to happen on the main thread, while this thread is held up below. Run on
        // the main thread itself, the wait would block the very press it waits for.
        MainThread.Post(() => game.View<MatchmakingViewModel>().Model!.OnCancelMatchmakingPressed!());
        // Gives up after ten seconds and ignores the outcome, so a cancel that never takes effect
        // shows up in the test's own checks and not as a hang.
        search.WaitHandle.WaitOne(TimeSpan.FromSeconds(10));
    }
}
