/*
 * Plays matches from the opening hand to the screens after the result and checks that what is
 * shown agrees with the match state. StartMatch yields a driver that waits until the player is
 * asked, plays by pointer and calls its AtRest hook, where several tests hang their checks. Some
 * tests script decks and rival turns, while others fix a seed. Further tests cover replays,
 * restarts, extra rounds and a match that never loads. The assertion helpers at the end compare
 * cards, figures and support lines with the state, and are shared by the longer tests.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Replay;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MatchTests
{
    /// <summary>
    /// One instance serves many tests, so none of them may change it. A test that needs other
    /// values has to build its own setup.
    /// </summary>
    static readonly GameSetup Repeatable = new() { Seed = 7 };

    [Fact]
    public void AGuardIsInSight()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch(
            """
            {
                "mulligan": false, "shuffle": false, "opponent_turns": [[], [], []],
                "player_deck": ["Card_00012", "Card_00013", "Card_00012", "Card_00012", "Card_00012", "Card_00012"]
            }
            """
        );
        match.Play(0, "player_GruntLeft");
        match.EndTurn();
        match.EndTurn();

        // The second card waits until round 3: one turn was ended after the first card and another
        // with nothing played. The numbers 0 and 1 are the card indices that the final check looks
        // up.
        match.Play(1, "player_GruntMid");
        match.EndTurn();
        game.Screenshot("match/guard");
        Assert.All(
            [0, 1],
            card => Assert.True(match.BoardCard(new(match.Model.PlayerIndex, card)).guardedSign!.ActiveSelf)
        );
    }

    [Fact]
    public void ACardThatAnEnemyKeepsFromGivingSupportIsHeldInSight()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch(
            """
            {
                "mulligan": false, "shuffle": false, "location_ability": false,
                "player_deck": ["Card_00012", "Card_00012", "Card_00012", "Card_00012", "Card_00012", "Card_00012"],
                "opponent_deck": ["Card_00012", "Card_00012", "Card_00043", "Card_00012", "Card_00012", "Card_00012"],
                "opponent_turns": [
                    [{ "card": "Card_00012", "slot": "opponent_GruntMid" }],
                    [{ "card": "Card_00012", "slot": "opponent_OfficerMid" }],
                    [{ "card": "Card_00043", "slot": "Prince" }]
                ]
            }
            """
        );
        match.Play(0, "player_GruntMid");
        match.EndTurn();
        match.Play(1, "player_OfficerMid");
        match.EndTurn();
        // Nothing may be held back before the rival's third scripted turn brings Card_00043. That
        // ties the single entry found below to this card's arrival.
        Assert.Empty(match.State.ChannellingAbilities);

        match.EndTurn();
        Assert.Equal(["player_OfficerMid"], Assert.Single(match.State.ChannellingAbilities.Values).EndPositions);
    }

    [Fact]
    public void ACardsArtIsThereBeforeTheCardIsSeen()
    {
        using var game = TestGame.AtHub(Repeatable);

        game.Click("Play");
        // The match is entered from the hub and checked as soon as navigation has finished,
        // without first waiting to be asked for input. Art that arrived only later would be missed
        // here, which is the point of the test.
        game.Until(() => game.Route == Routes.Match && !game.Get<ISceneNavigator>().IsBusy);
        AssertPictured(game.Match.Player.Cards);

        var match = game.Match;
        // Which round first reveals a rival card depends on the rival's play, so turns are ended
        // until one is revealed. Only revealed cards are checked after that.
        while (!match.UntilAsked().Model.OpponentTeam.Cards.Any(card => card.State.Revealed))
            match.EndTurn();
        AssertPictured(match.Model.OpponentTeam.Cards.Select(card => card.State).Where(card => card.Revealed));

        // Asks the cache for its first answer about each card's foreground picture, by card and
        // variant. A missing path means that the file was not there yet when the card could be
        // seen.
        void AssertPictured(IEnumerable<CharacterState> cards) =>
            Assert.All(
                cards,
                card =>
                    Assert.NotNull(
                        game.Run(
                            game.Get<IAssetDownloadService>()
                                .GetCachedFileInfo($"card_texture/{card.Id}/{card.VariantId}/foreground.png")
                                .FirstValue()
                        ).FilePath
                    )
            );
    }

    [Fact]
    public void AnOpeningHandIsDealtInSightOnceAndNotEachTimeThatThePlacesRuleIsClosed()
    {
        using var game = TestGame.AtHub();
        var dealt = 0;
        // Has to listen before the match starts, because the opening cards are dealt while
        // StartMatch runs.
        using var listening = SoundEngine
            .Current.Posted.Where(sound => sound == Sounds.OpeningCardDeal)
            .Subscribe(_ => dealt++);
        var match = game.StartMatch();
        Assert.Equal(4, dealt);

        game.Click("Location");
        game.Advance(0.5);
        match.UntilAsked();
        // Opening the place's rule and coming back to the turn must leave the count at the four
        // cards of the first deal.
        Assert.Equal(4, dealt);
    }

    [Fact]
    public void ANewPlayerPlaysTwoWholeMatchesByPointer()
    {
        using var game = TestGame.AtHub(Repeatable);
        var match = game.StartMatch();
        // The driver runs this whenever it calls AtRest, so the views are compared with the state
        // throughout the match and not just at the end. The hook belongs to this driver, which is
        // why the second match below sets it again.
        match.AtRest = () => AssertViewsAgreeWithTheState(match);
        game.Screenshot("match/mulligan");
        var heights = match.Player.Hand.Select(card => match.HandCard(card).VisualsTransform.Position.Z).ToList();
        // The cards may differ in depth by at most 0.02, so the hand offered for redrawing lies
        // practically level.
        Assert.InRange(heights.Max() - heights.Min(), 0, 0.02f);

        var redrawn = match.Player.Hand[0];
        game.Click(match.HandCard(redrawn));
        match.Settle();
        var takenBack = 0;
        // Listens only while the turn is being ended. Confirming the redraw must not sound as if
        // the chosen card were being taken back.
        using (SoundEngine.Current.Posted.Where(sound => sound == Sounds.CardUnchosen).Subscribe(_ => takenBack++))
            match.EndTurn();
        Assert.Equal(0, takenBack);
        Assert.DoesNotContain(redrawn, match.Player.Hand);
        game.Screenshot("match/first-round");

        // A round may bring no card that can be afforded, and PlayACard below must succeed, so
        // turns are ended until something is playable.
        while (match.Playable.Count == 0)
            match.EndTurn();
        var (blood, hand) = (match.Player.Blood, match.Player.Hand);
        Assert.True(match.PlayACard());
        Assert.True(match.Player.Blood < blood);
        game.Screenshot("match/placed");
        game.Click(match.Screen.turnControls!.undoAllButton);
        match.Settle();
        Assert.Equal(blood, match.Player.Blood);
        // Compares the hands in order, so the undone card must return to its old place and not
        // merely to the hand.
        Assert.Equal(hand, match.Player.Hand);

        // The second click lands on a stake that the first may already have raised. It must be
        // ignored, without the message about a stake already doubled.
        game.DoubleClick("Stake");
        game.Until(() => match.Player.HasStaked);
        Assert.False(game.Shows("You have already doubled the stake"));
        game.Click(match.Screen.playerStatus!.button);
        game.Advance(0.5);
        game.Screenshot("match/emotes");
        game.Click("Good game");
        game.UntilShown("Good game");

        while (!match.IsOver)
        {
            match.TakeTurn();
            game.Screenshot($"match/round-{match.Round}");
        }

        // Read before leaving, since the result screen must show this same figure once the match
        // has been left.
        var stake = match.State.CurrentStake;
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.Advance(3);
        game.Screenshot("match/post-match");
        Assert.True(game.Shows("XP") && game.Shows($"{stake}"));
        game.ContinueToHub();

        game.Platform.Size = new(1600, 900);
        match = game.StartMatch();
        // The second match must start afresh: it opens with the redraw again, and the stake raised
        // in the first match is not carried over.
        Assert.Equal(GamePhase.Mulligan, match.State.Phase);
        Assert.False(match.Player.HasStaked);
        match.AtRest = () => AssertViewsAgreeWithTheState(match);
        redrawn = match.Player.Hand[0];
        // Clicks the spot where the camera shows the card instead of the card itself, so in the
        // wide window the picture and the place that reacts must coincide.
        game.Click(Camera.Main!.WorldToScreenPoint(match.HandCard(redrawn).VisualsTransform.Position).XY);
        match.EndTurn();
        Assert.DoesNotContain(redrawn, match.Player.Hand);
        match.PlayToTheEnd();
        match.Leave();
        game.ContinueToHub();
    }

    [Fact]
    public void EveryStepOfALongMatchIsShownTrulyAndNoRoundDrags()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("""{ "seed": 5, "mulligan": false, "required_score": 99 }""");
        var watched = new Dictionary<int, float>();
        var steps = 0;
        // Adds up, for each round, the time in which the player can only watch: the match is not
        // over, asks for nothing and is outside the Turns phase. Frames of 0.5 and 0.25 seconds in
        // round 3 leave watched[3] at 0.75.
        using var timing = Streams
            .EveryFrame()
            .Where(_ => match is { IsOver: false, Request: null, State.Phase: not GamePhase.Turns })
            .Subscribe(_ => watched[match.Round] = watched.GetValueOrDefault(match.Round) + Time.Delta);
        // Compares the cards after each step of the match, except while the model names a card to
        // drag.
        using var checking = game.Get<IMatchService>()
            .LatestGameDeltaIndex.Where(_ => match.Model.InputState?.CardToDrag is null)
            .Subscribe(_ =>
            {
                AssertCardsAgreeWithTheState(match);
                steps++;
            });

        var rivalScore = match.Screen.scoringViewModel!.opponentSideScoringWidget!.text!;
        var counted = new List<int>();
        // Collects each new value that the rival's score label shows. The text must be a whole
        // number in every frame, because anything else makes Parse throw.
        using var counting = Streams
            .EveryFrame()
            .Select(_ => int.Parse(rivalScore.Text))
            .DistinctUntilChanged()
            .Subscribe(counted.Add);

        match.PlayToTheEnd();

        // A list equal to its own sorted copy never went down: 0, 2, 5 passes, while 0, 5, 2 means
        // that the score ran backwards on screen.
        Assert.Equal(counted.Order(), counted);
        // Makes sure that the checks in the subscription above really ran, and did so many times.
        Assert.True(steps > 50);
        // The limits are in seconds of watching. The average round must take 4 to 8, and a single
        // one may take up to 10, or 14 from round 7 on.
        Assert.InRange(watched.Values.Average(), 4, 8);

        // The last round is the fullest.
        Assert.All(watched, round => Assert.InRange(round.Value, 1, round.Key < 7 ? 10 : 14));
    }

    [Fact]
    public void ARetreatEndsTheMatchWhichCanThenBeWatchedAgain()
    {
        using var game = TestGame.AtHub(Repeatable);
        var match = game.StartMatch();
        match.TakeTurn();
        match.TakeTurn();
        match.TakeTurn();
        game.PressKey(Key.Escape);
        game.Click("Match ID");
        game.UntilShown("Copied.");
        game.Screenshot("match/settings");
        // The clipboard now holds the match's ID, which StartReplay needs below. It is read after
        // "Copied." appears, so that it cannot still hold older contents.
        var matchId = game.Platform.Clipboard;
        game.PressKey(Key.Escape);
        match.Retreat();
        game.Advance(1.5);
        game.Screenshot("match/retreat");
        match.Leave();
        game.ContinueToHub();

        game.Run(game.Get<ReplayService>().StartReplay(matchId, perspective: 0));
        game.UntilRoute(Routes.Match);
        var replay = game.Match;
        var controls = replay.Screen.replayControls!;
        game.Click("Close location");
        game.Click(controls.playReplayButton);
        game.Advance(6);
        var paused = replay.State.UpdateIndex;
        game.Click(controls.nextActionButton);
        game.Advance(6);
        // A single step may move the index by one or two updates: from 12 it must reach 13 or 14
        // and stay there for the six seconds. Standing still or playing on would both fail.
        Assert.InRange(replay.State.UpdateIndex, paused + 1, paused + 2);
        game.Screenshot("match/replay");

        game.Click(controls.playReplayButton);
        game.Until(() => replay.State.EndState is { Dismissed: true }, seconds: 120);
        game.Platform.Size = new(1600, 900);
        game.Advance(1);
        game.Screenshot("match/replay-over");

        // In a wide window, the way on reaches out from under the controls that hide it.
        var unseen = replay.Screen.phaseControls!.endTurnButton!.SceneObject.RectTransform.ScreenRect();
        // Aims six pixels inside the hidden button's upper Y bound. The route must still be the
        // match afterwards, since only the replay's own button may lead out.
        game.Click(new Vector2(unseen.Centre.X, unseen.Max.Y - 6));
        game.Advance(1);
        Assert.Equal(Routes.Match, game.Route);
        game.Click(controls.endReplayButton);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void AWinRaisesTheRankAndItsCardCanBeUpgradedOnTheSpot()
    {
        using var game = TestGame.AtHub(Repeatable);
        // Starting at rank 1 gives the climb a known base: this one win with a raised stake must
        // bring the player to rank 2.
        game.ChangePlayer(player => player.Profile.Ranked = new(Rank: 1, HighestRankAchieved: 1));
        var match = game.StartMatch();
        match.TakeTurn();
        game.Click("Stake");
        for (var turn = 0; turn < 3; turn++)
            match.TakeTurn();

        // A card that the player is reading stays open over the result.
        game.Click(match.HandCard(match.Player.Hand[0]));
        game.Until(() => match.Loader.detailCardScreen!.Model?.Show == true);
        game.Advance(1);
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        game.UntilShown("Victory");
        // The result is already announced, yet the card stays open until the player closes it with
        // Escape.
        Assert.True(match.Loader.detailCardScreen!.Model!.Show);
        game.PressKey(Key.Escape);
        game.Advance(1);
        game.Screenshot("match/victory");
        match.Leave();

        game.UntilRoute(Routes.PostMatch);
        game.Advance(4);
        game.Screenshot("match/won");
        Assert.Equal(2, game.Get<IRankedService>().RankLevel);

        game.Click("Continue");
        game.UntilShown("A new rank");
        game.Click("Continue");
        var coins = game.Get<IWalletService>().GetCurrencyAmount("COINS");
        game.Click("Upgrade");
        // Waits until the upgrade has run its course and both buttons react again. Only then is
        // the amount of coins sure to be worth comparing.
        game.Until(() => game.CanClick("Collection level") && game.CanClick("Continue"));
        game.Advance(1);
        game.Screenshot("match/upgraded");
        Assert.True(game.Get<IWalletService>().GetCurrencyAmount("COINS") < coins);
        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void ARetreatBeforeAnyCardIsPlayedStillLeadsBackToTheHub()
    {
        using var game = TestGame.AtHub(Repeatable);
        var match = game.StartMatch();
        match.TakeTurn();
        match.Retreat();
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        Assert.True(game.Shows("You retreated"));
        // With no card played there is no reward in coins to list, and the screen says so about
        // experience instead of leaving a gap.
        Assert.False(game.Shows("Coins"));
        game.UntilShown("No card gained experience");
        game.Screenshot("match/no-experience");
        game.ContinueToHub();
    }

    [Fact]
    public void AMatchInWhichNobodyScoresIsADraw()
    {
        using var game = TestGame.AtHub(Repeatable);
        // A level score after the only planned round brings extra rounds, so the script gives the
        // rival several empty turns and not just one.
        var match = game.StartMatch("""{ "mulligan": false, "rounds": 1, "opponent_turns": [[], [], [], []] }""");
        while (!match.IsOver)
        {
            match.Confirm();
            // Confirming leads either to another request or to the end, and waiting for only one
            // of them could hang in the other case.
            game.Until(() => match.IsOver || match.Request is not null);
        }

        game.UntilShown("Draw");
        match.Leave();
        game.Until(() => game.Route != Routes.Match);
    }

    [Fact]
    public void AbilitiesThatAskForAChoiceAreAnsweredByPointer()
    {
        using var game = TestGame.AtHub(Repeatable);
        var match = game.StartMatch("picks_and_tricks");
        var asked = false;
        match.AtRest = () =>
        {
            // True for a choice of action and also when nothing is asked. In the latter case the
            // line check finds no deployment and asserts nothing. What remains is a request of
            // another kind, which is the pick this test is about.
            if (match.Request is not { ChooseAction: null })
            {
                AssertLinesShowWhereToPlay(match);
                return;
            }
            asked = true;
            game.Screenshot("match/pick");
            Assert.True(game.Shows("Pick a"), "The prompt does not say what the choice is for.");
        };
        match.PlayToTheEnd();
        // The checks in the hook prove nothing unless a pick came up at least once during the
        // match.
        Assert.True(asked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AMatchIsTakenUpAgainAfterARestart(bool ofTheServerToo)
    {
        using var game = TestGame.AtHub(Repeatable);
        game.ExpectError("");
        var match = game.StartMatch();
        match.TakeTurn();
        match.TakeTurn();
        match.TakeTurn();
        var (round, hand) = (match.Round, match.Player.Hand);

        // With true the server is restarted as well, so the match has to survive on that side too
        // and not only in the restarted game.
        if (ofTheServerToo)
        {
            game.StopServer();
            game.StartServer();
        }
        game.Restart();
        game.UntilRoute(Routes.Match, seconds: 60);
        // The restart makes a new game, so the driver is fetched again. The round and the hand
        // saved before it are the proof that this is the same match.
        match = game.Match.UntilAsked();
        Assert.Equal(round, match.Round);
        Assert.Equal(hand, match.Player.Hand);
        match.TakeTurn();
    }

    [Fact]
    public void ALevelMatchAnnouncesAnExtraRound()
    {
        using var game = TestGame.AtHub(Repeatable);
        var match = game.StartMatch("one_round");
        var banner = match.Screen.nextTurnBanner!;
        Assert.True(banner.Model!.IsLastRound);

        match.Confirm();
        // The flag alone would be met before anything can be seen, so the wait also requires the
        // banner's animation object to be active.
        match.Until(() => banner.Model.IsExtraRound && banner.roundPlayableDirector!.SceneObject.ActiveInHierarchy);
        game.Advance(0.7f);
        game.Screenshot("match/extra-round");

        // The planned last round has become an extra one, so the two flags must have changed
        // places while the banner is showing.
        Assert.True(banner.Model is { IsExtraRound: true, IsLastRound: false, Show: true });
    }

    [Fact]
    public void AMatchWhoseStateNeverComesLeadsBackToTheHub()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("Failed to get team indices");
        game.Get<INavigationService>().PushState(Routes.Match);
        game.UntilShown("match_load_timeout", seconds: 40);
        // The message about the timeout is shown at the hub, not over the match screen that never
        // filled.
        Assert.Equal(Routes.Frontend, game.Route);
        game.UntilRoute(Routes.Frontend);
    }

    /// <summary>Also when the last thing that the player did was to pick a card.</summary>
    static void AssertLinesShowWhereToPlay(MatchDriver match)
    {
        // Checks only when at least one card has a slot to go to. A missing request or action
        // makes the whole chain null, which is not true, so nothing is asserted then.
        if (match.Request?.ChooseAction?.PossibleDeployment.Values.Any(slots => slots.Count > 0) == true)
            Assert.All(
                match.Screen.Model!.GridModel.GameGrid.SlotDefinitions.Values,
                slot => Assert.Equal(slot.PlayerCanSupportSlots, slot.PlayerSupportingSlots)
            );
    }

    /// <summary>
    /// Compares cards by index, first the hand and then the board. Both sides are sorted, so a
    /// different order on screen is no failure, but a missing, extra or doubled card is.
    /// </summary>
    static void AssertCardsAgreeWithTheState(MatchDriver match)
    {
        var hand = match.Screen.playerHand!.SpawnedCards.Select(view => view.Model!.CardIndex);
        Assert.Equal(match.Player.Hand.Order(), hand.Order());

        // A card counts as placed when it lies in a slot or is on its way to one. Negative card
        // indices are passed over. A card found in both groups with the same slot counts once,
        // because Union drops duplicates: index 3 in player_GruntMid for team 0 gives a single (0,
        // 3, "player_GruntMid").
        var placed = match.State.Teams.SelectMany(
            (team, index) =>
                team
                    .ActiveCards.Where(slot => slot.Value >= 0)
                    .Select(slot => (index, slot.Value, (string?)slot.Key))
                    .Union(
                        team.TransitioningCards.Where(card => card.Value.ToLocation == CardLocation.Active)
                            .Select(card => (index, card.Key, card.Value.ToSlot))
                    )
        );
        // Views without a slot and cards that have been replaced are left out, since the state no
        // longer lists them as placed.
        var shown = match
            .Screen.boardCards!.GetCards()
            .Values.Select(view => view.Model!)
            .Where(card => card.SlotID is not null && !card.Replaced)
            .Select(card => (card.TeamIndex, card.CardIndex, card.SlotID));
        Assert.Equal(placed.Order(), shown.Order());
    }

    /// <summary>Unlike the cards, the figures may still be counting when the next state is shown.</summary>
    static void AssertViewsAgreeWithTheState(MatchDriver match)
    {
        AssertCardsAgreeWithTheState(match);
        // Matches the full text of a label, so a blood of 2 is not satisfied by a label that reads
        // 12.
        Assert.Contains($"{match.Player.Blood}", TextsOf(match.Screen.playerBlood!));
        Assert.All(
            match.State.Teams,
            team => Assert.Contains($"{team.TotalScore}", TextsOf(match.Screen.scoringViewModel!))
        );

        static IEnumerable<string> TextsOf(Component view) =>
            view.GetComponentsInChildren<Label>().Select(Sight.TextOf);
    }
}
