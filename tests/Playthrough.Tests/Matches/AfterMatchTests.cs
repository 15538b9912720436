/*
 * Covers what follows a match: the result screen, ranked rewards, card upgrades, the reminder in
 * the hub and results that were never seen. Tests either finish a real match, often with its
 * winner forced through the debug service, or open the post-match route directly with made-up
 * experience for a card. Profiles are changed on the server side before the step that reads them,
 * so that one win or one upgrade lands just on the boundary under test. Routes and on-screen texts
 * are then awaited in the order in which a player meets them.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.PostMatch;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Storage;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class AfterMatchTests
{
    [Fact]
    public void AWinThatReachesAMilestoneLeadsToItsRewardAndThenToTheHub()
    {
        using var game = TestGame.AtHub(new() { Seed = 7 });
        // The player starts one win short of the second tier: the rank just below it, with one
        // favour missing. If that tier began at rank 10 and a rank took 5 favour, this would be
        // rank 9 with 4 favour.
        var rank = Catalogue.Ladder.Tiers[1].Rank - 1;
        game.ChangePlayer(player =>
        {
            player.Profile.Ranked = new(rank, Catalogue.Ladder.TierOf(rank).FavourPerRank - 1, rank);
            // With experience already at the last season level there is nothing more to gain,
            // which is why the season section must be absent below.
            player.Profile.Season.Xp = Catalogue.Season.LevelXp[^1];
        });
        // Noted before the match, to prove at the end that the hub's map returns to the same view.
        var city = game.Get<IMapService>().CameraData;
        var match = game.StartMatch();
        match.TakeTurn();
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        // Listening starts only on the post-match screen, so the search sound of the match just
        // played is not counted. One heard between here and the hub would fail the test.
        List<SoundEvent> posted = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(posted.Add);
        Assert.NotNull(game.View<PostMatchScreenViewModel>().place!.Model);
        game.Until(() => game.View<RankAndFavourViewModel>().Model!.Rank == rank + 1);
        game.Screenshot("match/milestone");
        Assert.False(game.Shows("Season experience"));

        game.Click("Continue");
        game.UntilShown("A new rank");
        game.Advance(1);
        game.Screenshot("match/milestone-rise");
        game.Click("Continue");
        game.UntilRoute(Routes.RankedRewards);
        game.Advance(3);
        game.Screenshot("match/milestone-reward");
        var rewards = game.View<RankedScreenViewModel>().GetComponentsInChildren<RankedScreenRewardViewModel>();
        // Single also asserts that the milestone made exactly one reward claimable.
        game.Click(rewards.Single(reward => reward.Model!.Claimable).claimButton);
        game.Until(() => game.Profile.Ranked.RewardsClaimed.Count > 0);
        game.Advance(3);

        // Clicking a locked reward must not trap the player: the first Escape stays on the rewards
        // route, and only the second goes to the hub.
        game.Click(rewards.First(reward => reward.Model!.Locked).claimButton);
        game.Advance(1);
        game.PressKey(Key.Escape);
        game.Advance(1);
        Assert.Equal(Routes.RankedRewards, game.Route);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
        Assert.False(game.Get<IRankedService>().HasNewRewards());
        Assert.Equal(city, game.Get<IMapService>().CameraData);
        game.Screenshot("map/after-match");
        Assert.DoesNotContain(Sounds.OpponentSearch, posted);
    }

    [Fact]
    public void WhoeverBecomesPrinceIsCrownedUntilTheyGoOn()
    {
        using var game = TestGame.AtHub();
        // One rank below the last tier, so a single win makes the player Prince.
        var rank = Catalogue.Ladder.Tiers[^1].Rank - 1;
        game.ChangePlayer(player => player.Profile.Ranked = new(rank, FavourInRank: 4, HighestRankAchieved: rank));
        var match = game.StartMatch();
        match.TakeTurn();
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        match.Leave();

        // Not even who is in a hurry misses it.
        game.UntilRoute(Routes.PostMatch);
        var clicks = 0;
        game.Hover("Continue");
        // The counter is compared before it is raised, so the condition sees 0, 1 and 2 and holds
        // on the third check. The pointer already rests on the button by then.
        game.ClickOn(0.15, () => clicks++ == 2);
        game.UntilShown("Click to continue");
        game.Advance(4);
        Assert.True(game.Shows("Click to continue"));
        game.Screenshot("match/coronation");

        game.Click("Continue");
        game.UntilRoute(Routes.RankedRewards);
    }

    [Fact]
    public void AResultThatWasNeverSeenOpensTheNextStartAndOnlyThat()
    {
        using var game = TestGame.AtHub(new() { Seed = 7 });
        var match = game.StartMatch();
        (string Own, string Rival) scores;
        // Plays on until the two scores differ. With equal scores the comparison after the restart
        // could not tell whether the two sides had been swapped.
        do
        {
            match.TakeTurn();
            scores = ($"{match.Player.TotalScore}", $"{match.Model.OpponentTeam.State.TotalScore}");
        } while (scores.Own == scores.Rival);
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        game.UntilShown("Victory");
        // The winner's card is the one seated in the Prince slot, and its clan decides which
        // victory sound answers. Single fails if the player's team has no card there, or more than
        // one.
        var seated = match.Model.PlayerTeam.Cards.Single(card => card.SlotID == "Prince");
        Assert.Equal(seated.Template!.Name, match.Screen.matchEnd!.winnersCard!.Model!.Name);
        var answer = Sounds.ClanVictories.GetDataForId(seated.Template.Clan)!;
        game.Until(() => SoundEngine.Current.IsPlaying(answer), seconds: 2.2);

        // Restarts without leaving the match, so its result has not been seen and must open the
        // next start.
        game.Restart();
        game.UntilRoute(Routes.PostMatch, seconds: 60);
        game.Advance(4);
        game.Screenshot("match/result-at-start");
        Assert.True(game.Shows("XP"));
        Assert.True(game.Shows("Season experience"));
        Assert.Equal(scores, (Sight.TextWith("You"), Sight.TextWith("Rival")));
        game.ContinueToHub();

        // The result has been continued past by now, so this start must lead straight to the hub.
        game.RestartToHub();
    }

    /// <summary>
    /// Both cases lose a stake of 2 and end at 0 favour, since the loss stops at what the rank
    /// holds. Starting at 0 nothing can be taken and the notice appears; starting at 1 that one
    /// favour is lost and the notice stays away.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ADefeatCostsNoMoreThanTheRankHolds(int favour)
    {
        using var game = TestGame.AtHub(new() { Seed = 7 });
        game.ChangePlayer(player => player.Profile.Ranked = new(FavourInRank: favour));
        var match = game.StartMatch();
        match.TakeTurn();
        game.Click("Stake");
        match.TakeTurn();
        match.TakeTurn();
        Assert.Equal(2, match.State.CurrentStake);
        match.Retreat();
        match.Leave();
        AssertLost();

        // Nobody has pressed Continue, so the same result opens again after the restart and must
        // read exactly as before.
        game.Restart();
        AssertLost();

        void AssertLost()
        {
            game.UntilRoute(Routes.PostMatch, seconds: 60);
            game.Advance(4);
            game.Screenshot($"match/lost-{favour}");
            // The screen names the full stake of 2, even where less favour was there to lose.
            Assert.Equal("2", game.View<PostMatchScreenViewModel>().stakeNumberChange!.GetComponent<Label>()!.Text);
            Assert.Equal(favour == 0, game.Shows("You cannot fall below this rank"));
            Assert.Equal(0, game.Profile.Ranked.FavourInRank);
        }
    }

    [Fact]
    public void AResultIsShownBeforeItsEarningsHaveArrived()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        match.Retreat();
        var id = match.Model.MatchId;
        // Clears this match's result before leaving, so the screen has to open without the
        // earnings. The notification sent further down delivers them while it is already showing.
        game.Run(game.Get<IPostMatchService>().ClearPostMatches(id));
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.UntilShown("You retreated");

        object result = new
        {
            MatchId = id,
            Scores = new[] { 0, 0 },
            Won = false,
            Currencies = new Dictionary<string, int> { ["COINS"] = 30 },
            Counts = true,
        };
        // The notification is addressed by the user id of the client's own session, so it reaches
        // the screen that is open.
        var player = game.Get<INakamaConnection>().GetSession()!.UserId;
        game.Server.Backend.Notifications.Send(player, NotificationCode.PostMatch, "post_match", result);
        game.UntilShown("+30");
    }

    [Fact]
    public void AFailedUpgradeCanBeTriedAgainAndLeadsOnToTheCollectionLevel()
    {
        using var game = TestGame.AtHub();
        // Only the first upgrade request is refused; later ones pass through to the real answer.
        // The refusal is logged as an error, so it has to be announced beforehand.
        var attempts = 0;
        game.ExpectError("Not just now");
        game.Intercept(
            "upgrade_card",
            answer => ++attempts == 1 ? throw LocalServer.Protocol.Refusal.NotNow("Not just now") : answer()
        );
        var card = ShowUpgradableCard(game);

        // A click that just misses it does not lead on.
        game.Click(game.View<UpgradeCardButtonViewModel>().progressText!.RectTransform.ScreenRect().Centre);
        game.Advance(1);

        // The first click meets the refusal, OK dismisses it, and the second must still work and
        // raise the card to level 2.
        game.Click("Upgrade");
        game.Click("OK");
        game.Click("Upgrade");
        game.Until(() => game.Profile.Cards[card].Level == 2);

        game.Click("Collection level");
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(3);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void ARiseThatWasPassedOverIsSeenBeforeTheNextPurchase()
    {
        using var game = TestGame.AtHub();
        game.TakeWelcomeGift();
        var card = ShowUpgradableCard(game);
        game.Click("Upgrade");
        game.Until(() => game.Profile.Cards[card].Level == 2);
        game.Advance(2);
        // Going on from here, instead of opening the collection level, is what leaves the rise
        // unseen.
        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);

        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        game.Advance(1);
        // The unseen rise takes precedence: this click must not reach the purchase. Once the
        // collection rewards have been visited, the same click further down does.
        game.Click("Offer");
        game.Advance(1);
        game.Screenshot("shop/after-an-upgrade");
        Assert.False(game.Shows("Press and hold to buy"));
        game.Click(game.View<ShopFullscreenViewModel>().collectionLevelButton);
        game.UntilRoute(Routes.CollectionRewards);
        game.Advance(3);
        game.Click("Continue");

        game.UntilRoute(Routes.Shop);
        game.Advance(1);
        game.Click("Offer");
        game.UntilShown("Press and hold to buy");
    }

    [Fact]
    public void ASplitShowsTheNewEditionAndOffersNothingMore()
    {
        using var game = TestGame.AtHub();
        // This must come before ShowUpgradableCard, which picks the same first card and reads its
        // next step from the level set here.
        game.ChangePlayer(player => player.Profile.Cards.Values.First().Level = 7);
        ShowUpgradableCard(game);
        game.Screenshot("match/before-a-split");

        game.Click("Win edition");
        // The split is over once the collection level can be clicked. Checking earlier could find
        // the edition button missing merely because the screen was still busy.
        game.Until(() => game.CanClick("Collection level"));
        game.Screenshot("match/split");
        Assert.True(game.Shows("Gilded"));
        Assert.False(game.CanClick("Win edition"));
    }

    [Fact]
    public void ACardThatWasLeftUnupgradedIsRecalledInTheHub()
    {
        using var game = TestGame.AtHub();
        var card = ShowUpgradableCard(game);

        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);
        game.Advance(2);
        game.Screenshot("match/upgrade-reminder");

        // An open drawer takes the reminder's place. It must not be clickable until the drawer has
        // closed, and must then still be there.
        game.OpenLocationDrawer("The Exchange");
        game.Click(game.View<LocationDrawerViewModel>().switchToChroniclesButton!);
        game.UntilShown("The Drowned Bells");
        game.Advance(1);
        game.Screenshot("match/upgrade-reminder-gives-way");
        Assert.False(game.CanClick("Upgrade reminder"));
        game.PressKey(Key.Escape);
        game.Until(() => !game.ShowsDrawer);

        game.Click("Upgrade reminder");

        game.UntilRoute(Routes.CardInstance + card);
        game.Until(() => game.CanClick("Upgrade"));
    }

    [Fact]
    public void ExperienceForACardThatIsNotOwnedDoesNotHoldUpTheRewards()
    {
        using var game = TestGame.AtHub();
        game.ExpectError("Card instance stranger not found");
        var commands = game.Get<IUiCommandService>();
        var (server, player) = (game.Server.Backend, game.PlayerId);
        // Sending the reward puts one command into the client's queue. Its id goes along with the
        // navigation below, so the screen can mark the command as done.
        server.Database.Transact(() =>
            server.Notifications.Send(player, NotificationCode.Reward, "experience", new { })
        );
        game.Until(() => commands.UICommandQueue.Any());
        var parameters = Experience("stranger");
        parameters[NavigationParams.UICommandId] = commands.UICommandQueue.Single().Id;

        game.Get<INavigationService>().PushState(Routes.PostMatch, parameters);

        // The unknown card is logged, yet the command must still leave the queue, or it would
        // block the rewards behind it.
        game.Until(() => game.HasLogged("stranger not found") && !commands.UICommandQueue.Any());
        game.UntilRoute(Routes.Frontend);
    }

    /// <summary>
    /// Gives the first owned card exactly the experience its next step needs and opens the
    /// post-match screen for it. Returns the card's id, and by then the screen has had three
    /// seconds to play its entrance.
    /// </summary>
    static string ShowUpgradableCard(TestGame game)
    {
        var (id, card) = game.Profile.Cards.First();
        game.ChangePlayer(player => player.Profile.Cards[id].Xp = card.NextStep.Xp);
        game.Open(Routes.PostMatch, Experience(id, card.NextStep.Xp));
        game.Advance(3);
        return id;
    }

    /// <summary>
    /// Builds the navigation parameters of a post-match screen that reports one card as newly
    /// upgradeable. Its return route is the hub, which is where Continue leads in these tests.
    /// </summary>
    static Parameters Experience(string card, int gained = 1) =>
        new()
        {
            [NavigationParams.ReturnURL] = Routes.Frontend,
            [NavigationParams.XpChanges] = new Dictionary<string, CardXpGain>
            {
                [card] = new() { NextXp = gained, NewlyUpgradeable = true },
            },
        };
}
