/*
 * Plays the game over a line whose failures each test chooses, and checks that nothing is lost,
 * done twice or wrongly reported. A test sets Line.State to silence the line, to lose the replies
 * alone or to let it work again; Delay slows it, and Cut and Strand break connections. Many tests
 * follow one path: act while the line is down, wait for what the player is shown, set the line to
 * Working and compare the outcome. DuringSilence does this for short outages, and HostLobby
 * prepares the matches against a friend.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>What a player goes through on a line that nobody hangs up, but that carries nothing.</summary>
public sealed class BadLineTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub(new() { Line = true });

    /// <summary>
    /// Exists because the game is created with the Line option above; without it the tests here
    /// would fail on null.
    /// </summary>
    Line Line => game.Line!;
    /// <summary>
    /// Reads the present value of Alive. DuringSilence waits for it to fall and to rise again, and
    /// so knows when the game has noticed an outage and when it has got over it.
    /// </summary>
    bool IsAnswered => game.Get<INakamaConnection>().Alive.Current();

    public void Dispose() => game.Dispose();

    [Fact]
    public void AMatchGoesOnByItselfAfterAShortSilenceAndFromTheCityAfterALongOne()
    {
        game.ExpectError("");
        var match = game.StartMatch();
        match.TakeTurn();

        Line.State = LineState.Silent;
        game.UntilShown("Stop waiting", seconds: 30);
        game.Screenshot("bad-line/match-covered");
        Line.State = LineState.Working;
        game.Until(() => !game.Shows("Stop waiting"));
        match.TakeTurn();

        // This silence lasts until the game gives up the match by itself. The first one ended
        // while the match was still covered, and play went on without a click; now the player has
        // to dismiss the error and choose Rejoin.
        Line.State = LineState.Silent;
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.UntilShown("Connection failed");
        game.Screenshot("bad-line/match-left");
        game.Click("OK");
        Line.State = LineState.Working;
        game.Until(() => game.CanClick("Rejoin"), seconds: 60);
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked().TakeTurn();
    }

    [Fact]
    public void TheChronicleTooLeadsBackIntoAMatchOfTheCity()
    {
        game.ExpectError("");
        game.StartMatch().TakeTurn();
        Line.State = LineState.Silent;
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Click("OK");
        Line.State = LineState.Working;
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Until(() => game.CanClick("Rejoin"), seconds: 60);
        game.Screenshot("bad-line/chronicle-rejoin");
        // Set by the hook at any step and never cleared, so an offer that shows for a single step
        // on the way into the match is enough to fail the test.
        var offersAnother = false;
        game.Stepped += _ => offersAnother |= game.Shows("Play level 1");
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        Assert.False(offersAnother);
        game.Match.UntilAsked().Retreat();
        game.Match.Leave();
        game.ContinueToHub();
        game.Until(() => game.CanClick("Play"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void APlayerWhomALongSilenceHasLedToTheCityReturnsHoweverOftenTheLineFails(int framesOnline)
    {
        game.ExpectError("");
        game.StartMatch().EndTurn();
        var connected = game.Get<INakamaConnection>().Connected;
        Line.State = LineState.Silent;
        game.UntilRoute(Routes.Frontend, seconds: 60);
        // Twice the game gets its connection back and loses it again, with the error still
        // undismissed. With framesOnline at 0 the line falls silent before the game takes another
        // step, with 1 it has one step in which to begin its return.
        for (var failures = 0; failures < 2; failures++)
        {
            Line.State = LineState.Working;
            game.Until(() => connected.Current(), seconds: 30);
            game.Step(framesOnline);
            Line.State = LineState.Silent;
            game.Until(() => !connected.Current(), seconds: 30);
        }

        Line.State = LineState.Working;
        game.Click("OK");
        game.Until(() => game.CanClick("Rejoin"), seconds: 60);
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked().TakeTurn();
    }

    [Fact]
    public void AMatchGoesOnWithinSecondsWhenOnlyTheOldConnectionsAreDead()
    {
        game.ExpectError("");
        var match = game.StartMatch();
        match.TakeTurn();

        var connected = game.Get<INakamaConnection>().Connected;
        // The line itself keeps working, so a new connection can succeed at once. The loss has to
        // be noticed within seven seconds and mended within three more.
        Line.Strand();
        game.Until(() => !connected.Current(), seconds: 7);
        game.Until(() => connected.Current(), seconds: 3);
        match.TakeTurn();
    }

    [Fact]
    public void TheSeasonsTrackOpensWithoutAnAnswer()
    {
        game.ExpectError("");
        Line.State = LineState.Silent;
        game.Click(game.View<SeasonWidgetViewModel>());
        game.UntilRoute(Routes.SeasonPass, seconds: 3);
    }

    [Fact]
    public void ASlowLineIsNotTakenForASilentOne()
    {
        var losses = 0;
        // Skip(1) drops the value that is there on subscribing, so just the changes are counted. A
        // loss and its repair would count as two, which does not matter, as none is allowed.
        using var watch = game.Get<INakamaConnection>().Connected.Skip(1).Subscribe(_ => losses++);
        Line.Delay = TimeSpan.FromSeconds(1.5);
        game.Advance(20);
        Assert.Equal(0, losses);
    }

    [Fact]
    public void AServerThatRefusesHeartbeatsIsNotTakenForASilentOne()
    {
        var match = game.StartMatch();
        var refusals = 0;
        // A refusal is still an answer, and so proves that the line carries something. The count
        // shows at the end that heartbeats were really sent; without it, zero losses could mean
        // that none had been tried.
        game.Intercept(
            "ping",
            _ =>
            {
                refusals++;
                throw LocalServer.Protocol.Refusal.NotFound("No heartbeats here");
            }
        );
        var losses = 0;
        using var watch = game.Get<INakamaConnection>().Connected.Skip(1).Subscribe(_ => losses++);

        match.TakeTurn();
        game.Advance(20);
        match.TakeTurn();

        Assert.True(refusals > 5);
        Assert.Equal(0, losses);
    }

    [Fact]
    public void AStartOverASilentLineGoesOnOnceItsErrorIsDismissed()
    {
        game.ExpectError("");
        Line.State = LineState.Silent;
        game.Restart();
        game.UntilShown("Connection failed", seconds: 60);
        game.Advance(1);
        game.Screenshot("bad-line/start");

        Line.State = LineState.Working;
        // The line works for ten seconds before the error is dismissed, so the start has to go on
        // from the click even though the line recovered long before.
        game.Advance(10);
        game.Click("OK");
        game.UntilRoute(Routes.Frontend, seconds: 60);
    }

    [Fact]
    public void AMachineThatWasBusyOrAsleepLosesNothing()
    {
        var losses = 0;
        using var watch = game.Get<INakamaConnection>().Connected.Skip(1).Subscribe(_ => losses++);
        // Tick lets the whole time pass in one go, up to a minute, and the game must not take that
        // gap for silence on the line. The second after it gives the game time to react before the
        // next gap.
        foreach (var seconds in new[] { 3, 60, 3, 20 })
        {
            game.Application.Tick(seconds);
            game.Advance(1);
        }

        game.Advance(20);
        Assert.Equal(0, losses);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABlipJustAfterAnOpponentIsFoundLeadsIntoTheirMatch(bool beforeJoining)
    {
        game.ExpectError("");
        var invitation = HostLobby();
        using var friend = new Friend(game);
        friend.Search(invitation);
        friend.Join();
        var connection = game.Get<INakamaConnection>();
        // The line is cut either right after the friend has joined or once the game itself counts
        // as in the match.
        if (!beforeJoining)
            game.Until(() => connection.GetUserMatchState() == UserMatchStates.InMatch);

        // Counts searches begun after this point. Before joining, the state is still FindingMatch,
        // so the first value is the search already running and is skipped; once in the match there
        // is no such value to skip.
        var searches = 0;
        using var watch = connection
            .UserMatchState.Where(state => state == UserMatchStates.FindingMatch)
            .Skip(beforeJoining ? 1 : 0)
            .Subscribe(_ => searches++);

        Line.Cut();
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked().TakeTurn();

        Assert.Equal(0, searches);
    }

    [Fact]
    public void AHostWhoseOldSearchOutlivesItsSocketStillMeetsTheFriend()
    {
        game.ExpectError("");
        var invitation = HostLobby();
        // Taken hold of before the connections die, so the first pairing that comes afterwards
        // cannot be missed. It carries no match, and the host must still be there for the friend
        // who searches next.
        var pairing = game.Get<INakamaConnection>().MatchmakerMatched.FirstValue();
        Line.Strand();
        Assert.Null(game.Run(pairing).MatchId);
        game.Screenshot("bad-line/lobby");

        using var friend = new Friend(game);
        friend.Search(invitation);
        friend.Join();
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked();
    }

    [Fact]
    public void ATurnEndedDuringAShortOutageIsPlayedOnce()
    {
        game.ExpectError("");
        var match = game.StartMatch("""{ "mulligan": false }""");
        while (match.Playable.Count == 0)
            match.EndTurn();
        var (round, card) = (match.Round, match.Playable[0]);
        match.Play(card, match.FreeSlots(card)[0]);

        game.CutLine();
        match.EndTurn();

        // A turn that was lost would leave the round as it was, and one played twice would add
        // two: from round 3 the match has to stand at 4. The hand shows that the card went with
        // it.
        Assert.Equal(round + 1, match.Round);
        Assert.DoesNotContain(card, match.Player.Hand);
    }

    [Fact]
    public void ATurnEndedOverASilentLineWaitsInTheMatchForAPlayerWhoStopsWaiting()
    {
        game.ExpectError("");
        var match = game.StartMatch("""{ "mulligan": false }""");
        while (match.Playable.Count == 0)
            match.EndTurn();
        var (round, card) = (match.Round, match.Playable[0]);
        // Silenced before the card is played, so neither the move nor the end of the turn gets
        // through.
        Line.State = LineState.Silent;
        match.Play(card, match.FreeSlots(card)[0]);
        game.Click("End turn");
        game.UntilShown("Stop waiting", seconds: 30);
        game.Click("Stop waiting");
        game.UntilRoute(Routes.Frontend);

        Line.State = LineState.Working;
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        // Ends the same round that was ended in vain over the silent line. The card is not played
        // again here, so its absence from the hand shows that the move was kept.
        game.Match.UntilAsked().EndTurn();

        Assert.Equal(round + 1, game.Match.Round);
        Assert.DoesNotContain(card, game.Match.Player.Hand);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AChoiceMadeOverADeadLineCountsOnceItWorks(bool isCut)
    {
        game.ExpectError("");
        var match = game.StartMatch();
        DuringSilence(
            () =>
            {
                game.Click("End turn");
                game.Advance(1);
                game.Screenshot("bad-line/opening-hand-confirmed");
                // The opening hand has to look confirmed at once, although the server cannot have
                // heard of it.
                Assert.False(game.Shows("Click the cards"));
            },
            isCut
        );
        match.UntilAsked();
        Assert.Equal(GamePhase.Turns, match.State.Phase);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AStakeThatIsLostOnTheLineHasNotBeenMade(bool isCut)
    {
        game.ExpectError("");
        var match = game.StartMatch();
        match.TakeTurn();
        // The message may come and go while DuringSilence is still waiting, so it is looked for at
        // each step and remembered.
        var isTold = false;
        game.Stepped += _ => isTold |= game.Shows("The stake has not been doubled");
        DuringSilence(() => game.Click("Stake"), isCut);
        game.Until(() => isTold, seconds: 3);
        game.Advance(0.4);
        game.Screenshot($"bad-line/stake-lost-{isCut}");
        match.UntilAsked();
        // Neither the stake nor the player's mark has changed, so the offer to double returns and
        // a second click has to work.
        Assert.Equal((1, false), (match.State.NextStake, match.Player.HasStaked));
        game.UntilShown("Double", seconds: 3);

        game.Click("Stake");
        game.Until(() => match.Model.PlayerTeam.State.JustStaked, seconds: 10);
    }

    [Fact]
    public void AStakeWhoseAnswerIsLostIsAnnouncedOnce()
    {
        game.ExpectError("");
        var match = game.StartMatch();
        match.TakeTurn();
        // Counts how often the text appears, not how long it stays: thirty steps in a row count
        // once, while a text that vanishes and returns counts twice.
        var (isAnnounced, announcements) = (false, 0);
        game.Stepped += _ =>
        {
            var wasAnnounced = isAnnounced;
            isAnnounced = game.Shows("You double the stake");
            announcements += isAnnounced && !wasAnnounced ? 1 : 0;
        };

        // The pointer rests on the button before the line fails, so that just the press and the
        // release fall into the outage.
        game.Until(() => game.CanClick("Stake"));
        game.Hover("Stake");
        game.Advance(EventSystem.SecondsToMean);
        // Unlike in the test before, the stake reaches the server and only the answer is lost. The
        // game must find out that it was made, without announcing it again.
        DuringSilence(
            () =>
            {
                game.Press();
                game.Lift();
            },
            silence: LineState.LosingReplies
        );
        game.Until(() => match.Player.HasStaked);
        game.Advance(5);
        Assert.Equal(1, announcements);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void ASearchOutlastsAShortSilence(double secondsIntoIt)
    {
        game.ExpectError("");
        game.Click("Play");
        // With 0 the silence begins right after the click on Play, with 3 the search has been
        // running for a while.
        game.Advance(secondsIntoIt);
        DuringSilence(() => game.Advance(4));
        game.UntilRoute(Routes.Match, seconds: 40);
        game.Match.UntilAsked();
        Assert.False(game.CanClick("OK"));
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(false, 30)]
    [InlineData(true, 2)]
    public void ASearchIsCalledOffWithoutAConnectionToo(bool isServerGone, double seconds)
    {
        game.ExpectError("");
        game.Click("Play");
        game.UntilShown("Waiting for a rival");
        game.Advance(0.5);
        // A server that is gone breaks the connection, while a silent line leaves it open with
        // nothing on it. Cancel has to work in both cases.
        if (isServerGone)
            game.StopServer();
        else
            Line.State = LineState.Silent;
        game.Click("Cancel");
        game.Advance(seconds);

        if (isServerGone)
            game.StartServer();
        Line.State = LineState.Working;
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.Until(() => IsAnswered);
        if (game.CanClick("OK"))
            game.Click("OK"); // A long silence ends a search by itself, too.
        // Time for a search that was not really called off to show itself, by a match or by the
        // state checked below.
        game.Advance(20);
        Assert.Equal(Routes.Frontend, game.Route);
        Assert.NotEqual(UserMatchStates.FindingMatch, game.Get<INakamaConnection>().GetUserMatchState());
        game.StartMatch();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void AFinishedMatchCanBeLeftOverASilentLine(double afterSilence)
    {
        game.ExpectError("");
        game.StartMatch().EndTurn();
        game.Match.Retreat();
        game.Match.Settle();
        // The match is already settled when the line fails. The player leaves it either at once or
        // after twelve seconds of silence.
        Line.State = LineState.Silent;
        game.Advance(afterSilence);
        game.Match.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.Advance(1);
        game.Screenshot("bad-line/result");

        game.ContinueToHub();
        game.OpenCollection();
        // A player who has left a finished match is not to be moved from the collection by the
        // silence that goes on.
        game.Advance(15);
        Assert.Equal(Routes.CardCollection, game.Route);
        Line.State = LineState.Working;
        game.Advance(20);
        game.Restart();
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.StartMatch();
    }

    [Fact]
    public void WhatIsBoughtOverASlowLineIsThereAtOnceUnlessTheServerRefuses()
    {
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Wallet["GEMS"]) = (0, 600));
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        Look("offer_coins_150");
        var buy = game.BuyButton;
        game.Advance(1);

        // What is read meanwhile does not know of the purchase yet.
        Line.Delay = TimeSpan.FromSeconds(2);
        // Asks for the account just before the purchase. With two seconds of delay the answer
        // comes after the click and still shows the old wallet.
        game.Get<INakamaConnection>().UpdateAccount().Forget();
        game.Advance(0.2);
        game.Click(buy);
        Assert.False(game.View<ShopScreenViewModel>().IsDestroyed || game.Shows("Buy for"));
        // Starts after the click, when the bought coins should already be shown. If the late
        // answer overwrote them, the balance would fall back to 0 for a while and the minimum
        // would keep that.
        var least = Balance("COINS");
        game.Stepped += _ => least = Math.Min(least, Balance("COINS"));
        game.Advance(6);
        Assert.Equal((150, 150), (least, game.Profile.Wallet["COINS"]));

        game.ExpectError("transaction failed");
        Look("offer_foundry");
        // Changes the wallet on the server alone. The game still believes that it has the gems, so
        // it shows the purchase as done and learns of the refusal later.
        game.Server.Backend.Players.Change(game.PlayerId, player => player.Profile.Wallet["GEMS"] = 0);
        game.Hold(game.BuyButton, 1.5);
        game.UntilRoute(Routes.GachaRewards, seconds: 2);
        // The reveal is open and the gems are deducted before the refusal is known. Afterwards
        // both balances have to follow the server's, down to 0 gems.
        Assert.Equal(190, Balance("GEMS"));
        game.UntilShown("You cannot afford this yet.");
        game.Screenshot("bad-line/refused");
        game.Click("OK");
        game.SitThroughRewards();
        game.UntilRoute(Routes.Shop);
        game.Until(() => (Balance("COINS"), Balance("GEMS")) == (150, 0));

        int Balance(string currency) => game.Get<IWalletService>().GetCurrencyAmount(currency);

        void Look(string id) =>
            game.Click(
                game.View<ShopScreenViewModel>()
                    .GetComponentsInChildren<ShopItemViewModel>()
                    .Single(tile => tile.Model!.ShopItemId == id)
                    .buyButton
            );
    }

    [Fact]
    public void RewardsAreRevealedOneByOneWhileTheirAnswersAreLost()
    {
        game.ExpectError("");
        game.ChangePlayer(player => player.Profile.CollectionScore = 60);
        Line.State = LineState.LosingReplies;
        // Both levels are claimed without waiting for either, so the two reveals have to queue.
        foreach (var (index, level) in Catalogue.CollectionLevels.Index())
            if (level.Amount is 48 or 60)
                game.Get<ICollectionLevelService>().ClaimCollectionLevelReward(index).Forget();

        string[] rewards = ["Keeper of Names", "Alley Knife"];
        game.Until(() => rewards.Any(game.Shows));
        // Either reward may come first. If Alley Knife shows, the next is Keeper of Names; Single
        // fails if both show at once.
        var next = rewards.Single(name => !game.Shows(name));
        game.Click("Continue");
        game.UntilShown(next);
        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);

        Line.State = LineState.Working;
        game.Until(() => game.Profile.CollectionLevelsClaimed.Count == 2, seconds: 60);
    }

    [Fact]
    public void ARewardThatCameLateIsNotCoveredByTheNoticeOfItsWait()
    {
        game.ExpectError("");
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        var tiles = game.View<ShopScreenViewModel>().GetComponentsInChildren<ShopItemViewModel>();
        game.Click(tiles.Single(tile => tile.Model!.ShopItemId == "offer_card_pack").buyButton);
        var buy = game.BuyButton;
        game.Advance(1);
        Line.State = LineState.Silent;
        game.Click(buy);
        game.UntilShown("No answer yet", seconds: 60);

        // The notice is left standing on purpose, so the reveal has to take its place without a
        // click.
        Line.State = LineState.Working;
        game.UntilRoute(Routes.GachaRewards, seconds: 60);
        game.Advance(1);
        Assert.False(game.Shows("No answer yet"));
    }

    [Fact]
    public void APackThatWasPaidIsNotOfferedForGemsWhenItIsAskedForAgain()
    {
        game.ExpectError("");
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 400);
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        Line.State = LineState.Silent;
        Buy();
        game.UntilShown("No answer yet", seconds: 60);
        game.Click("OK");
        game.Advance(1);
        Buy();
        // The first request waited up to sixty seconds for this notice. The second has to get it
        // within one, and leave the player in the shop, because the first is still unanswered.
        game.UntilShown("No answer yet", seconds: 1);
        game.Advance(1);
        game.Screenshot("bad-line/pack-again");
        Assert.Equal(Routes.Shop, game.Route);

        Line.State = LineState.Working;
        game.UntilRoute(Routes.GachaRewards, seconds: 60);
        // Both clicks belong to one purchase, which takes the 400 coins and opens one reveal.
        Assert.Equal(0, game.Profile.Wallet["COINS"]);

        void Buy()
        {
            var tiles = game.View<ShopScreenViewModel>().GetComponentsInChildren<ShopItemViewModel>();
            game.Click(tiles.Single(tile => tile.Model!.ShopItemId == "offer_card_pack").buyButton);
            game.Advance(1);
            game.Click(game.BuyButton);
        }
    }

    [Fact]
    public void ANameThatIsSavedLateClosesItsDialog()
    {
        game.ExpectError("");
        game.Open(Routes.ChangeName, new() { [Consts.NavigationParams.IsPopup] = true });
        game.Type("Harbour Cat");
        Line.State = LineState.Silent;
        game.Click("Save");
        game.UntilShown("No answer yet", seconds: 60);
        game.Click("OK");
        game.Advance(1);
        game.Screenshot("bad-line/name-waits");
        // Dismissing the notice leaves the dialog open and usable. It closes later without another
        // click, once the name is saved.
        Assert.True(game.CanClick("Save"));

        Line.State = LineState.Working;
        game.UntilRoute(Routes.Frontend, seconds: 60);
        game.UntilShown("Harbour Cat");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnUpgradeThatComesLateIsShownToWhoeverStillLooksAtTheCard(bool stays)
    {
        game.ExpectError("");
        var id = game.Profile.Cards.Keys.First();
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Cards[id].Xp) = (2000, 500));
        game.Open(Routes.CardInstance + id);
        game.Click(game.LargeCard.upgradeModeButton);
        game.Advance(1);
        Line.State = LineState.Silent;
        game.Click(game.LargeCard.upgradeCardButton!.button);
        game.UntilShown("No answer yet", seconds: 60);
        game.Click("OK");
        game.Advance(1);
        if (!stays)
            game.Escape();

        // The input blocker is up while the upgrade is played, so seeing it at any step counts.
        // The hook is set before the line works, in order not to miss the start.
        var isPlayed = false;
        game.Stepped += _ => isPlayed |= game.LargeCard.fullscreenControl!.inputBlocker!.ActiveSelf;
        Line.State = LineState.Working;
        game.Until(() => game.Profile.Cards[id].Level == 2, seconds: 60);
        game.Advance(8);
        game.Screenshot($"bad-line/late-upgrade-{stays}");
        Assert.Equal(stays, isPlayed);
        // Whether or not the player has stayed to see it, the collection has to know the new
        // level.
        Assert.Equal(2, game.Get<ICardCollectionService>().GetCardInstance(id).GetCardLevel());
    }

    [Fact]
    public void AChronicleLevelWhoseStartWasNotAnsweredCostsNoLife()
    {
        game.ExpectError("");
        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Intercept(
            "play_chronicles_game",
            start =>
            {
                // The replies are lost from the moment the request reaches the server, and the
                // start still runs. So a match exists there, although the game reports that none
                // was made.
                Line.State = LineState.LosingReplies;
                return start();
            }
        );
        game.Click("Play level 1");
        game.UntilShown("No match made");
        Line.State = LineState.Working;
        game.Until(() => IsAnswered);
        game.Click("OK");
        game.Advance(1);

        game.Until(() => game.CanClick("Rejoin"));
        game.Click("Rejoin");
        game.UntilRoute(Routes.Match);
        var match = game.Match.UntilAsked();
        Assert.Empty(game.Profile.Chronicle.Strikes);

        match.Confirm();
        match.UntilAsked().Retreat();
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.Click("Continue");
        game.UntilRoute(Routes.Chronicles);
    }

    [Fact]
    public void AClaimWhoseScreenCannotBeRefreshedIsNotCalledRefused()
    {
        game.ExpectError("");
        game.ChangePlayer(player =>
            player.Profile.ChallengeEvents["daily_tasks"].Points = Catalogue.ChallengeEvents[0].Milestones[0].Amount
        );
        game.Click("Tasks");
        game.UntilRoute(Routes.DailyTasks);
        // The delay leaves room to fail between the claim and the refresh of its screen: the claim
        // is answered, the reveal opens, and then the line goes.
        Line.Delay = TimeSpan.FromSeconds(0.6);
        game.Click("Claim rewards");
        game.UntilRoute(Routes.GachaRewards);
        // Silenced before it is cut, so that the game cannot simply connect again.
        Line.State = LineState.Silent;
        Line.Cut();
        game.Advance(3);
        Assert.False(game.Shows("Reward not claimed"));
    }

    [Fact]
    public void ATutorialMatchThatTheLineKeepsFromBeginningIsReported()
    {
        game.ExpectError("");
        game.Open(Routes.Settings, new() { [Consts.NavigationParams.IsPopup] = true });
        Line.State = LineState.Silent;
        game.Click("Replay the tutorial");
        game.UntilShown("No match made", seconds: 30);
    }

    /// <summary>Opens a private lobby, and gives the search with which a friend joins it.</summary>
    MatchMakingOptions HostLobby()
    {
        var deck = game.Get<IDeckService>().GetSelectedDeckId()!;
        var lobby = new MatchMakingOptions(
            GameMode.Ranked,
            deck,
            MatchMakingOptions.HostileTakeover,
            isHost: true,
            null
        );
        game.Get<INavigationService>().OpenMatchmaking(lobby);
        // The friend may search only once the host's own search is running. The two searches share
        // the match type and the lobby code, and differ in who is the host.
        game.Until(() => game.Get<INakamaConnection>().GetUserMatchState() == UserMatchStates.FindingMatch);
        return new(GameMode.Ranked, deck, lobby.MatchType, isHost: false, lobby.LobbyCode);
    }

    /// <summary>Does something on a line that carries nothing, and waits until the game has found its way back.</summary>
    /// <param name="isCut">Whether the game has noticed, and has no connection to send over.</param>
    void DuringSilence(Action act, bool isCut = false, LineState silence = LineState.Silent)
    {
        // The silence comes before the cut, or the game could connect again before the act.
        Line.State = silence;
        if (isCut)
            game.CutLine();
        act();
        // If the line worked again at once, the outage could pass unnoticed and the test would
        // prove nothing. On return the game is being answered again, so callers can check the
        // outcome directly.
        game.Until(() => !IsAnswered, seconds: 10);
        Line.State = LineState.Working;
        game.Until(() => IsAnswered);
    }
}
