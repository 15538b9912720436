/*
 * Plays the tutorial as a new player and checks its lessons, its hints and how it recovers from
 * restarts and server outages. Most tests sign in through NewPlayer, skip the opening and let a
 * Pupil follow the prompts up to a certain text; there the test takes over, does something else
 * and looks at the reaction. MatchDriver gives access to the cards, slots and state of the running
 * match. Progress that outlasts the match is read from the profile's TutorialSteps.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Storage;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class TutorialTests
{
    /// <summary>
    /// Ids of the steps as the profile stores them, in the order in which they are completed.
    /// </summary>
    const string FirstMatch = "first_match";
    const string FirstSearch = "first_search";

    /// <summary>
    /// The only run that sits through the opening without pressing Skip. It goes on past the match
    /// to the reward cards, the name prompt and the first search, and the search is cancelled so
    /// that no second match begins.
    /// </summary>
    [Fact]
    public void ANewPlayerGetsThroughByDoingWhatTheScreenPointsAt()
    {
        using var game = NewPlayer();
        var shots = 0;
        var pupil = new Pupil(game) { BeforeMove = Photograph };
        // Stays true once the sound has been posted, so a single occurrence at any time before the
        // assertion fails the test, even if the board was visible only briefly.
        var isBoardSeenAgain = false;
        using var listening = SoundEngine.Current.Posted.Subscribe(sound =>
            isBoardSeenAgain |= sound == Sounds.HallOpens
        );

        pupil.FollowUntil(() => game.Shows("against me?"));
        game.Advance(1);
        Photograph();
        pupil.FollowUntil(() => game.Shows("You double the stake"));
        game.Advance(1);
        Assert.False(game.Shows("Now press"));
        pupil.FollowUntil(() => Pupil.Shown<FancyFtueGachaPackSequenceController>() is not null);
        var result = game.View<MatchEndScreenViewModel>();
        Assert.True(result.root!.ActiveSelf);
        Assert.False(result.winnersCard!.Model!.Blood!.DisplayTooltips);
        game.UntilShown("Lamplighter", seconds: 1);
        pupil.FollowUntil(() => game.Shows("Your first deck"));
        Assert.Equal(15, game.View<FancyGachaCardContainerViewModel>().ActiveViewModels.Count);
        game.Advance(8);
        Photograph();
        // The cover has to close and open again before the text behind it is checked; looking
        // earlier could find the scene that is being left.
        game.Until(() => game.Get<ISceneNavigator>().IsCovered, seconds: 3);
        game.Until(() => !game.Get<ISceneNavigator>().IsCovered, seconds: 1);
        Assert.True(game.Shows("Corsair Captain"));
        Assert.False(isBoardSeenAgain);
        pupil.FollowUntil(() => game.Route == Routes.FtueName);
        game.UntilRoute(Routes.FtueName);
        Photograph();
        // Cancelling the name leads to the hub but does not settle the matter: Play asks for it
        // again, and the search starts only after a name is saved.
        game.Click("Cancel");
        game.UntilRoute(Routes.Frontend);
        game.Click("Play");
        game.UntilRoute(Routes.FtueName);
        game.Fill(game.View<NameChangeViewModel>().nameChangeInput!, "Harbour Cat");
        game.Click("Save");
        game.UntilShown("Waiting for a rival");
        game.Click("Cancel");

        game.UntilRoute(Routes.Frontend);
        game.UntilShown("Harbour Cat");
        Assert.Equal([FirstMatch, FirstSearch], game.Profile.TutorialSteps);
        Assert.Equal(2, game.Get<IFtueService>().UaFtueStepCompleted.Current());
        game.Click("Shop");
        game.Until(() => game.Route == Routes.Shop);

        // Shares one counter between the calls before each move and those made by hand, so the
        // pictures sort in the order they were taken: 01, 02 and so on.
        void Photograph() => game.Screenshot($"tutorial/{++shots:00}");
    }

    /// <summary>
    /// Checks both directions: the hint appears for a drop on the Prince's slot and goes away by
    /// itself, and the drop on the asked slot does not bring it back.
    /// </summary>
    [Fact]
    public void OnlyADropOnTheWrongSlotIsCorrected()
    {
        const string hint = "Drop it on the glowing slot.";
        using var game = NewPlayer();
        game.Click("Skip");
        new Pupil(game).FollowUntil(() => game.Shows("Drag the"));
        var match = new MatchDriver(game);
        game.Advance(1);

        game.Drag(match.HandCard(0), match.Slot("Prince"));
        game.UntilShown(hint, seconds: 1);
        game.Advance(0.5);
        game.Screenshot("tutorial/refusal");
        game.Until(() => !game.Shows(hint));

        game.Drag(match.HandCard(0), match.Slot("player_GruntMid"));
        game.Advance(0.5);
        Assert.False(game.Shows(hint));
    }

    /// <summary>
    /// The reminder must stay away for 15 seconds and come within the next 10, so at the latest
    /// after 25. Once it has gone, another 25 seconds pass without it, long enough for a reminder
    /// on a repeating timer to show up again.
    /// </summary>
    [Fact]
    public void TheRivalRemindsAPlayerWhoHesitatesOnce()
    {
        const string reminder = "Well? I am waiting.";
        using var game = NewPlayer();
        game.Click("Skip");
        new Pupil(game).FollowUntil(() => game.Route == Routes.Match && game.Shows("Round 5"));

        game.Advance(15);
        Assert.False(game.Shows(reminder));
        game.UntilShown(reminder, seconds: 10);
        game.Advance(0.5);
        game.Screenshot("tutorial/reminder");
        game.Until(() => !game.Shows(reminder), seconds: 10);
        game.Advance(25);
        Assert.False(game.Shows(reminder));
    }

    /// <summary>
    /// The goal text tells the rounds apart: it must be back after the cut in round 3 and absent
    /// after the one in round 4. Playing on to the first deck shows that the resumed match can also
    /// be finished.
    /// </summary>
    [Fact]
    public void AMatchThatIsCutOffGoesOnWithItsRound()
    {
        const string goal = "Hold the Prince's seat";
        using var game = NewPlayer();
        game.Click("Skip");
        var pupil = new Pupil(game);

        CutOffIn(3);
        Assert.True(game.Shows(goal));
        CutOffIn(4);
        Assert.False(game.Shows(goal));
        pupil.FollowUntil(() => game.Shows("Your first deck"));

        // Restarts the server and then the game, which has to find its way back into the same
        // match.
        void CutOffIn(int round)
        {
            pupil.FollowUntil(() => game.Route == Routes.Match && game.Shows($"Round {round}"));
            game.StopServer();
            game.StartServer();
            game.Restart();
            // Waits for any round number, not the expected one, so that a match resumed in the
            // wrong round is caught by the assertion below.
            pupil.FollowUntil(() => game.Route == Routes.Match && game.Shows("Round "));
            game.Advance(2);
            game.Screenshot($"tutorial/resumed-{round}");
            Assert.Equal(round, game.Match.Round);
        }
    }

    /// <summary>
    /// Follows the shade through a change of screen size and through a card opened on top of it.
    /// Only the press on End turn may remove it.
    /// </summary>
    [Fact]
    public void ASpotlightKeepsToEndTurnUntilItIsPressed()
    {
        using var game = NewPlayer();
        game.Click("Skip");
        new Pupil(game).FollowUntil(() => game.Shows("Now press"));
        var shade = game.View<FtuePopupBackgroundController>().GetComponent<Image>()!;

        // The first pass keeps the current size as a baseline, and the second shows that the
        // spotlight moves along with the button.
        foreach (var size in new[] { game.Platform.Size, new(960, 540) })
        {
            game.Platform.Size = size;
            game.Advance(0.5);
            game.Screenshot($"tutorial/spotlight-{size.X}");
            var button = game.Find("End turn").RectTransform.ScreenRect();
            // The material holds edges as fractions of the screen, so the pixel positions are
            // divided by its size. The tolerance of 0.02 is about 19 pixels on a width of 960.
            Assert.Equal(button.XMin / Screen.Size.X, shade.Material!.GetFloat("_MinX"), 0.02f);
            Assert.Equal(button.YMax / Screen.Size.Y, shade.Material.GetFloat("_MaxY"), 0.02f);
        }

        game.Click(new MatchDriver(game).HandCard(3));
        game.Advance(1);
        game.Screenshot("tutorial/spotlight-card");
        game.Click(
            Pupil.Shown<FullscreenControlViewModel>(card => card.closeButton?.IsActiveAndEnabled == true)!.closeButton
        );
        game.Advance(1);
        Assert.True(shade.IsActiveAndEnabled);

        game.Click("End turn");
        game.Until(() => !shade.IsActiveAndEnabled, seconds: 1);
    }

    /// <summary>
    /// Being in full light is read from two things that must agree: whether the card is raised
    /// above the shade, and whether its power figure is drawn in plain white.
    /// </summary>
    [Fact]
    public void ACardThatTheGuideExplainsIsTheOnlyOneInFullLight()
    {
        using var game = NewPlayer();
        game.Click("Skip");
        new Pupil(game).FollowUntil(() => game.Shows("A card costs"));
        game.Advance(1);

        // Groups the colours by whether the card is raised. A lookup gives an empty group for a
        // missing key, so a hand without a raised card fails the assertion instead of throwing.
        var figures = Application
            .Current.Scenes.FindAll<HandCardViewModel>()
            .Where(card => card.Model?.IsPlayerCard == true)
            .Select(card => card.card!)
            .ToLookup(
                card => card.ftueDarkenShowAbove!.IsActive,
                card => card.GetCardBase()!.PowerStat!.GetCurrentColour()
            );
        // The list must match exactly, so a second raised card would fail here even if it were
        // white too.
        Assert.Equal([Colour.White], figures[true]);
        Assert.Equal(2, figures[false].Count(colour => colour != Colour.White));
    }

    /// <summary>
    /// The pointing hand has to vanish while a card lies open and return with its request after
    /// Escape. Doing what is asked then brings the next text and removes the request.
    /// </summary>
    [Fact]
    public void NoHandPointsAtWhatAnOpenCardCovers()
    {
        const string request = "Click the name of this one";
        using var game = NewPlayer();
        game.Click("Skip");
        new Pupil(game).FollowUntil(() => game.Shows(request));
        var match = new MatchDriver(game);
        // The hand is awaited first; otherwise its absence later could just mean that it had not
        // appeared yet.
        game.Until(IsPointing, seconds: 10);

        game.Click(match.BoardCard(new(0, match.Player.ActiveCards.Values.First())));
        game.Until(() => match.Loader.detailCardScreen!.Model?.Show == true);
        game.Advance(1);
        game.Screenshot("tutorial/open-card");
        Assert.False(IsPointing());

        game.PressKey(Key.Escape);
        game.Until(IsPointing, seconds: 10);
        game.UntilShown(request, seconds: 1);

        game.Click("Location");
        game.UntilShown("Fresh Cargo", seconds: 1);
        Assert.False(game.Shows(request));

        static bool IsPointing() => Pupil.Shown<TapPromptController>() is not null;
    }

    /// <summary>
    /// A card opened during the resolution holds the lesson back: after 20 seconds the match is
    /// still in round 1 and nothing is explained. Closing the card lets it go on.
    /// </summary>
    [Fact]
    public void AnExplanationWaitsUntilAnOpenCardIsClosed()
    {
        const string explanation = "Each of your cards";
        using var game = NewPlayer();
        game.Click("Skip");
        new Pupil(game).FollowUntil(() => game.Shows("Both sides plan"));
        var match = new MatchDriver(game);
        game.Click("End turn");
        // The card may be opened only once the turn is being resolved, as that is the moment the
        // explanation would otherwise follow.
        game.Until(() => match.State.Phase == GamePhase.Resolution);
        game.Click(match.HandCard(1));

        game.Advance(20);
        game.Screenshot("tutorial/reading");
        Assert.Equal(1, match.Round);
        Assert.False(game.Shows(explanation));

        game.PressKey(Key.Escape);
        game.UntilShown(explanation, seconds: 20);
        game.Advance(1);
        game.Screenshot("tutorial/read");
        // The pattern demands exactly one overlay, and that it is active; none or two would fail.
        Assert.True(Application.Current.Scenes.FindAll<FtueDarkenOverlay>() is [{ IsActiveAndEnabled: true }]);
    }

    /// <summary>
    /// Tries a wrong drag before the pupil's moves and still expects the match to end in round 5
    /// with its step recorded.
    /// </summary>
    [Fact]
    public void StrayMovesDoNotDerailTheMatch()
    {
        using var game = NewPlayer();
        game.Click("Skip");
        var pupil = new Pupil(game) { BeforeMove = Fumble };

        pupil.FollowUntil(() => game.Profile.TutorialSteps.Contains(FirstMatch));

        Assert.Equal(5, new MatchDriver(game).Round);

        void Fumble()
        {
            // Leaves alone the moments without a playable board: other routes, a pending click to
            // continue, a finished match, no open request or a card in full view.
            if (game.Route != Routes.Match || game.Shows("Click to continue"))
                return;

            var match = new MatchDriver(game);
            if (
                match.IsOver
                || match.Request is null
                || Pupil.Shown<FullscreenControlViewModel>(card => card.root!.ActiveSelf) is not null
            )
                return;

            // A copy, because the comparison after the drags would otherwise be between the
            // collection and itself.
            var placed = match.Player.ActiveCards.ToDictionary();
            // Takes the last card in the hand and the last one placed. TakeLast gives nothing for
            // an empty source, and OfType below drops a card that has no node on the screen.
            ISceneNode?[] cards =
            [
                .. match.Player.Hand.TakeLast(1).Select(match.HandCard),
                .. placed.Values.TakeLast(1).Select(card => match.BoardCard(new(0, card))),
            ];
            foreach (var card in cards.OfType<ISceneNode>())
                game.Drag(PlaceOf(card), PlaceOf(match.Slot(match.Round < 5 ? "player_GruntRight" : "Prince")));
            game.Advance(1);
            Assert.Equal(placed, match.Player.ActiveCards);
        }
    }

    /// <summary>
    /// Raises the stake early, before the lesson about it is due, and expects the lesson to be left
    /// out.
    /// </summary>
    [Fact]
    public void WhoHasRaisedTheStakeAlreadyIsNotAskedTo()
    {
        const string lesson = "You are about to win";
        using var game = NewPlayer();
        game.Click("Skip");
        var pupil = new Pupil(game);
        pupil.FollowUntil(() => game.Shows("Drag the"));
        game.Click("Stake");
        game.UntilShown("You double the stake");
        game.Until(() => game.Match.Player.HasStaked);

        // Stops at the unwanted lesson as well as at the end, since the pupil would otherwise play
        // past it unnoticed.
        pupil.FollowUntil(() => game.Shows(lesson) || game.Shows("Your first deck"));

        Assert.False(game.Shows(lesson));
    }

    /// <summary>
    /// Makes four random inputs before each of the pupil's moves and checks the route after every
    /// one. The fixed seed gives the same sequence of random numbers in each run.
    /// </summary>
    [Fact]
    public void RandomKeysAndClicksNeverLeaveItsPath()
    {
        string[] path =
        [
            Routes.Init,
            Routes.Frontend,
            Routes.Match,
            Routes.PostMatch,
            Routes.GachaRewards,
            Routes.FtueName,
        ];
        using var game = NewPlayer();
        var random = new Random(1);
        var pupil = new Pupil(game) { BeforeMove = Fidget };

        pupil.FollowUntil(() => game.Route == Routes.FtueName);

        void Fidget()
        {
            for (var tries = 0; tries < 4; tries++)
            {
                // Half of the tries are clicks anywhere on the screen; of the keys, one in three
                // is Tab and the others are Escape, so Escape makes up a third of all tries.
                if (random.Next(2) == 0)
                    game.PressKey(random.Next(3) == 0 ? Key.Tab : Key.Escape);
                else
                    game.Click(new Vector2(random.NextSingle(), random.NextSingle()) * Screen.Size);
                game.Advance(0.3);
                Assert.Contains(game.Route, path);
            }
        }
    }

    /// <summary>
    /// Each pair names the text at which the game is closed and the text it has to show when it
    /// opens again. They may differ, as a stage can resume at another line than the one that was
    /// cut off; the name prompt comes back as itself.
    /// </summary>
    [Fact]
    public void QuittingAtAnyStageRepeatsOrResumesIt()
    {
        using var game = NewPlayer();
        var pupil = new Pupil(game);

        QuitAt("Six clans want it.", comesBackTo: "The old Prince");
        QuitAt("Play the", comesBackTo: "Each of your cards supports");
        QuitAt("You double the stake", comesBackTo: "Now press");
        QuitAt("Well played!", comesBackTo: "Favour");
        QuitAt("tell the city your name", comesBackTo: "tell the city your name");
        pupil.FollowUntil(() => game.Route == Routes.FtueName);
        // Restarting at the name prompt leads to the hub with the second step recorded, and Play
        // then goes straight to the search.
        game.RestartToHub();

        game.Until(() => game.Profile.TutorialSteps.Contains(FirstSearch));
        game.Click("Play");
        game.UntilShown("Waiting for a rival");

        void QuitAt(string text, string comesBackTo)
        {
            pupil.FollowUntil(() => game.Shows(text));
            game.Advance(1);
            game.Restart();
            game.UntilShown(comesBackTo);
        }
    }

    /// <summary>
    /// Here the matches are lost along with the server, so there is nothing to resume: the player
    /// is told that the match is over and the lesson begins anew. Reaching "Play the" a second time
    /// shows that it can be played again.
    /// </summary>
    [Fact]
    public void AMatchThatIsLostWithItsServerStartsAgain()
    {
        using var game = NewPlayer();
        game.ExpectError("");
        game.Click("Skip");
        var pupil = new Pupil(game);
        pupil.FollowUntil(() => game.Shows("Play the"));

        game.StopServerAndMatches();
        game.StartServer();
        game.UntilShown("The match is over", seconds: 30);
        game.Click("OK");

        game.UntilShown("Hold the", seconds: 30);
        pupil.FollowUntil(() => game.Shows("Play the"));
    }

    /// <summary>
    /// Only the server stops here, long enough for the game to give up and return to the hub. Play
    /// must then lead back into the same match with the cards already placed, and that match must
    /// count as the first one.
    /// </summary>
    [Fact]
    public void ALessonIsTakenUpFromTheCityAfterALongOutage()
    {
        using var game = NewPlayer();
        game.ExpectError("");
        game.Click("Skip");
        var pupil = new Pupil(game);
        pupil.FollowUntil(() => game.Shows("Your blood is spent"));
        game.Advance(1);

        game.StopServer();
        game.UntilRoute(Routes.Frontend, seconds: 30);
        game.Click("OK");
        game.Screenshot("tutorial/outage");
        game.StartServer();
        game.Click("Play");

        ExpectSecondCardOnTheTable(game);
        pupil.FollowUntil(() => game.Profile.TutorialSteps.Contains(FirstMatch));
    }

    [Fact]
    public void NoMissedResultOpensBehindTheGuide()
    {
        // Replaces the tutorial with a single step on the hub, so that the guide is open there
        // without a match having been played.
        const string steps = """
            { "ftue_steps": [
              { "id": "tour", "ftue_ui_sequence_id": "first_search", "valid_navigation_urls": ["/frontend"] }
            ] }
            """;
        using var game = TestGame.AtHub(
            new()
            {
                Tutorial = true,
                Flags = new Dictionary<string, string> { ["FtueConfig"] = steps },
            }
        );
        game.UntilShown("This is");

        var server = game.Server.Backend;
        server.Database.Transact(() =>
            server.Notifications.Send(game.PlayerId, NotificationCode.PostMatch, "", new { MatchId = "missed" })
        );
        // Waits until the result has really arrived; without this the route would be unchanged
        // simply because there was nothing to open yet.
        game.Until(() => game.Get<IPostMatchService>().CheckForPostMatches(out _));
        game.Advance(2);

        Assert.Equal(Routes.Frontend, game.Route);
    }

    /// <summary>
    /// Leaves the replayed match once by giving up the wait and once by restarting, and has to find
    /// the same table after both. Finishing it must leave the rank at 0.
    /// </summary>
    [Fact]
    public void TheMatchCanBeReplayedFromTheSettingsForNoRank()
    {
        using var game = TestGame.AtHub();
        game.Open(Routes.Settings, new() { [Game.Data.Consts.NavigationParams.IsPopup] = true });
        game.Click("Replay the tutorial");
        game.UntilRoute(Routes.Match);
        var pupil = new Pupil(game);
        pupil.FollowUntil(() => game.Shows("Your blood is spent"));
        game.Advance(1);

        game.ExpectError("");
        game.StopServer();
        game.UntilShown("Stop waiting", seconds: 30);
        game.Click("Stop waiting");
        game.UntilRoute(Routes.Frontend);
        game.StartServer();
        game.Click("Rejoin");
        ExpectSecondCardOnTheTable(game);
        game.Restart();
        ExpectSecondCardOnTheTable(game);
        pupil.FollowUntil(() => game.Route == Routes.Frontend);

        game.Until(() => game.CanClick("Play"));
        Assert.Equal(0, game.Profile.Ranked.Rank);
    }

    /// <summary>
    /// The override records both steps as completed although neither was played.
    /// </summary>
    [Fact]
    public void ANewPlayerWhoAsksToSkipItStartsInTheHub()
    {
        using var game = TestGame.AtHub(new() { Tutorial = true, ConfigOverrides = ["{skipTutorial: true}"] });

        Assert.Equal([FirstMatch, FirstSearch], game.Profile.TutorialSteps);
    }

    /// <summary>The lesson goes on after that card, and does not explain again where to place it.</summary>
    static void ExpectSecondCardOnTheTable(TestGame game)
    {
        const string explanation = "Each of your cards";
        game.UntilRoute(Routes.Match, seconds: 60);
        // Accepts either text, so a lesson that explains the placing again fails at the assertion
        // below and not by running out of time.
        game.Until(() => game.Shows("Your blood is spent") || game.Shows(explanation));
        game.Screenshot("tutorial/rejoined");
        Assert.False(game.Shows(explanation));
        Assert.NotNull(new MatchDriver(game).Player.CardIn("player_OfficerMid"));
    }

    /// <summary>
    /// Signs in but does not go on to the hub, as the tutorial takes over from there. The caller
    /// owns the game and has to dispose it.
    /// </summary>
    static TestGame NewPlayer()
    {
        var game = new TestGame(new() { Tutorial = true });
        game.SignIn();
        return game;
    }

    /// <summary>
    /// Finds the screen point of a node for dragging. A node on a canvas drawn on the screen gives
    /// the centre of its rectangle; one in a world canvas, or in none, is projected through the
    /// main camera.
    /// </summary>
    static Vector2 PlaceOf(ISceneNode node) =>
        node.GetComponentInParent<Canvas>() is { Mode: not RenderMode.World }
            ? node.SceneObject.RectTransform.ScreenRect().Centre
            : Camera.Main!.WorldToScreenPoint(node.SceneObject.Transform.Position).XY;
}
