/*
 * Checks what players see of rewards, tasks, seasons, places and news when the server is slow,
 * silent, refusing or overtaken by its own updates. The tests script a FeatureRig with answers,
 * push updates through it, call the real services and then read badges, sent requests and reported
 * errors. Order matters throughout: a procedure has to be answered, silenced or refused before the
 * call that reaches it. Step lets pending work finish, while Advance moves time on so that retries
 * and deadlines come due.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class ClaimTests : IDisposable
{
    /// <summary>
    /// A complete JSON object, spliced into larger literals wherever a bundle is expected, so it
    /// brings its own braces.
    /// </summary>
    const string Gems = """{"items":[{"type":"currency","id":"GEMS","count":5}]}""";

    readonly FeatureRig rig = new();

    public void Dispose() => rig.Dispose();

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void ACollectionLevelIsClaimedOnlyWhenItsRewardWasApplied(bool connected, int stillClaimable)
    {
        rig.Connect();
        rig.Update(
            "collection_level",
            $$$"""{"score":25,"levels_claimed":[0],"collection_level_data":{"levels":[{"score_required":10},{"score_required":20,"bundle":{{{Gems}}}},{"score_required":30}]}}"""
        );
        // The parameter lists score thresholds, highest first. A score of 25 has reached 10 and 20
        // but not 30.
        Assert.Equal(new[] { 20, 10 }, rig.TutorialParameter("collection_level_claimed_or_claimable"));

        // Without a connection the claim is not sent and the reward at index 1 stays claimable:
        // badge 1, requests 1 - 1 = 0. With one, the numbers swap.
        rig.Connected.Value = connected;
        rig.Run(rig.Get<ICollectionLevelService>().ClaimCollectionLevelReward(1));

        Assert.Equal(stillClaimable, rig.Badge("collection_level_rewards"));
        Assert.Equal(1 - stillClaimable, rig.Sent("claim_collection_reward").Count);
    }

    [Fact]
    public void RisesInScoreAddUpUntilTheyAreSeen()
    {
        rig.Answer("get_collection_levels", """{"score":5}""");
        rig.Connect();
        rig.Update("collection_level", """{"score":7}""");
        rig.Update("collection_level", """{"score":9}""");

        // The increase runs from the oldest unseen score to the newest, 5 to 9, and not from the 7
        // in between.
        Assert.Equal(new(5, 9), rig.Get<ICollectionLevelService>().GetCollectionLevelsIncrease());
    }

    [Fact]
    public void AChronicleClaimAppliesTheRewardAfterTheClaimedLevel()
    {
        rig.Storage.Put(
            "chronicles_data",
            "tale",
            """{"id":"tale","rewards":{"levels":[{"level":2,"bundle_id":"two"},{"level":4,"bundle_id":"four"},{"level":6,"bundle_id":"six"}]}}"""
        );
        rig.Storage.Put("chronicles_progress", "tale", """{"rewards_claimed_level":2}""");
        // A missing leaderboard must not stand in the way of the claim.
        Stub.For(rig.Storage.Client).Answer("ListLeaderboardRecordsAsync", _ => throw new LeaderboardNotFound());
        rig.LoadBundles($$"""{"four":{{Gems}}}""");
        rig.Connect();
        var chronicles = rig.Get<IChronicleService>();

        rig.Run(chronicles.UpdateChronicleProgress());
        // The request throws NoAnswer from here on, so what follows is the client's own doing:
        // after claimed level 2 the next reward is "four", and its gems are applied without word
        // from the server.
        rig.Silence("redeem_chronicle_rewards");
        rig.Run(chronicles.ClaimChroniclesRewards("tale"));

        Assert.Equal(
            "GEMS",
            ((IEnumerable<SingleRewardData>)rig.Calls<IWalletService>("ProcessDummyAward").Single()[0]!).Single().Id
        );
        Assert.Contains("\"notify\":false", rig.Sent("redeem_chronicle_rewards").Single());

        // The server has not heard of the claim. It is made again, and shows all the while.
        rig.Advance(6);
        Assert.Equal(2, rig.Sent("redeem_chronicle_rewards").Count);
        Assert.Equal(4, chronicles.GetChronicleProgress("tale")!.ClaimedLevel);
    }

    [Fact]
    public void AChronicleIsReadUntilTheServerAnswersAndKeepsItsLevel()
    {
        rig.Storage.Put("chronicles_data", "tale", "{}");
        var records = FeatureRig.Record<IApiLeaderboardRecordList>(
            new { OwnerRecords = new[] { FeatureRig.Record<IApiLeaderboardRecord>(new { Score = "6" }) } }
        );
        var boards = Stub.For(rig.Storage.Client).Answer("ListLeaderboardRecordsAsync", _ => throw new NoAnswer());
        var chronicles = rig.Get<IChronicleService>();

        // Loading fails at two stages in turn. The storage listing fails during Connect; three
        // seconds later the listing works but the leaderboard does not answer, so there is still
        // no progress to show.
        rig.Storage.ListingFails = true;
        rig.Connect();
        rig.Storage.ListingFails = false;
        rig.Advance(3);
        Assert.Null(chronicles.GetChronicleProgress("tale"));
        boards.Answer("ListLeaderboardRecordsAsync", _ => Task.FromResult(records));
        rig.Advance(3);
        // A score of 6 counts the levels passed, which makes 7 the next.
        Assert.Equal(7, chronicles.GetChronicleProgress("tale")?.NextLevel);

        // A failure after a successful read is reported, but the level already known is kept.
        rig.ExpectError("NoAnswer");
        boards.Answer("ListLeaderboardRecordsAsync", _ => throw new NoAnswer());
        rig.Run(chronicles.UpdateChronicleProgress());
        Assert.Equal(7, chronicles.GetChronicleProgress("tale")?.NextLevel);
    }

    [Theory]
    [InlineData("pack")]
    [InlineData("currency")]
    public void ARefusedTaskStaysClaimable(string rewardType)
    {
        rig.Connect();
        rig.Deliver(
            "challenge-event-data.json",
            """{"daily":{"reward_milestones":[{"amount":10},{"amount":20},{"amount":30}]}}"""
        );
        // The space before the last two braces keeps three from standing together, which this
        // literal would take for the end of an interpolation.
        rig.Update(
            "user_challenge",
            $$$"""{"t1":{"current":3,"target":3,"bundle_visual":{"items":[{"type":"{{{rewardType}}}","id":"X"}]} }}"""
        );
        // No challenge was delivered under the id "lost". It has to be left out of the event's
        // challenges, or Single would fail below.
        rig.Update(
            "challenge_event",
            """{"daily":{"challenge_event_id":"daily","points":25,"rewards_claimed":[true,false],"user_challenge_ids":["t1","lost"]}}"""
        );
        var challenges = rig.Get<IChallengeEventService>();
        var daily = challenges.GetDailyTaskEvent("daily").Current()!;
        // The target is 20, the first milestone not yet claimed, although 25 points have passed
        // it. The badge of 2 fits one finished task plus that one reached milestone.
        Assert.Equal((20, 2), (daily.Target, rig.Badge("tasks")));

        rig.Refuse("claim_user_challenge");
        var failure = Record.Exception(() => rig.Run(challenges.ClaimChallenge(new(["t1"]))));
        rig.Step(5);

        Assert.True(daily.Challenges.Single().AwaitsClaim);
        // The refusal may reach the caller as an exception or go to the error service, so both
        // ways are accepted.
        Assert.Equal("refused", (failure as ClientException)?.ErrorCode ?? rig.ReportedErrors.Single());
    }

    [Fact]
    public void AnAnswerThatAnUpdateOvertookDoesNotUndoIt()
    {
        rig.Connect();
        // The single-event and the all-events requests are both given a stale answer with 10
        // points, because both must let the newer 20 stand.
        rig.Answer("get_user_challenge_event", Overtaken(Daily(10)));
        rig.Answer("get_user_challenge_events", Overtaken($$"""{"daily":{{Daily(10)}}}"""));
        var challenges = rig.Get<IChallengeEventService>();

        rig.Run(challenges.UpdateUserChallengeEvent("daily", updateChallenges: true));
        Assert.Equal(20, challenges.GetDailyTaskEvent("daily").Current()!.Points);
        rig.Run(challenges.UpdateUserChallengeEvents(updateChallenges: true));
        Assert.Equal(20, challenges.GetDailyTaskEvent("daily").Current()!.Points);

        static string Daily(int points) => $$"""{"challenge_event_id":"daily","points":{{points}}}""";

        Func<string> Overtaken(string answer) =>
            () =>
            {
                // Runs while the request is under way: the update with 20 points is handled first,
                // and the older answer is returned after it.
                rig.Update("user_challenge", "{}");
                rig.Update("challenge_event", $$"""{"daily":{{Daily(20)}}}""");
                return answer;
            };
    }

    [Fact]
    public void ASeasonThatStaysEndedIsRetriedSlowly()
    {
        // The season ended long ago and the answer to the transition brings no new one, so the
        // client would ask without pause if it did not hold back. One request in the first 25
        // seconds and a second by 35 show the delay.
        rig.Answer("get_current_season", """{"season":{"id":"S1","end_time":"2001-01-01T00:00:00Z"}}""");
        rig.Answer("process_season_transition", FeatureRig.Envelope("season_ranked_transition", "{}"));
        rig.Connect();

        rig.Advance(25);
        Assert.Single(rig.Sent("process_season_transition"));
        Assert.Equal(["/frontend"], rig.PushedRoutes);
        rig.Advance(10);
        Assert.Equal(2, rig.Sent("process_season_transition").Count);
    }

    [Fact]
    public void ASeasonThatBeginsDuringPlayEndsToo()
    {
        // This season has no end time, yet one transition is requested soon after connecting. The
        // counts below start from that one.
        rig.Answer("get_current_season", """{"season":{"id":"RECRUIT"}}""");
        rig.Connect();
        rig.Advance(5);
        Assert.Single(rig.Sent("process_season_transition"));

        rig.Update("season", $$$"""{"season":{"id":"S1","end_time":"{{{Time.UtcNow.AddMinutes(1):O}}}"}}""");
        rig.Update("season", """{"season":{"id":"S2","end_time":"2999-01-01T00:00:00Z"}}""");
        // S1 ends 60 seconds after its update. There is no new request at 55 seconds and one by
        // 65, even though S2 has arrived in the meantime with an end far away.
        rig.Advance(55);
        Assert.Single(rig.Sent("process_season_transition"));
        rig.Advance(10);
        Assert.Equal(2, rig.Sent("process_season_transition").Count);
    }

    [Fact]
    public void OnlyAPlaceThatStillClosesIsAskedFor()
    {
        // The place that closed in the past must not cause requests. The open one closes after 120
        // seconds, so the second request falls between 110 and 130.
        rig.Answer(
            "get_locations",
            $$"""[{"id":"past","end_time":"2001-01-01T00:00:00Z"},{"id":"open","end_time":"{{Time.UtcNow.AddMinutes(2):O}}"}]"""
        );
        rig.Connect();
        rig.Run(rig.Get<IGameLocationService>().RefreshLocations());

        rig.Advance(110);
        Assert.Single(rig.Sent("get_locations"));
        rig.Advance(20);
        Assert.Equal(2, rig.Sent("get_locations").Count);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void ASeasonRewardShowsAsClaimedUnlessItIsRefused(bool refused, int stillClaimable)
    {
        rig.LoadBundles($$"""{"gems":{{Gems}}}""");
        rig.Connect();
        rig.Update(
            "season",
            """{"season":{"id":"S","tracks":{"free":{}},"levels":[{"id":"1","rewards":{"free":{"bundle_id":"gems"}}}]}}"""
        );
        Assert.Equal(1, rig.Badge("season_rewards"));

        if (refused)
            rig.Refuse("claim_season_reward");
        // The claim itself does not throw when refused. The refusal goes to the error service, and
        // the reward becomes claimable again.
        rig.Run(rig.Get<ISeasonService>().ClaimReward("S", "1", "free", 0));
        rig.Step(5);

        Assert.Equal(stillClaimable, rig.Badge("season_rewards"));
        Assert.Equal(refused ? ["refused"] : [], rig.ReportedErrors);
    }

    /// <summary>
    /// Seasons and collection levels are held to the same rule, with one reward each that the given
    /// state shows as unclaimed.
    /// </summary>
    [Theory]
    [InlineData(
        "season",
        "season_rewards",
        """{"season":{"id":"S","tracks":{"free":{}},"levels":[{"id":"1","rewards":{"free":{"bundle_id":"gems"}}}]}}"""
    )]
    [InlineData(
        "collection_level",
        "collection_level_rewards",
        $$$"""{"score":10,"collection_level_data":{"levels":[{"score_required":10,"bundle":{{{Gems}}}}]}}"""
    )]
    public void AClaimShowsInWhateverTheServerSendsBeforeItHasHeardOfIt(string update, string badge, string state)
    {
        rig.LoadBundles($$"""{"gems":{{Gems}}}""");
        rig.Connect();
        rig.Update(update, state);
        Assert.Equal(1, rig.Badge(badge));

        rig.Silence("claim_season_reward");
        rig.Silence("claim_collection_reward");
        rig.Run(
            update == "season"
                ? rig.Get<ISeasonService>().ClaimReward("S", "1", "free", 0)
                : rig.Get<ICollectionLevelService>().ClaimCollectionLevelReward(0)
        );
        rig.Step(5);
        // The server repeats the unclaimed state because it has not heard of the claim. The
        // pending claim has to be laid over it, or the badge would come back.
        rig.Update(update, state);
        Assert.Equal(0, rig.Badge(badge));

        // The next season has the same levels.
        rig.Answer("claim_season_reward", "{}");
        rig.Answer("claim_collection_reward", "{}");
        // Gives the repeated claim time to be answered. From then on nothing is pending, so the
        // same state counts as a new reward and the badge returns to 1.
        rig.Advance(5);
        rig.Update(update, state);
        Assert.Equal(1, rig.Badge(badge));
    }

    [Fact]
    public void APassOpensItsTrackWhateverItsAmount()
    {
        rig.Update(
            "season",
            """
{
  "season": {"id":"S","tracks":{"free":{},"gold":{"pass_id":"PASS"}},"levels":[
    {"id":"1","xp_required":10,"rewards":{"free":{},"gold":{}}}, {"id":"2","xp_required":30,"rewards":{"free":{}}}, {"id":"3","xp_required":70,"rewards":{"free":{}}}]},
  "season_progress": {"xp":35,"claimed_rewards":{"1":{"free":true}}}
}
"""
        );
        // With 35 XP the thresholds 10 and 30 are passed, which is level 2. Progress to the next
        // level is 35 - 30 = 5 out of 70 - 30 = 40.
        var season = rig.Get<ISeasonService>().ActiveSeason.Current()!;
        Assert.Equal(
            (2, 5, 40, 1),
            (
                season.GetLevel(),
                season.GetNextLevelCurrentXp(),
                season.GetNextLevelRequiredXp(),
                season.GetScrollLevel([])
            )
        );
        // Level 1 of the free track is claimed and the gold track is still shut, which leaves the
        // free reward of level 2.
        Assert.Equal(1, rig.Badge("season_rewards"));

        // The pass is in the wallet with an amount of 0. Its presence opens the gold track, so
        // gold level 1 joins the list.
        rig.Wallet.OnNext(new Dictionary<string, int> { ["PASS"] = 0 });
        Assert.Equal(
            new[] { "S_gold_1", "S_free_2", "S_free_1" },
            rig.TutorialParameter("season_reward_is_claimed_or_claimable")
        );
    }

    [Fact]
    public void OneBadArticleDoesNotStopTheNews()
    {
        rig.ExpectError("news_bad");
        // One article is broken JSON, one is good, and one lacks the news prefix. The capital in
        // News_good shows that the prefix is matched without regard to case.
        IReadOnlyList<LiveEvent> events =
        [
            new("news_bad", "[1"),
            new("News_good", """{"title":"t"}"""),
            new("old_news", "{}"),
        ];
        Stub.For(rig.Get<INakamaConnection>()).Answer("GetLiveEvents", _ => Task.FromResult(events));
        var news = rig.Get<INewsService>();

        rig.Run(news.RefreshNews());
        Assert.Equal(["News_good"], news.NewsConfig.Current()!.News.Keys);
        Assert.Equal(1, rig.Badge("news"));

        // The second call must send nothing, as the article is already seen.
        news.MarkAsSeen(["News_good"]);
        news.MarkAsSeen(["News_good"]);
        Assert.Equal(0, rig.Badge("news"));
        Assert.Single(rig.Sent("mark_news_as_seen"));

        // A gift counts as claimed, too, once the player has given up waiting for it.
        rig.Silence("claim_news_reward");
        // The caller gets NoAnswerYet while the claim stays pending. Once the procedure answers,
        // the repeated claim goes through within the five seconds below.
        Assert.Throws<NoAnswerYet>(() => rig.Run(news.ClaimReward("News_good")));
        rig.Answer("claim_news_reward", "{}");
        rig.Advance(5);
        Assert.True(news.NewsConfig.Current()!.News["News_good"].IsClaimed);
    }

    [Fact]
    public void TheNextSeasonsNewsComeThoughTheLineFailsAsItBegins()
    {
        var news = rig.Get<INewsService>();
        Publish(Task.FromResult<IReadOnlyList<LiveEvent>>([new("news_may", "{}")]));
        rig.Run(news.RefreshNews());
        // Sets the season that the later start is compared with.
        Begin("2030-05-01T00:00:00Z");

        Publish(Task.FromException<IReadOnlyList<LiveEvent>>(new NoAnswer()));
        Begin("2030-06-01T00:00:00Z");
        // A failed read leaves the old news in place instead of emptying it.
        Assert.Equal(["news_may"], news.NewsConfig.Current()!.News.Keys);

        Publish(Task.FromResult<IReadOnlyList<LiveEvent>>([new("news_june", "{}")]));
        // No new season begins here, so the June news can come only from a repeat of the failed
        // read.
        rig.Advance(3);
        Assert.Equal(["news_june"], news.NewsConfig.Current()!.News.Keys);

        void Publish(Task<IReadOnlyList<LiveEvent>> events) =>
            Stub.For(rig.Get<INakamaConnection>()).Answer("GetLiveEvents", _ => events);

        // Both seasons have the id S and differ in their start time alone, so it is the start that
        // has to trigger the new read.
        void Begin(string start)
        {
            rig.Update("season", $$$"""{"season":{"id":"S","start_time":"{{{start}}}"},"season_progress":{}}""");
            rig.Advance(1);
        }
    }
}
