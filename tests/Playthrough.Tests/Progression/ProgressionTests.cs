/*
 * Plays through the reward tracks: season pass, collection, ranked ladder, chronicle and daily
 * tasks, together with the notice at a season's end. Each test starts its own game at the hub,
 * writes the wanted progress into the profile and then claims through the screen, comparing wallet
 * or claims afterwards. Arrive waits for a route and hands over to Look, which lets the screen
 * settle and takes a picture. SeasonLevel and CollectionLevel find a row by its level and need
 * their screen to be open.
 */
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class ProgressionTests
{
    /// <summary>
    /// Serves both as the navigation parameter that opens the chronicle and as its key in the
    /// chronicle service.
    /// </summary>
    const string ChronicleId = "drowned_bells_chronicle";

    [Fact]
    public void TheSeasonsTrackPaysOnceAndSellsItsPass()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player => Seasons.GainXp(player, 300));
        // Enough gems to buy the pass further down; the first claim is made without it.
        game.ChangePlayer(player => player.Profile.Wallet["GEMS"] = 5000);
        game.Click(game.View<SeasonWidgetViewModel>());
        Arrive(game, Routes.SeasonPass, "season");
        // The right side of a row pays without the pass, the left side only becomes claimable with
        // it.
        var first = SeasonLevel(game, 1);

        game.Click(first.left.button);
        game.UntilShown("Season level 1");
        Look(game, "season-detail");
        game.PressKey(Key.Escape);
        game.Advance(1);

        var coins = game.Profile.Wallet["COINS"];
        // Holds a point just inside the tag's edge instead of its centre, so the test fails if the
        // area that reacts is smaller than the tag that is seen.
        var tag = first.right.claimableObjects[0].RectTransform.ScreenRect();
        game.Hold(new Vector2(tag.Centre.X, tag.YMax - 1.5f), seconds: 0.1);
        game.Until(() => game.Profile.Wallet["COINS"] == coins + 100);
        game.Advance(3);
        Look(game, "season-claimed");

        Assert.True(game.View<ShopBuyButtonViewModel>().Model!.UseHoldTap);
        // The button asks for a hold, so a plain click would not be a fair test of the purchase.
        game.Hold(game.View<ShopBuyButtonViewModel>(), 2);
        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        game.UntilRoute(Routes.SeasonPass);
        game.UntilShown("The pass is yours");
        // The row is looked up again, since the screen was left for the rewards and may have built
        // new rows.
        Assert.True(SeasonLevel(game, 1).Model!.LeftClaimable);

        // Far more experience than the track has room for, so that the widget must say Max instead
        // of counting on.
        game.ChangePlayer(player => Seasons.GainXp(player, 9999));
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
        game.Until(() => game.View<SeasonWidgetViewModel>().xpText!.Text == "Max");
    }

    [Fact]
    public void TheCollectionsTrackShowsWhatIsAheadAndPaysWhatIsReached()
    {
        using var game = TestGame.AtHub();
        // A score of 3 lies between the two cases tested here: level 1 is reached and can be
        // claimed, level 4 is still ahead.
        game.ChangePlayer(player => player.Profile.CollectionScore = 3);
        // The new score may already have led the game away from the hub, and then there is no
        // widget to click. Arrive checks the route in both cases.
        if (game.Route == Routes.Frontend)
            game.Click(game.View<CollectionLevelViewModel>());
        Arrive(game, Routes.CollectionRewards, "collection");

        game.Click(CollectionLevel(game, 4).rewardButton);
        game.UntilShown("Reach collection level 4 to claim it");
        Look(game, "collection-detail");
        game.PressKey(Key.Escape);
        game.Advance(1);

        var coins = game.Profile.Wallet["COINS"];
        // A double click on a reward of 50 coins, to show that the second click does no harm.
        game.DoubleClick(CollectionLevel(game, 1).rewardButton);
        game.Until(() => game.Profile.Wallet["COINS"] == coins + 50);
        game.Advance(3);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void TheCollectionsTrackKeepsTheFirstUnclaimedLevelInSight()
    {
        using var game = TestGame.AtHub();
        var levels = Catalogue.CollectionLevels;
        game.ChangePlayer(player =>
        {
            // The score reaches the last level, and the first half is claimed by zero-based index.
            // With 10 levels, 0 to 4 would be claimed and index 5 would be the first one waiting,
            // about halfway down the track; hence the range of 0.4 to 0.6 below.
            player.Profile.CollectionScore = levels[^1].Amount;
            player.Profile.CollectionLevelsClaimed.UnionWith(Enumerable.Range(0, levels.Count / 2));
        });

        // The first visit opens where the latest points begin.
        game.Open(Routes.CollectionRewards);
        game.Advance(1);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
        Assert.True(game.Shows("Highest level reached"));
        game.Open(Routes.CollectionRewards);
        Look(game, "collection-half");
        var start = Position();
        Assert.InRange(start, 0.4, 0.6);

        // Scrolls away by hand, so that the return to the start position can only come from the
        // change in score that follows.
        game.View<CollectionRewardsScreenViewModel>().collectionRewardTrackContainer!.scrollRect!.VerticalNormalisedPosition =
            0.9f;
        game.ChangePlayer(player => player.Profile.CollectionScore++);
        game.Until(() => Math.Abs(Position() - start) < 0.01);

        // With nothing left to claim, that is the first one.
        game.ChangePlayer(player =>
            player.Profile.CollectionLevelsClaimed.UnionWith(Enumerable.Range(0, levels.Count))
        );
        game.Until(() => Position() == 0);

        // Looks the screen up at each call, so the position is read from the view that is open
        // now.
        float Position() =>
            game.View<CollectionRewardsScreenViewModel>().collectionRewardTrackContainer!.scrollRect!.VerticalNormalisedPosition;
    }

    [Fact]
    public void TheLadderOpensOnTheRewardThatWaitsThoughItsRankIsLost()
    {
        using var game = TestGame.AtHub();
        // The current rank is 4 but the highest was 13. Rewards up to the highest rank must stay
        // claimable after the fall.
        game.ChangePlayer(player => player.Profile.Ranked = new(Rank: 4, FavourInRank: 2, HighestRankAchieved: 13));
        game.Open(Routes.RankedRewards);
        Arrive(game, Routes.RankedRewards, "ranked");

        // Takes the last claimable reward in the order of the view's children. Last throws if none
        // is claimable, which would fail the test here.
        var waiting = game.View<RankedScreenViewModel>()
            .GetComponentsInChildren<RankedScreenRewardViewModel>()
            .Last(reward => reward.Model!.Claimable);
        game.DoubleClick(waiting.claimButton);
        game.Until(() => game.Profile.Ranked.RewardsClaimed.Count > 0);
    }

    [Fact]
    public void AChronicleTellsItsStoryAndPaysALevelOnce()
    {
        using var game = TestGame.AtHub();
        // One level passed and none claimed gives a badge of 1; claiming it brings the badge back
        // to 0.
        game.ChangePlayer(player => player.Profile.Chronicle.LevelsPassed = 1);
        game.RestartToHub();
        game.Until(() => Badge() == 1);
        game.Open(Routes.Chronicles, new() { [Consts.NavigationParams.ChronicleId] = ChronicleId });
        Arrive(game, Routes.Chronicles, "chronicle");

        // The point lies 1 inside the left edge, so the whole width of the button has to react,
        // not only its middle.
        var info = game.View<ChroniclesScreenViewModel>().infoButton!.RectTransform.ScreenRect();
        game.Hold(new Vector2(info.XMin + 1, info.Centre.Y), seconds: 0.1);
        Arrive(game, Routes.ChroniclesInfo, "chronicle-info");
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Chronicles);

        game.DoubleClick("Claim");
        game.Until(() => game.Profile.Chronicle.RewardsClaimedLevel == 1);
        game.Until(() => Badge() == 0);

        int Badge() => game.Get<ICallToActionService>().SubscribeToCta(Consts.CallToActions.ChronicleRewards).Current();
    }

    [Fact]
    public void TasksOpenFromTheHub()
    {
        using var game = TestGame.AtHub();
        game.Click("Tasks");
        Arrive(game, Routes.DailyTasks, "tasks");
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
        Look(game, "hub");
    }

    [Fact]
    public void AChronicleLevelThatIsWonPaysAndOpensTheNext()
    {
        using var game = TestGame.AtHub();
        game.Open(Routes.Chronicles, new() { [Consts.NavigationParams.ChronicleId] = ChronicleId });
        StartLevel(game, 1);
        var first = game.Match.UntilAsked();
        // Kept while the first match is still the current one, to be compared with the id of the
        // second match at the end.
        var firstMatch = game.Get<IMatchService>().MatchId.Current();
        first.TakeTurn();
        game.Run(game.Get<IMatchDebugService>().SetWinner(first.Model.PlayerIndex));
        first.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.Click("Continue");

        Arrive(game, Routes.Chronicles, "chronicle-won");
        Assert.Equal(1, game.Profile.Chronicle.LevelsPassed);
        // A strike stands for a lost life, so a won level must leave none.
        Assert.Empty(game.Profile.Chronicle.Strikes);
        game.Click("Claim");
        game.Until(() => game.Profile.Chronicle.RewardsClaimedLevel == 1);
        game.UntilShown("60");
        Arrive(game, Routes.Chronicles, "chronicle-next");

        StartLevel(game, 2);
        // The text belongs to the second level, and the new match id below rules out that the
        // finished match was opened again.
        game.UntilShown("When you reveal a grunt, your next card costs 1 less.");
        Assert.NotEqual(firstMatch, game.Get<IMatchService>().MatchId.Current());
    }

    [Fact]
    public void WithoutALifeTheChronicleSaysWhenTheNextOneComes()
    {
        using var game = TestGame.AtHub();
        // One strike for each life, all dated now, so none of them has had time to run out and no
        // life is left.
        game.ChangePlayer(player =>
            player.Profile.Chronicle.Strikes.AddRange(Enumerable.Repeat(player.Now, Catalogue.Chronicle.Lives))
        );
        game.Open(Routes.Chronicles, new() { [Consts.NavigationParams.ChronicleId] = ChronicleId });

        Arrive(game, Routes.Chronicles, "chronicle-no-lives");
        Assert.False(game.Shows("Play level 1"));
        // The button stays clickable without a life: it explains the wait instead of starting a
        // level.
        game.Click("No lives left");
        game.UntilShown("You can play this chronicle again once a life is back.");
    }

    [Fact]
    public void AChronicleLevelIsPlayedAndLeadsBackWithALifeLess()
    {
        using var game = TestGame.AtHub();
        game.Open(Routes.Chronicles, new() { [Consts.NavigationParams.ChronicleId] = ChronicleId });
        Arrive(game, Routes.Chronicles, "chronicle-start");
        // Fetched before the click, because the screen and its model may be gone by the time the
        // action is called again.
        var play = game.View<ChroniclesScreenViewModel>().Model!.LocationPlayArea!.OnPlayPressed!;
        game.DoubleClick("Play level 1");

        // The second click may come in the very frame in which the server has answered the first.
        game.Until(() => game.Route == Routes.Match);
        play();
        game.UntilRoute(Routes.Match, seconds: 60);
        var match = game.Match.UntilAsked();
        match.Confirm();
        game.Click("Retreat");
        game.UntilShown("You lose the match and a life.");
        // Closes the question without retreating. The match must go on and ask the player again
        // before the real retreat.
        game.ClickBesideDialog();
        match.UntilAsked().Retreat();
        match.Leave();

        Arrive(game, Routes.PostMatch, "chronicle-retreat");
        Assert.True(game.Shows("You retreated"));
        game.Click("Continue");
        Arrive(game, Routes.Chronicles, "chronicle-lost");
        Assert.Single(game.Profile.Chronicle.Strikes);
        // One life is lost but others remain, so the same level is on offer again.
        Assert.True(game.CanClick("Play level 1"));
        game.Click(game.Find("CurrentDeck"));
        game.Advance(0.5);
        // The first Escape closes only the choice of decks and the second leaves the chronicle.
        // Comparing both values as a pair shows in one failure which of them went wrong.
        game.PressKey(Key.Escape);
        game.Advance(1);
        Assert.Equal((false, Routes.Chronicles), (game.Shows("Choose a deck"), game.Route));
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void TheEndOfASeasonIsToldOnceAndPaysWhatWasLeft()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player =>
        {
            player.Profile.Ranked = new(Rank: 13, FavourInRank: 2, HighestRankAchieved: 13);
            // A new season object with its start moved back a month, so that the season has ended
            // by the next start of the game. It carries over IsStarter, which the words "Your
            // first season" depend on, and leaves out any earlier claims.
            player.Profile.Season = new()
            {
                Start = player.Profile.Season.Start?.AddMonths(-1),
                IsStarter = player.Profile.Season.IsStarter,
                Xp = 400,
            };
            // With the pass owned, the rewards of both sides of the track are still owed at the
            // end.
            player.Profile.Wallet[Catalogue.Season.PassId] = 1;
        });
        game.RestartToHub();
        var notice = game.View<SeasonTransitionViewModel>();
        Assert.True(game.Shows("Your first season"));
        Assert.Equal(AssetType.Character, notice.unclaimedRewards!.Model!.Models![0].AssetModel!.AssetType);
        Look(game, "season-end");

        // Closing the notice pays what was left. The double click must not set off a second
        // payment or bring the notice back.
        game.DoubleClick(notice.closeButton);
        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        Arrive(game, Routes.Frontend, "season-new");
        Assert.False(game.View<SeasonTransitionViewModel>().root!.ActiveSelf);
    }

    [Fact]
    public void TracksOpenOnSparseData()
    {
        using var game = TestGame.AtHub();
        // Empties the data in the object the service hands out, before the screen opens. The test
        // passes if the screen can still be opened and left.
        game.Run(game.Get<ICollectionLevelService>().GetPlayerCollectionLevel().FirstValue()).CollectionLevelData =
            null;
        game.Open(Routes.CollectionRewards);
        game.Click("Back");
        game.UntilRoute(Routes.Frontend);

        // A level that needs no experience would mean a division by zero; it has to count as
        // complete, with a progress of 1.
        game.Run(game.Get<ISeasonService>().ActiveSeason.FirstValue())!.Season.Levels[0].XpRequired = 0;
        game.Open(Routes.SeasonPass);
        Assert.Equal(1, SeasonLevel(game, 1).Model!.Progress);

        // Without a start and an end the chronicle must still open, and its countdown must have no
        // deadline.
        var chronicle = game.Run(game.Get<IChronicleService>().Chronicles.FirstValue())[ChronicleId];
        (chronicle.StartTime, chronicle.EndTime) = (null, null);
        game.Open(Routes.Chronicles, new() { [Consts.NavigationParams.ChronicleId] = ChronicleId });
        Assert.Null(game.View<ChroniclesScreenViewModel>().Model!.EventEndsTime!.Deadline);
    }

    /// <summary>
    /// Rows without a model are passed over. First throws if no row has the level, so a missing
    /// level fails the test at once.
    /// </summary>
    static SeasonPassRewardTrackItemViewModel SeasonLevel(TestGame game, int level) =>
        game.View<SeasonPassScreenViewModel>()
            .GetComponentsInChildren<SeasonPassRewardTrackItemViewModel>()
            .First(row => row.Model?.Level == level);

    static CollectionRewardTrackItemViewModel CollectionLevel(TestGame game, int level) =>
        game.View<CollectionRewardsScreenViewModel>()
            .GetComponentsInChildren<CollectionRewardTrackItemViewModel>()
            .First(row => row.Model?.Level == level);

    /// <summary>
    /// Expects the chronicle screen to be open and ends in the match. "Starting…" must appear
    /// within a second, and once it is gone the play button must not come back before the match
    /// opens, as that would invite a second start.
    /// </summary>
    static void StartLevel(TestGame game, int level)
    {
        game.Click($"Play level {level}");
        game.UntilShown("Starting…", seconds: 1);
        game.Until(() => !game.Shows("Starting…"));
        Assert.False(game.Shows($"Play level {level}"));
        game.UntilRoute(Routes.Match, seconds: 60);
    }

    static void Arrive(TestGame game, string route, string picture)
    {
        game.UntilRoute(route);
        Look(game, picture);
    }

    /// <summary>
    /// Moves the game on by two seconds so that animations can finish before the picture. Callers
    /// should bear in mind that this time also passes for the game.
    /// </summary>
    static void Look(TestGame game, string picture)
    {
        game.Advance(2);
        game.Screenshot($"progression/{picture}");
    }
}
