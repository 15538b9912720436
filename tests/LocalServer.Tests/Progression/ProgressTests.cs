/*
 * Checks what matches and the calendar do to a player's progress: ranks, tasks, seasons,
 * chronicles, decks and news gifts. Most tests sign a player in, settle made-up outcomes through
 * Participation in place of real matches, move the server's clock with Skip and then compare
 * profile, wallet or notifications. The clock begins on the last day but one of a season, so 37
 * hours, or two days, lead past its end. Tests that sign in again with the same device id get the
 * same player back, which is how they follow one profile through clocks that run ahead or behind.
 */
using System.Text.Json.Nodes;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Content.Records;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Progression;
using QuillmoorGames.Velk.LocalServer.Protocol;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class ProgressTests : IAsyncDisposable
{
    const string Chronicle = "drowned_bells_chronicle";

    readonly TestServer host = new();

    /// <summary>
    /// Used to settle an outcome for a player without playing the match that led to it.
    /// </summary>
    MatchParticipation Participation => host.Server.Backend.MatchParticipation;

    public ValueTask DisposeAsync() => host.DisposeAsync();

    /// <summary>
    /// A rank here is three favours wide: winning 4 from rank 0 gives rank 1 with 1 over, and
    /// losing 1 from rank 7 gives rank 6 with 2. Losing 4 from rank 6 would lead into rank 4 but
    /// stops at rank 5 with none, and rank 4 is not left at all. A draw moves nothing.
    /// </summary>
    [Theory]
    [InlineData(0, MatchResult.Won, 4, 1, 1)]
    [InlineData(4, MatchResult.Lost, 4, 4, 0)]
    [InlineData(7, MatchResult.Lost, 1, 6, 2)]
    [InlineData(6, MatchResult.Lost, 4, 5, 0)]
    [InlineData(7, MatchResult.Drawn, 4, 7, 0)]
    public async Task TheStakeMovesTheRankButNotThroughAFloor(
        int from,
        MatchResult result,
        int stake,
        int rank,
        int favour
    )
    {
        var player = await host.SignIn();
        await player.Call("force_rank_change", new { amount = from, favour_amount = 0 });

        Participation.Settle(player.Id, new(result, "exchange") { Stake = stake });

        // The last notice belongs to the settlement, whatever came before it.
        var change = (await player.Notified("rank_changed"))[^1];
        Assert.Equal(
            (from, rank, favour),
            (change.Int("starting_rank/rank"), change.Int("new_rank/rank"), change.Int("new_rank/favour_in_rank"))
        );
    }

    [Fact]
    public async Task TheComputerTakesMoreCareAfterAWinAndLessAfterALoss()
    {
        var player = await host.SignIn();
        var atFirst = Carelessness();
        Participation.Settle(player.Id, new(MatchResult.Won, "exchange") { CountsForForm = true });
        var afterAWin = Carelessness();
        Participation.Settle(player.Id, new(MatchResult.Lost, "exchange") { CountsForForm = true });

        // The loss outweighs the win: after one of each the computer is more careless than it was
        // at first, not back where it began.
        Assert.True(afterAWin < atFirst && atFirst < Carelessness());

        // Enters a match anew on each call, since the computer's carelessness is fixed from the
        // player's form at that moment.
        int Carelessness() =>
            Fixtures.Training(Participation.Enter(player.Id, deckId: null), default).Computer!.Carelessness;
    }

    [Fact]
    public async Task RankRewardsPayOnceAndThePlayerStandsAmongTheRivals()
    {
        var player = await host.SignIn();
        var coins = await player.Balance("COINS");
        await player.Call("force_rank_change", new { amount = 5, favour_amount = 0 });
        Assert.Single(await player.Notified("ranked_reward"));

        // Redeemed twice on purpose. The second reply still lists one claimed reward, and the
        // balance has risen by 150 only once.
        await player.Call("redeem_ranked_rewards");
        var state = await player.CallFor("ranked_state", "redeem_ranked_rewards");

        Assert.Equal(
            ("1", coins + 150),
            (state.At("rewards_claimed").AsObject().Single().Key, await player.Balance("COINS"))
        );
        // The player's record is asked for by owner and so comes apart from the page of the best.
        // Its score is the rank, 5, and its place, 17, counts the rivals who stand above.
        var board = await player.Client.ListLeaderboardRecordsAsync(player.Session, "ranked", [player.Id], limit: 50);
        Assert.Equal(("17", "5"), (board.OwnerRecords.Single().Rank, board.OwnerRecords.Single().Score));
        Assert.Equal("Lady Marrow", JsonNode.Parse(board.Records.First().Metadata).Text("DisplayName"));
        await player
            .Client.ListLeaderboardRecordsAsync(player.Session, "other")
            .ShouldBeRefused("Leaderboard not found");
    }

    [Fact]
    public async Task TasksCountAMatchPayOnceAndChangeTheNextDay()
    {
        var player = await host.SignIn();
        var entrant = Participation.Enter(player.Id, null);
        var deck = entrant.Deck;
        // The outcome names no location, so tasks that are tied to one must stay at 0 while the
        // general ones advance.
        var outcome = new MatchOutcome(MatchResult.Won, "exchange")
        {
            CardsPlayed = [.. deck.Select(card => card.InstanceId)],
            Placements = 15,
            ConflictsWon = 9,
            PointsScored = 30,
        };

        Assert.NotEmpty(Participation.Settle(player.Id, outcome)!.CardXpGains!);

        var tasks = (await player.Read("player_data", "user_challenge", player.Id))!.AsObject();
        Assert.All(
            tasks.Each().Where(task => task.Text("location_id") != ""),
            task => Assert.Equal(0, task.Int("current"))
        );
        // The entrant carries the locations that the player's tasks ask for, and the two lists
        // must agree.
        Assert.Equal(
            tasks.Each().Select(task => task.Text("location_id")).Where(id => id != "").Order(),
            entrant.SoughtLocations.Order()
        );
        // One finished and one unfinished task are needed to show that a claim with both is
        // refused as a whole.
        var (done, open) = (
            tasks.First(task => task.Value.Int("current") == task.Value.Int("target")).Key,
            tasks.Last(task => task.Value.Int("current") < task.Value.Int("target")).Key
        );
        await player.Call("claim_user_challenge", new { Ids = new[] { done, open } }).ShouldBeRefused("not complete");

        // The same id given twice counts once, for 10 points. That it still pays also shows that
        // the refused claim had taken nothing.
        Assert.Equal(
            10,
            (await player.CallFor("challenge_event", "claim_user_challenge", new { Ids = new[] { done, done } })).Int(
                "daily_tasks/points"
            )
        );
        // The second claim is accepted but awards nothing, hence the single notice.
        await player.Call("claim_user_challenge_event", new { Id = "daily_tasks" });
        await player.Call("claim_user_challenge_event", new { Id = "daily_tasks" });
        Assert.Single(await player.Notified("bundle_awarded"));

        await player.Call("complete_all_challenges");
        // These tasks are finished but not yet claimed when the day changes.
        string[] left =
        [
            .. TasksOf(await player.Call("get_user_challenge_event", new { Id = "daily_tasks" })).Except([done]),
        ];

        host.Skip(TimeSpan.FromDays(1));
        var tomorrow = await player.Call("get_user_challenge_event", new { Id = "daily_tasks" });
        Assert.Equal((0, "2030-04-01T00:00:00Z"), (tomorrow.Int("points"), tomorrow.Text("expire_time")));
        // Unclaimed finished tasks stay at the head of the next day's list, though the points
        // start again at 0, and they can still be claimed.
        Assert.Equal(left, TasksOf(tomorrow).Take(left.Length));
        await player.Call("claim_user_challenge", new { Ids = left });

        static string[] TasksOf(JsonNode taskEvent) =>
            [.. taskEvent["user_challenge_ids"]!.AsArray().Select(id => (string)id!)];
    }

    [Fact]
    public async Task ThePassOpensItsTrackAndTheSeasonEndsWithWhatWasLeft()
    {
        var player = await host.SignIn();
        var premium = new
        {
            season_id = "SEASON_1",
            level_id = "level_1",
            track_id = "premium",
        };
        // Between this refusal and the success below lie both the pass, which opens the premium
        // track, and the forced rank.
        await player.Call("claim_season_reward", premium).ShouldBeRefused("not been earned");
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1" });
        await player.Call("force_rank_change", new { amount = 2, favour_amount = 0 });
        Assert.True(
            (bool)
                (await player.CallFor("season", "claim_season_reward", premium)).At(
                    "season_progress/claimed_rewards/level_1/premium"
                )
        );

        // Leaves a chronicle reward unclaimed when the season ends.
        Participation.Settle(player.Id, new(MatchResult.Won, "drowned_bells") { IsChronicle = true });

        host.Skip(TimeSpan.FromHours(37));
        var reply = await player.Call("process_season_transition");

        var transition = reply.Update("season_ranked_transition");
        // The new season starts at half the old rank, here 1 after 2.
        Assert.Equal(
            (2, 1, 250, 20),
            (
                transition.Int("old_rank/rank"),
                transition.Int("new_rank/rank"),
                transition.Int("rewards/currencies/COINS"),
                transition.Int("rewards/currencies/PRESTIGE_1")
            )
        );
        Assert.Equal(
            ("2030-05-01T00:00:00Z", "season_of_masks"),
            (reply.Update("season").Text("season/end_time"), reply.Update("season").Text("season/name"))
        );
        // The pass holds for one season only and is gone from the wallet after the change.
        Assert.Null(reply.Update("wallet")["SEASON_PASS_1"]);

        // What it paid comes when the player has read of it.
        var coins = await player.Balance("COINS");
        // Completing pays the 250 coins and settles the notice, so that processing again does not
        // bring it up a second time.
        await player.Call("complete_season_transition");
        Assert.Equal(coins + 250, await player.Balance("COINS"));
        Assert.DoesNotContain(
            "season_ranked_transition",
            (await player.Call("process_season_transition")).ToJsonString()
        );
    }

    [Fact]
    public async Task ASeasonsEndListsWhatItGaveWithItsPacksClosed()
    {
        var player = await host.SignIn();
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1" });
        // Enough experience to earn the whole track, of which nothing is claimed.
        await player.Call("debug_award_season_xp", new { amount = 4000 });
        var theme = Catalogue.Season.ThemeOf(host.Server.Backend.Players.Read(player.Id).Season.Start!.Value);
        // Flattens the rewards of all levels and tracks into single items, as the expected content
        // of the notice.
        var promised = Catalogue
            .Season.LevelsOf(theme)
            .SelectMany(level => level.Rewards.Values)
            .SelectMany(id => Catalogue.Bundles[id].Items)
            .ToList();
        // The player gets all promised cards and avatars but one, so the notice has to leave out
        // those owned and still name the one that is missing.
        var owned = promised.Where(item => item.Type is RewardType.Card or RewardType.Avatar).SkipLast(1).ToArray();
        host.Server.Backend.Players.Change(player.Id, owner => owner.Grant(new Bundle(owned)));

        host.Skip(TimeSpan.FromHours(37));
        await player.Call("process_season_transition");
        var notice = host.Server.Backend.Players.Read(player.Id).SeasonTransition!;
        // Packs are compared by their own ids, which holds only while the notice lists them
        // unopened.
        Assert.Equal(Things(promised.Except(owned)), Things(notice.Unclaimed));
        // Each promised card that the player already owns turns into 20 general card experience,
        // so three of them would add 60 to what the track promised.
        Assert.Equal(
            CardXp(promised) + 20 * owned.Count(item => item.Type == RewardType.Card),
            CardXp(notice.Unclaimed)
        );

        // A notice that was stored before it had the list still has one.
        var older = JsonNode.Parse(Json.Write(notice))!.AsObject();
        // Removing the list gives the JSON of an older notice. Reading it must fill the gap from
        // the rewards that it does have.
        older.Remove("unclaimed");
        Assert.Equal(notice.Rewards.List(), Json.Read<SeasonTransition>(older.ToJsonString()).Unclaimed);

        // Currency and general experience are left out because owned items change their amounts;
        // CardXp checks the latter by its sum.
        static IEnumerable<string> Things(IEnumerable<RewardItem> items) =>
            items
                .Where(item => item.Type is not (RewardType.Currency or RewardType.GenericCardExperience))
                .Select(item => item.Id)
                .Distinct()
                .Order();

        static int CardXp(IEnumerable<RewardItem> items) =>
            items.Where(item => item.Type == RewardType.GenericCardExperience).Sum(item => item.Count);
    }

    /// <summary>
    /// The three offsets fall into three successive months, and so into three seasons with a card
    /// variant each.
    /// </summary>
    [Theory]
    [InlineData(0, "Festival")]
    [InlineData(31, "Carnival")]
    [InlineData(62, "Regatta")]
    public async Task EachSeasonsTrackCanBeClaimedToItsEnd(int days, string variant)
    {
        // The clock moves before the sign-in, so the pass belongs to the season under test.
        host.Skip(TimeSpan.FromDays(days));
        var player = await host.SignIn();
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1" });
        await player.Call("debug_award_season_xp", new { amount = 4000 });
        await player.Call("claim_all_season_rewards");

        // Claiming the whole track has to arrive as one award, in which exactly three cards carry
        // the season's variant.
        var cards = Assert.Single(await player.Notified("bundle_awarded")).At("cards").AsObject();
        Assert.Equal(3, cards.Count(card => card.Key.EndsWith($"Variant_{variant}", StringComparison.Ordinal)));
    }

    [Fact]
    public async Task TheNextSeasonTakesNoTaskAndSparesNoRival()
    {
        var player = await host.SignIn();
        Participation.Settle(player.Id, new(MatchResult.Lost, "exchange") { Placements = 1, PointsScored = 1 });
        // Taken before the season ends, as the values to compare with. The lost match has given
        // some tasks a little progress, which must survive the change.
        var (tasks, best) = (await Tasks(), await BestRank());

        host.Skip(TimeSpan.FromHours(37));
        Assert.Equal(tasks, await Tasks());
        // Rivals fall back as players do: if the best stood at 50, the same board may now begin at
        // 30 at most, but not below 1.
        Assert.InRange(await BestRank(), 1, best * 0.6);

        async Task<string> Tasks() => (await player.Read("player_data", "user_challenge", player.Id))!.ToJsonString();

        async Task<int> BestRank() =>
            int.Parse(
                (await player.Client.ListLeaderboardRecordsAsync(player.Session, "ranked")).Records.First().Score
            );
    }

    [Fact]
    public async Task ATitleThatIsOwnedComesAsCoins()
    {
        var player = await host.SignIn();
        // The gems are there so that the pass can be bought in two seasons.
        await player.Call("add_currency", new { id = "GEMS", amount = 800 });
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1" });
        host.Skip(TimeSpan.FromHours(37));
        var coins = await player.Balance("COINS");

        // Only this purchase asks for a notice, so the single one found below is about the second
        // pass.
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1", Notify = true });
        var given = Assert.Single(await player.Notified("bundle_awarded"));
        // The title is owned from the first pass, so the notice has no cosmetics and 300 + 150 =
        // 450 coins, which the wallet must gain as well.
        Assert.Equal((300 + 150, 0), (given.Int("currencies/COINS"), given.At("cosmetics").AsObject().Count));
        Assert.Equal(coins + 300 + 150, await player.Balance("COINS"));
    }

    [Fact]
    public async Task AChronicleWinEarnsOneRewardAndLostLivesComeBack()
    {
        var player = await host.SignIn();
        // One win passes the first level, and three losses then use up the lives.
        foreach (var result in new[] { MatchResult.Won, MatchResult.Lost, MatchResult.Lost, MatchResult.Lost })
            Participation.Settle(player.Id, new(result, "drowned_bells") { IsChronicle = true });

        // Redeemed twice to show that the win pays for one level only.
        await player.Call("redeem_chronicle_rewards", new { chronicle_id = Chronicle });
        var progress = (
            await player.CallFor("chronicle_progress", "redeem_chronicle_rewards", new { chronicle_id = Chronicle })
        ).At(Chronicle);
        Assert.Equal(
            (1, 3, 60),
            (
                progress.Int("rewards_claimed_level"),
                progress.At("strikes").Each().Count(),
                await player.Balance("PRESTIGE_1")
            )
        );
        Assert.Equal(
            "1",
            (await player.Client.ListLeaderboardRecordsAsync(player.Session, $"chronicle_{Chronicle}", [player.Id]))
                .OwnerRecords.Single()
                .Score
        );

        // With three strikes there is no next level to play. An hour later a life is back, and
        // level 2 follows the one that was won.
        Assert.Throws<Refusal>(() => Participation.NextChronicleLevel(player.Id, Chronicle));
        host.Skip(TimeSpan.FromHours(1));
        Assert.Equal(2, Participation.NextChronicleLevel(player.Id, Chronicle));
    }

    [Fact]
    public async Task AClockThatRanAheadOnceLocksNothing()
    {
        var player = await host.SignIn("one-device");
        // The purchase and the three losses are stamped 40 days ahead and then lie in the future
        // once the clock is put right.
        host.Skip(TimeSpan.FromDays(40));
        await (await host.SignIn("one-device")).Call("buy_shop_items", new { Id = "offer_daily_pack" });
        foreach (var _ in Enumerable.Range(0, 3))
            Participation.Settle(player.Id, new(MatchResult.Lost, "drowned_bells") { IsChronicle = true });

        host.Skip(TimeSpan.FromDays(-40));
        var events = await player.Call("get_user_challenge_events");
        // Both expiry times must be those of the true present, not ones carried back from the
        // future.
        Assert.Equal(
            ("2030-03-31T00:00:00Z", "2030-04-01T00:00:00Z"),
            (events.Text("daily_tasks/expire_time"), events.Text("season_tasks/expire_time"))
        );
        // Neither the daily offer nor the lives may wait for the future stamps to pass. Level 1 is
        // next because no chronicle match was won.
        await player.Call("buy_shop_items", new { Id = "offer_daily_pack" });
        Assert.Equal(1, Participation.NextChronicleLevel(player.Id, Chronicle));

        host.Skip(TimeSpan.FromHours(37));
        var ended = await (await host.SignIn("one-device")).Call("process_season_transition");
        Assert.NotNull(ended.Update("season_ranked_transition"));
    }

    /// <summary>
    /// Covers a clock just past the end of the season, one more than a year ahead and one decades
    /// behind.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(400)]
    [InlineData(-9000)]
    public async Task AClockThatWasWrongForOnceSpoilsNoSeason(int days)
    {
        var player = await host.SignIn("one-device");
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1" });
        await player.Call("force_rank_change", new { amount = 40, favour_amount = 0 });
        Participation.Settle(player.Id, new(MatchResult.Won, "drowned_bells") { IsChronicle = true });
        // Rank 40, a pass and one level passed are all things that the end of a season takes or
        // cuts, so a wrong rollover would show.
        var before = Standing();

        host.Skip(TimeSpan.FromDays(days));
        // Signing in and processing at the wrong time gives the server the chance to end the
        // season, which must be undone on return.
        await (await host.SignIn("one-device")).Call("process_season_transition");
        host.Skip(TimeSpan.FromDays(-days));
        await (await host.SignIn("one-device")).Call("process_season_transition");
        Assert.Equal(before, Standing());

        // The true end of the season counts from what the player had.
        host.Skip(TimeSpan.FromHours(37));
        // Rank 40 is halved to 20, and experience, pass and chronicle levels are gone. Nothing is
        // called between the skip and this check, so reading the profile is enough to end the
        // season.
        Assert.Equal((20, 0, false, 0, true), Standing());

        (int, int, bool, int, bool) Standing()
        {
            var profile = host.Server.Backend.Players.Read(player.Id);
            return (
                profile.Ranked.Rank,
                profile.Season.Xp,
                profile.Wallet.ContainsKey("SEASON_PASS_1"),
                profile.Chronicle.LevelsPassed,
                profile.SeasonTransition is not null
            );
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task ASeasonThatBeganTooEarlyMovesToThePresentMonthAndEndsWithIt(bool isWrongAgain)
    {
        const int days = 400;
        // The player is created while the clock is wrong, so there is no earlier profile to go
        // back to; the season itself has to move.
        host.Skip(TimeSpan.FromDays(days));
        var player = await host.SignIn("one-device");
        await player.Call("buy_shop_items", new { Id = "SEASON_PASS_1" });
        await player.Call("force_rank_change", new { amount = 40, favour_amount = 0 });
        Participation.Settle(player.Id, new(MatchResult.Won, "exchange"));
        var before = Standing();

        host.Skip(TimeSpan.FromDays(-days));
        Assert.Equal(before, Standing());
        // A second trip to the wrong time and back must find the standing unchanged at both ends.
        if (isWrongAgain)
        {
            host.Skip(TimeSpan.FromDays(days));
            Assert.Equal(before, Standing());
            host.Skip(TimeSpan.FromDays(-days));
            Assert.Equal(before, Standing());
        }

        var season = await (await host.SignIn("one-device")).Call("get_current_season");
        // The season now ends with the present month, not 400 days later.
        Assert.Equal("2030-04-01T00:00:00Z", season.Text("season/end_time"));
        // These 35 days pass two month ends, yet the rank is halved just once, from 40 to 20.
        host.Skip(TimeSpan.FromDays(35));
        Assert.Equal((20, 0, false, true), Standing());

        (int, int, bool, bool) Standing()
        {
            var profile = host.Server.Backend.Players.Read(player.Id);
            return (
                profile.Ranked.Rank,
                profile.Season.Xp,
                profile.Wallet.ContainsKey("SEASON_PASS_1"),
                profile.SeasonTransition is not null
            );
        }
    }

    [Fact]
    public async Task WhatASeasonBroughtBeforeItsTimeComesBackWithIt()
    {
        var player = await host.SignIn();
        await player.Call("force_rank_change", new { amount = 40, favour_amount = 0 });
        host.Skip(TimeSpan.FromDays(2));
        // Earned in the next season, before the clock shows that it has not begun.
        Participation.Settle(player.Id, new(MatchResult.Won, "exchange") { Stake = 4 });
        var early = host.Server.Backend.Players.Read(player.Id);

        host.Skip(TimeSpan.FromDays(-2));
        // Back in the old season the rank is the 40 it had, without the halving or the match of
        // the later one.
        Assert.Equal(40, host.Server.Backend.Players.Read(player.Id).Ranked.Rank);
        host.Skip(TimeSpan.FromDays(2));
        var again = host.Server.Backend.Players.Read(player.Id);
        // When the season comes round for good, it continues from what was earned in it earlier
        // and does not start afresh.
        Assert.Equal(
            (early.Ranked.Rank, early.Ranked.FavourInRank, early.Season.Xp),
            (again.Ranked.Rank, again.Ranked.FavourInRank, again.Season.Xp)
        );
    }

    [Fact]
    public async Task WhatWasClaimedBeforeItsSeasonHadBegunIsPaidOnce()
    {
        await (await host.SignIn("one-device")).Call("force_rank_change", new { amount = 40, favour_amount = 0 });
        host.Skip(TimeSpan.FromDays(2));
        // The first claims are paid in the season that is reached too early, and the balance
        // includes them.
        var coins = await CoinsAfterClaims();

        host.Skip(TimeSpan.FromDays(-2));
        await (await host.SignIn("one-device")).Call("process_season_transition");
        host.Skip(TimeSpan.FromDays(2));
        // The same claims go through again without a refusal, but the balance must be the same as
        // after the first time.
        Assert.Equal(coins, await CoinsAfterClaims());

        // Claims from three sources: the season track, the rank rewards and the payment for the
        // season that ended.
        async Task<int> CoinsAfterClaims()
        {
            var player = await host.SignIn("one-device");
            var first = new
            {
                season_id = "SEASON_1",
                level_id = "level_1",
                track_id = "free",
            };
            await player.Call("claim_season_reward", first);
            await player.Call("redeem_ranked_rewards");
            await player.Call("complete_season_transition");
            return await player.Balance("COINS");
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task WhatTheEndOfASeasonPaidIsToldOnceIfTheClockWasWrongBeforeItWasRead(bool isRead)
    {
        await host.SignIn("one-device");
        host.Skip(TimeSpan.FromDays(5));
        // The end of the season is announced, but nothing is awarded before the player has read of
        // it.
        Assert.Equal((true, 0), await Told());

        host.Skip(TimeSpan.FromDays(30));
        // Here the two cases part: the notice is either completed at the later date or left
        // unread.
        if (isRead)
            await (await host.SignIn("one-device")).Call("complete_season_transition");
        Assert.Equal((!isRead, 0), await Told());

        host.Skip(TimeSpan.FromDays(-30));
        // Back at the earlier date no notice is shown. If it was never read, what it promised
        // arrives as one award; if it was read, nothing more comes.
        Assert.Equal((false, isRead ? 0 : 1), await Told());

        async Task<(bool Noticed, int Rewards)> Told()
        {
            var player = await host.SignIn("one-device");
            var reply = await player.Call("process_season_transition");
            // The first value tells whether the reply carries the season's notice, the second how
            // many awards the player was notified of.
            return (
                reply.ToJsonString().Contains(Seasons.TransitionUpdate, StringComparison.Ordinal),
                (await player.Notified("bundle_awarded")).Count()
            );
        }
    }

    [Fact]
    public async Task ARecipeIsPlayedWithAnyCopiesOfItsCards()
    {
        var player = await host.SignIn();
        // A new player does not own all the cards of this starter deck, so entering with it is
        // refused at first.
        var recipe = Rulebook.StarterDecks[1];
        Assert.Throws<Refusal>(() => Participation.Enter(player.Id, Decks.KeyOf(recipe)));

        // The copies are of another variant than the recipe's plain ids, which shows that the card
        // id alone decides. ToList makes the additions happen while the profile is open for
        // change.
        host.Server.Backend.Players.Use(
            player.Id,
            owner => recipe.Cards.Select(id => CardCollection.Add(owner, new(id, "Variant_Carnival"))).ToList()
        );
        Assert.Equal(
            recipe.Cards,
            Participation.Enter(player.Id, Decks.KeyOf(recipe)).Deck.Select(card => card.Card.CardId)
        );
    }

    [Fact]
    public async Task ARepeatedCardAndAnothersCopyCannotBePlayed()
    {
        var (player, thief) = (await host.SignIn(), await host.SignIn());
        var deck = (await player.Read("player_decks", "deck_forge_and_fortune", player.Id))!;
        // The second player stores the first one's deck, instance ids included, under their own
        // account. This has to come before the change below, which alters the same JSON.
        await thief.Write("player_decks", "stolen", deck.ToJsonString());
        // A JSON node can have only one parent, so the slot is cloned; assigning it directly would
        // throw.
        deck.At("cards")[1] = deck.At("cards/0").DeepClone();
        await player.Write("player_decks", "doubled", deck.ToJsonString());

        var played = Participation.Enter(thief.Id, "stolen").Deck;
        // The deck can be entered, but without the other player's copy of the first card. A deck
        // that repeats a card is refused altogether.
        Assert.DoesNotContain(played, card => card.InstanceId == (string?)deck.At("cards/0/instance_id"));
        Assert.Throws<Refusal>(() => Participation.Enter(player.Id, "doubled"));
    }

    [Fact]
    public async Task ANewsGiftPaysOnceAndASeasonsComesBackWithIt()
    {
        var player = await host.SignIn("one-device");
        var coins = await player.Balance("COINS");

        // An unknown id in the list must not spoil the marking of the known one.
        await player.Call("mark_news_as_seen", new { news_ids = new[] { "news_bells", "unknown" } });
        // Claimed twice, paid once: the balance rises by 100.
        await player.Call("claim_news_reward", new { news_id = "news_lanterns_2030_3" });
        await player.Call("claim_news_reward", new { news_id = "news_lanterns_2030_3" });

        var marks = await player.Read("player_data", "news", player.Id);
        Assert.Equal(
            (true, true, coins + 100),
            (
                (bool)marks.At("news_bells/seen"),
                (bool)marks.At("news_lanterns_2030_3/claimed"),
                await player.Balance("COINS")
            )
        );

        // In 92 days the clock reaches the month that the second id names. The gift returns under
        // that id and pays another 100, which makes 200 in all.
        host.Skip(TimeSpan.FromDays(92));
        player = await host.SignIn("one-device");
        await player.Call("claim_news_reward", new { news_id = "news_lanterns_2030_6" });
        Assert.Equal(coins + 200, await player.Balance("COINS"));
    }
}
