/*
 * Plays the game across the end of a day or a season and checks what the player then sees and is
 * paid. Each test enters through EnterJustBeforeTheEnd, directly or by way of
 * LoseTheLineOverTheEnd, so the hub is reached one minute before the boundary. Profile changes and
 * matches come after that entry and before the wait, so that they still belong to the old period.
 * The period is handed over as a function of the current time, Period.DayOf or Period.MonthOf.
 */
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Progression;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MidnightTests
{
    /// <summary>
    /// In seconds. It has to be more than the 60 that lie between the set clock and the end of the
    /// period; the other ten leave time for the change to reach the screen.
    /// </summary>
    const double Wait = 70;

    [Theory]
    [InlineData(Routes.Frontend)]
    [InlineData(Routes.DailyTasks)]
    public void TheNextDayComesToAnOpenScreen(string route)
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.DayOf);
        game.Open(route);

        // The old day has less than a minute left, so a countdown of 23h 59m can only belong to
        // the new one.
        game.UntilShown("23h 59m", Wait);
        game.Screenshot($"midnight{route}");
    }

    [Fact]
    public void AMilestoneLeftUnclaimedIsPaidWhenTheDayEnds()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.DayOf);
        // Read before the points are given, so that the milestone's 100 coins are the only
        // difference measured below.
        var coins = game.Profile.Wallet["COINS"];
        // Points are written straight into the profile and nothing is clicked, which leaves the
        // milestone reached but unclaimed when the day ends.
        game.ChangePlayer(player => player.Profile.ChallengeEvents["daily_tasks"].Points = 20);

        game.Until(() => game.Route == Routes.GachaRewards, Wait);
        game.SitThroughRewards();
        Assert.Equal(coins + 100, game.Profile.Wallet["COINS"]);
        game.UntilShown(Prices.Group(coins + 100));
    }

    [Fact]
    public void AsManyTasksComeAsTheListSays()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.DayOf);
        game.ChangePlayer(player =>
        {
            var tasks = player.Profile.ChallengeEvents["daily_tasks"].Challenges;
            // int.MaxValue is at or above any int target, so both tasks count as done whatever was
            // drawn. One is also claimed, so the test covers a finished task in either state.
            tasks[0].Current = tasks[1].Current = int.MaxValue;
            tasks[0].Claimed = true;
        });
        game.Open(Routes.DailyTasks);
        game.UntilShown("2 more in");
        game.Screenshot("midnight/tasks-to-come");
        var before = Tasks();

        game.UntilShown("23h 59m", Wait);
        // Except drops the ids that were there before, so tasks carried over do not count. The two
        // that remain must match the "2 more in" promised earlier.
        Assert.Equal(2, Tasks().Except(before).Count());

        // The spread fills a new array at the time of the call. A lazy query would read the new
        // day's list for both sides of the comparison and find no difference.
        string[] Tasks() => [.. game.Profile.ChallengeEvents["daily_tasks"].Challenges.Select(task => task.Id)];
    }

    [Fact]
    public void ADayThatEndedDuringAnOutageIsTurnedOverAfterIt()
    {
        using var game = new TestGame(new() { Line = true });
        LoseTheLineOverTheEnd(game, Period.DayOf);
        // Only the start of the text is given, so anything from 23h 50m to 23h 59m will do:
        // getting back on the line takes some of the new day.
        game.UntilShown("23h 5", Wait);
    }

    [Fact]
    public void ASeasonThatEndedDuringAnOutageIsToldOfAsSoonAsThatIsOver()
    {
        using var game = new TestGame(new() { Line = true });
        LoseTheLineOverTheEnd(game, Period.MonthOf);
        game.Until(() => !game.Shows("No connection"), Wait);
        // The limit is short on purpose: the notice has to follow the end of the outage at once,
        // not at some later refresh.
        game.UntilShown("Your first season is over", seconds: 3);
    }

    [Fact]
    public void TheShopRestocksWhileItIsOpen()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.DayOf);
        // With the daily pack marked as bought the free pack count starts at 0, so the later 1 can
        // only come from the restock.
        game.ChangePlayer(player => player.Profile.Shop.BoughtToday.Add("offer_daily_pack"));
        game.TakeWelcomeGift();
        game.Open(Routes.Shop);
        Assert.Equal(0, FreePacks());

        game.Until(() => FreePacks() == 1, Wait);
        game.Screenshot("midnight/shop");

        int FreePacks() => game.Get<ICallToActionService>().SubscribeToCta(CallToActions.FreePacks).Current();
    }

    [Theory]
    [InlineData("offer_Card_")]
    [InlineData("quick_upgrades_")]
    public void AnOfferThatRanOutWhileItWasReadIsNoFault(string kind)
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.DayOf);
        game.Open(Routes.Shop);
        var tile = Tiles().First(tile => tile.Model!.ShopItemId!.StartsWith(kind, StringComparison.Ordinal));
        // The id is kept apart from the tile, whose model may change when the shop restocks.
        var offer = tile.Model!.ShopItemId;
        game.Click(tile.buyButton);
        // The purchase stays open while the offer disappears from the tiles behind it; only then
        // is the buy button pressed.
        game.Until(() => Tiles().All(tile => tile.Model!.ShopItemId != offer), Wait);

        game.ExpectError("end time has lapsed");
        game.Click(game.BuyButton);
        game.UntilShown("Offer ended");
        game.Screenshot("midnight/offer-ended");

        IEnumerable<ShopItemViewModel> Tiles() =>
            game.View<ShopScreenViewModel>().GetComponentsInChildren<ShopItemViewModel>();
    }

    [Fact]
    public void ThePlayerIsToldOfASeasonsEndUntilTheyHaveSeenIt()
    {
        const string notice = "Your first season is over";
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.MonthOf);
        game.UntilShown(notice, Wait);

        // Nothing has been claimed yet, so the notice must come again after a restart. Claiming is
        // what marks it as seen, and the second restart checks that.
        game.Restart();
        game.UntilShown(notice, seconds: 60);
        game.Click("Claim rewards");
        game.Advance(3);
        game.Restart();
        game.UntilRoute(Routes.Frontend, seconds: 60);
        // Gives a notice that should not come the time to appear; without this the check could
        // pass too early.
        game.Advance(5);
        Assert.False(game.Shows(notice));
    }

    [Fact]
    public void TheNextSeasonHasAChronicleAndAGiftToo()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.MonthOf);
        game.UntilShown("Your first season", Wait);
        game.Click("Claim rewards");
        game.Advance(3);

        game.Click("News");
        game.UntilRoute(Routes.News);
        game.Advance(1);
        game.Screenshot("midnight/news");
        game.Click("Claim your gift");
        game.Until(() => game.Profile.News.Values.Any(article => article.Claimed));
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        game.Click("Chronicle");
        game.UntilShown("Play level 1");
        game.Screenshot("midnight/chronicle");
    }

    [Fact]
    public void AMatchAndItsResultOutlastTheSeason()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.MonthOf);
        // A known rank and favour make the result predictable: 1/4 is expected both right after
        // the match and after the restart.
        game.ChangePlayer(player => player.Profile.Ranked = new(Rank: 11, FavourInRank: 2, HighestRankAchieved: 11));
        var match = game.StartMatch();
        match.Confirm();
        match.UntilAsked();
        // The season ends here, while the match waits for the player's answer.
        game.Advance(Wait);
        match.Retreat();
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.UntilShown("1/4");
        game.UntilShown("the season that has ended");

        // A second wait on the result screen shows that the notice of the season's end does not
        // push the result aside. The notice is expected only after ContinueToHub.
        game.Advance(Wait);
        Assert.Equal(Routes.PostMatch, game.Route);
        game.Restart();
        game.UntilRoute(Routes.PostMatch, seconds: 60);
        game.UntilShown("1/4");
        game.Screenshot("midnight/result-at-start");
        game.ContinueToHub();
        game.UntilShown("Your first season is over");
        game.Screenshot("midnight/season-end");
    }

    [Fact]
    public void AMilestoneReachedAtTheSeasonsEndIsPaidWithTheNoticeOfIt()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.MonthOf);
        // One rank below the second tier, with one favour less than that rank needs. A win
        // therefore carries the player over the edge of the tier and reaches its milestone.
        var rank = Catalogue.Ladder.Tiers[1].Rank - 1;
        game.ChangePlayer(player =>
            player.Profile.Ranked = new(rank, Catalogue.Ladder.TierOf(rank).FavourPerRank - 1, rank)
        );
        var match = game.StartMatch();
        match.TakeTurn();
        game.Advance(Wait);
        // The winner is set only after the wait, so the win is settled when the season's end has
        // already passed.
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        match.Leave();
        // Records each address on the way to the hub. A check of the final route alone would miss
        // a ranked rewards screen that opened and closed again.
        List<string> routes = [];
        using var following = game.Get<INavigationBarService>()
            .CurrentUrl.Subscribe(url => routes.Add(url?.AbsolutePath ?? ""));
        game.ContinueToHub();

        Assert.True(game.Shows("Your first season is over"));
        Assert.DoesNotContain(Routes.RankedRewards, routes);
    }

    [Fact]
    public void TheLastSeasonsChronicleLeavesNoBadge()
    {
        using var game = new TestGame();
        EnterJustBeforeTheEnd(game, Period.MonthOf);
        // Passed and claimed levels are equal, so nothing is left to claim in the old chronicle
        // and a badge after the season's end would be left over from it.
        game.ChangePlayer(player =>
            (player.Profile.Chronicle.LevelsPassed, player.Profile.Chronicle.RewardsClaimedLevel) = (5, 5)
        );
        game.RestartToHub();
        var match = game.StartMatch();
        match.Confirm();
        match.UntilAsked();
        game.Advance(Wait);
        match.Retreat();
        match.Leave();
        game.ContinueToHub();

        game.UntilShown("Your first season is over");
        game.Advance(3);
        Assert.Equal(0, game.Get<ICallToActionService>().SubscribeToCta(CallToActions.ChronicleRewards).Current());
    }

    /// <summary>
    /// Needs a game built with Line = true, since game.Line is used without a null check. On return
    /// the line works again and the period has ended.
    /// </summary>
    static void LoseTheLineOverTheEnd(TestGame game, Func<DateTimeOffset, Period> periodOf)
    {
        game.ExpectError("");
        EnterJustBeforeTheEnd(game, periodOf);
        // The state is set before the cut, so that the game cannot reconnect to a working line in
        // between.
        game.Line!.State = LineState.Silent;
        game.Line.Cut();
        game.Advance(Wait);
        game.Line.State = LineState.Working;
    }

    /// <summary>
    /// Expects a game that is not yet at the hub. The clock has to be set before ReachHub, or the
    /// game would start at an unrelated time and the period would not end within Wait.
    /// </summary>
    static void EnterJustBeforeTheEnd(TestGame game, Func<DateTimeOffset, Period> periodOf)
    {
        game.Clock.Set(periodOf(game.Clock.GetUtcNow()).End.AddMinutes(-1));
        game.ReachHub();
    }
}
