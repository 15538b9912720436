/*
 * Checks the ranked ladder and what hangs on it: rewards for rank groups, the prompt to rate the
 * game, the leaderboard and the views that show a rank. The constructor gives the rig its answers
 * and flags before it takes the services from it. Tests of a rank change go through ChangeRank,
 * while others work on a RankedConfig or a view model directly. xUnit builds a new instance for
 * each test case, so no rig state carries over.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class RankedTests : IDisposable
{
    readonly FeatureRig rig = new();
    readonly IRankedService ranked;
    readonly IRateGameService rateGame;

    public RankedTests()
    {
        // Rank groups begin at 0 and 10. The player stands at rank 8 with the rewards of group 0
        // claimed, so rank 10 is the next to bring any.
        rig.Answer(
            "get_ranked_config_and_state",
            """{"additional_data":{"config":{"milestones":[{"rank":0,"icon_id":"tin"},{"rank":10,"icon_id":"gold"}]},"state":{"rank":8,"rewards_claimed":{"0":{}}}}}"""
        );
        rig.Flags["RateGameConfig"] =
            """{"hours_between_reviews":48,"review_definitions":[{"review_trigger":"new_rank_group","minimum_rank":10},{"wins":2}]}""";
        ranked = rig.Get<IRankedService>();
        rateGame = rig.Get<IRateGameService>();
        rig.Answer("get_locations", "[]");
    }

    public void Dispose() => rig.Dispose();

    /// <summary>
    /// What counts is the step over a milestone, not standing above one: 10 to 12 stays within gold
    /// and brings neither rewards nor prompt.
    /// </summary>
    [Theory]
    [InlineData(8, 9, "tin", false)]
    [InlineData(8, 10, "gold", true)]
    [InlineData(10, 12, "gold", false)]
    public void EnteringARankGroupBringsRewardsAndThePrompt(int from, int to, string badge, bool entered)
    {
        ChangeRank(from, to);

        Assert.Equal((to, badge), (ranked.RankLevel, ranked.RankInfo.Current()?.ImageId));
        Assert.Equal((entered, entered), (ranked.HasNewRewards(), rateGame.DisplayPopup.Value));
    }

    [Fact]
    public void ARankThatWasShownIsNotAnnouncedAgainAfterALostAnswer()
    {
        // The first deletion fails and the second succeeds. An empty queue at the end shows that
        // it was tried again, and a third try would throw on Dequeue.
        var answers = new Queue<Task>([Task.FromException(new NoAnswer()), Task.CompletedTask]);
        Stub.For(rig.Storage.Client).Answer("DeleteNotificationsAsync", _ => answers.Dequeue());
        ChangeRank(from: 8, to: 10);

        rig.Run(ranked.CompleteRankChangeNotification());

        Assert.Empty(answers);
        Assert.False(ranked.HasNewRewards());
    }

    /// <summary>
    /// The loss is the favour in the current rank plus 3 for each rank down to the floor. Rank 10
    /// is itself a floor, which leaves 0. Rank 4 is protected and risks just its 1, not the 1 + 4 ×
    /// 3 = 13 of a fall to rank 0.
    /// </summary>
    [Theory]
    [InlineData(4, 1, 1)] // a beginner keeps their rank
    [InlineData(5, 2, 2)]
    [InlineData(7, 1, 7)] // 3 from each of two ranks above the floor
    [InlineData(10, 0, 0)]
    public void ADefeatTakesNoMoreThanTheFloorAllows(int rank, int favour, int atRisk)
    {
        var ladder = new RankedConfig
        {
            ProtectedRankEnd = 5,
            RankFloorInterval = 5,
            Milestones = [new() { Rank = 0, FavourPerRank = 3 }],
        };
        Assert.Equal(atRisk, ladder.FavourAtRisk(new() { Rank = rank, FavourInRank = favour }));
    }

    /// <summary>
    /// Entries are rank:favour as the labels show them. Going up, a rank fills to 3, the favour
    /// label drops to 0, and then the number rises: 3:3 3:0 4:0. Going down, an empty rank jumps to
    /// a full 3 before the number falls: 5:0 5:3 4:3.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 5, 1, "3:2 3:3 3:0 4:0 4:1 4:2 4:3 4:0 5:0 5:1")]
    [InlineData(5, 1, 4, 2, "5:1 5:0 5:3 4:3 4:2")]
    public void AChangeOfRankRunsThroughEachRankToTheNewFavour(
        int fromRank,
        int fromFavour,
        int toRank,
        int toFavour,
        string expected
    )
    {
        var ladder = new RankedConfig { Milestones = [new() { Rank = 0, FavourPerRank = 3 }] };
        var (number, favour) = (new Label(), new Label());
        var badge = new RankedIconViewModel { rankNumber = new() { text = number } };
        var bar = new CurrentFavourViewModel { progressText = favour, progressTextFormat = "{0}" };
        var view = new RankAndFavourViewModel { currentFavour = bar, rankedIcon = badge };
        rig.Add(
            SceneObject
                .CreateRect("Standing", view, badge, badge.rankNumber, bar)
                .WithChildren(SceneObject.CreateRect("Rank", number), SceneObject.CreateRect("Favour", favour))
        );
        // Set before the labels are watched, so that the list opens with the starting state.
        view.Model = At(fromRank, fromFavour);
        List<string> shown = [];
        Streams.Watch(() => $"{number.Text}:{favour.Text}").Subscribe(shown.Add);

        rig.Run(view.TransitionToModel(At(toRank, toFavour)));
        rig.Step();

        Assert.Equal(expected, string.Join(' ', shown));

        RankAndFavourModel At(int rank, int inRank) => new(new() { Rank = rank, FavourInRank = inRank }, ladder);
    }

    [Fact]
    public void ThePromptRemembersItsStatisticsAndThenKeepsQuiet()
    {
        // The reset comes before the connection and must not wipe the stored win: that 1 and the
        // win registered below make the 2 that the second definition asks for.
        rig.Storage.Put("player_data", "rate_game_stats", """{"WinStreak":1}""");
        rateGame.ResetWinStreak();
        rig.Connect();

        rateGame.RegisterRateGameTriggers([new WinStreakData()]);
        Assert.True(rateGame.DisplayPopup.Value);
        rateGame.UpdateConfigSeen();
        rateGame.UpdateConfigResponded(RateGameResponse.Dismissed);
        // Rank 10 would meet the first definition, but a prompt has just been answered and the
        // configuration wants 48 hours between two.
        rateGame.RegisterRateGameTriggers([new NewRankData(10)]);

        Assert.False(rateGame.DisplayPopup.Value);
        Assert.True(
            WireJson.Require<PlayerRateGameStats>(rig.Storage.Get("player_data", "rate_game_stats"))
                is { SeenRateGameCount: 1, SeenDefinitions: [WinStreak { Wins: 2 }] }
        );
        Assert.Equal(
            """{"action":"responded","response":"\"dismissed\"","trigger_condition":"win_streak","trigger_value":"2","trigger_count":1}""",
            JsonConvert.SerializeObject(rig.Calls<IAnalyticService>("SendAnalyticEvent")[^1][1])
        );
    }

    [Fact]
    public void TheOwnPositionIsReadAtMostOnceAMinute()
    {
        var page = FeatureRig.Record<IApiLeaderboardRecordList>(
            new { OwnerRecords = new[] { FeatureRig.Record<IApiLeaderboardRecord>(new { Rank = "17" }) } }
        );
        var server = Stub.For(rig.Storage.Client).Answer("ListLeaderboardRecordsAsync", _ => Task.FromResult(page));
        rig.Flags["RankedLeaderboardConfig"] = """{"active":true,"starting_rank":8}""";
        rig.Connect();
        var leaderboard = rig.Get<ILeaderboardService>();

        // The calls fall at 0, 30 and 61 seconds. The second is within a minute of the first and
        // sends nothing; the third asks again.
        foreach (var seconds in new[] { 0, 30, 31 })
        {
            rig.Clock.Advance(TimeSpan.FromSeconds(seconds));
            rig.Run(leaderboard.RefreshLeaderboardRanking("board"));
        }

        Assert.Equal(2, server.CallsTo("ListLeaderboardRecordsAsync").Count);
        Assert.Equal(17, leaderboard.LeaderboardRankings.Current()!.GetRanking("board"));
        Assert.True(leaderboard.IsVisible.Current());
    }

    /// <summary>
    /// Empty text, broken JSON and JSON that is not an object fall back to the user name. The
    /// missing score becomes 0.
    /// </summary>
    [Theory]
    [InlineData("""{"DisplayName":"Lady Marrow"}""", "Lady Marrow")]
    [InlineData("", "marrow_7")]
    [InlineData("{", "marrow_7")]
    [InlineData("[1]", "marrow_7")]
    public void ALeaderboardRecordHasItsRowWhateverItLacks(string metadata, string name)
    {
        var record = FeatureRig.Record<IApiLeaderboardRecord>(
            new
            {
                Rank = "3",
                Username = "marrow_7",
                Metadata = metadata,
            }
        );

        rig.ExpectError("Json");
        var row = LeaderboardEntryModel.From(record, "me");

        Assert.Equal((3, name, "0"), (row.Position, row.Name, row.Score));
    }

    /// <summary>
    /// Raises the notification inside Worker.Run, then steps twice so that the services can take it
    /// in before a test asserts. The raw string needs three dollar signs because its JSON contains
    /// two closing braces in a row.
    /// </summary>
    void ChangeRank(int from, int to)
    {
        rig.Connect();
        rig.Run(
            Worker.Run(() =>
                rig.Notifications.OnNext(
                    FeatureRig.Notification(
                        "n",
                        "rank_changed",
                        $$$"""{"starting_rank":{"rank":{{{from}}}},"new_rank":{"rank":{{{to}}}}}""",
                        code: 2
                    )
                )
            )
        );
        rig.Step(2);
    }
}
