/*
 * Checks what the game reports about itself: shop events, first-boot steps, loading times, reward
 * claims and device scores. A scripted server takes the place of the real one, and its recorded
 * calls to SendAnalyticEvent, read through Sent, show what was reported. A test scripts the
 * answers, calls a service, lets the engine's time run on and then looks at the calls. Retries and
 * first-boot steps wait until the test sets server.Connected. The last test needs no server and
 * checks the scoring rules by themselves.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Tests.Data;

namespace QuillmoorGames.Velk.Game.Tests.Analytics;

public sealed class ReportingTests : IDisposable
{
    readonly ScriptedConnection server = new();
    readonly Subject<IApiNotification> notifications = new();
    readonly TestEngine engine;

    public ReportingTests()
    {
        // Both answers are scripted before the engine is built, so they are in place for whatever
        // the services ask at the start. Each ping gives 40, which is the latency that the loading
        // report must carry.
        server.Calls.Answer("Notification", _ => notifications).Answer("Ping", _ => Task.FromResult(40L));
        engine = new(bindings =>
        {
            bindings.Instance(server.Connection);
            bindings.Instance(Stub.Of<IAudioService>());
            bindings.Instance(Stub.Of<IAssetDownloadService>());
            bindings.Install(new SettingsInstaller()).Install(new AnalyticsInstaller());
        });
    }

    /// <summary>
    /// Read anew from the recorded calls at each use, so it grows as time runs on. The payload is
    /// the second argument, and an attempt that the server refused counts as well.
    /// </summary>
    List<IReadOnlyDictionary<string, object?>> Sent =>
        [.. server.Calls.CallsTo("SendAnalyticEvent").Select(call => (IReadOnlyDictionary<string, object?>)call[1]!)];

    public void Dispose() => engine.Dispose();

    [Fact]
    public void AFailingEventIsRetriedOnlyWhileConnectedAndFiveTimesInAll()
    {
        engine.ExpectError("refused");
        server.Calls.Answer("SendAnalyticEvent", _ => Task.FromException(new IOException("refused")));

        engine.Run(engine.Get<IAnalyticService>().SendShopFunnelAnalytic("enter_shop"));
        engine.Advance(3);
        Assert.Single(Sent);

        server.Connected.Value = true;
        // The first attempt counts towards the five, so the connection brings only four more.
        engine.Advance(5);
        Assert.Equal(5, Sent.Count);
        Assert.Single(Sent.Select(payload => payload["client_event_guid"]).Distinct());
    }

    [Fact]
    public void FirstBootMilestonesAreSentInOrderUntilTheLast()
    {
        var firstBoot = engine.Get<IFirstBootService>();
        firstBoot.CompleteStage("one");
        // This pause is the 2000 ms that the second step must report; the range below leaves room
        // for a frame or so.
        engine.Advance(2);
        firstBoot.CompleteStage("two");
        firstBoot.CompleteStage(FirstBootStage.Finished);
        // Comes after Finished and is dropped. Finished itself is not sent as a step either, so
        // just two events go out once connected.
        firstBoot.CompleteStage("three");
        Assert.Empty(Sent);

        server.Connected.Value = true;
        engine.Advance(2);

        Assert.Equal(["one", "two"], Sent.Select(payload => payload["step_name"]));
        Assert.InRange((long)Sent[1]["time_since_last_step_ms"]!, 1990, 2020);
        Assert.True(File.Exists(Path.Combine(engine.Platform.DataPath, "firstboot_complete")));
    }

    [Fact]
    public void OnlyTheLatestLoadingTimerReportsAndItCarriesTheAverages()
    {
        var metrics = engine.Get<IMetricsService>();
        metrics.StartLoadingTimer("init");
        engine.Advance(5.5);
        // Starting again drops the first timer, so the report measures about 1000 ms from here and
        // not 6500.
        metrics.StartLoadingTimer("frontend");
        engine.Advance(1);

        metrics.StopLoadingTimer("shop");
        metrics.StopLoadingTimer("again");

        var payload = Assert.Single(Sent);
        Assert.Equal(
            ("loaded_scene_frontend_to_shop", "auto", 40f),
            (payload["action"], payload["settings_graphics_quality"], payload["server_socket_rpc_latency"])
        );
        Assert.InRange((long)payload["action_length_ms"]!, 990, 1020);
        Assert.InRange((float)payload["performance_actual_fps"]!, 59, 62);
        // Reporting uses up the frames averaged so far: with no step since then, the average is
        // back at 0.
        Assert.Equal(0, engine.Get<IPerformanceService>().GetAverageFps());
    }

    [Fact]
    public void AClaimIsTimedUntilItsRewardArrives()
    {
        engine.Get<IMetricsService>().StartRedeemTimer(new RewardMetric("r1", "season"));

        // The list and the foreign id must be passed over. The first r1 ends the timer, so its
        // repeat reports nothing.
        foreach (var content in new[] { "[]", "{metric_id: 'other'}", "{metric_id: 'r1'}", "{metric_id: 'r1'}" })
            notifications.OnNext(ScriptedConnection.Like<IApiNotification>(new { Content = content }));
        engine.Step();

        Assert.Equal("claim_season_reward", Assert.Single(Sent)["action"]);
    }

    [Fact]
    public void ADeviceIsScoredOnceForEachVersionOfTheRules()
    {
        // The saved score belongs to version 3, so rules of version 3 bring no new score and no
        // event, though the resolution scales are still set. Version 4 has the device scored
        // again.
        var saved = new LocalGameData { DeviceScore = new() { Version = 3 } };
        var save = ScriptedConnection.Like<ILocalGameDataService>(
            new { OnChanged = new BehaviorSubject<LocalGameData?>(saved) }
        );
        var scaling = new DeviceScalingService(server.Connection, save, engine.Get<IAnalyticService>());
        server.Calls.Answer("GenerateDeviceParameters", _ => new Dictionary<string, object?>());

        Refresh(version: 3);
        Assert.Empty(Sent);
        Assert.Single(Stub.For(save).CallsTo("SetResolutionScales"));
        Assert.Empty(Stub.For(save).CallsTo("SetDefaultSettings"));

        Refresh(version: 4);
        // The memory rule has no bounds and gives 2, which just meets the haptics minimum of 2.
        Assert.Equal(2, Assert.Single(Sent)["device_score_main_memory"]);
        Assert.True(
            Assert.Single(Stub.For(save).CallsTo("SetDefaultSettings"))[0]
                is DefaultSettings { Haptics: true, ResolutionScale: ResolutionScale.ScaleMedium }
        );

        void Refresh(int version)
        {
            // With three dollar signs only a triple brace is filled in, so the single and double
            // braces of the JSON stand as they are.
            var rules = $$$"""
                {
                  version: {{{version}}},
                  scoring_config: {ram: {category: 'mainMemory', configs: [{score: 2}]}},
                  haptics_settings: [{min: 2, value: true}],
                  resolution_scale_settings: [{value: 'Medium'}]
                }
                """;
            server.Calls.Answer("GetFlag", _ => Task.FromResult<Flag?>(new("DeviceScaling", rules)));
            engine.Run(scaling.RefreshConfig());
        }
    }

    /// <summary>
    /// With 8000 the first memory rule gives 3 and the Adreno name gives 2 whatever its capitals,
    /// so the total is 5; the 9 and the 50 add nothing. Both quality ranges hold 5, and the last of
    /// them sets 2. With 3000 the memory gives 1 and the absent graphics name nothing. A total of 1
    /// lies only in the range up to 5, so the quality is 1.
    /// </summary>
    [Theory]
    [InlineData(8000, "Adreno (TM) 640", 5, 2)]
    [InlineData(3000, null, 1, 1)]
    public void TheFirstMatchingRuleScoresAndTheLastMatchingRangeSets(
        int memory,
        string? graphics,
        int total,
        int quality
    )
    {
        var rules = JsonConvert.DeserializeObject<DeviceScalingConfig>(
            """
            {
              scoring_config: {
                ram: {category: 'ram', configs: [{min: 6000, score: 3}, {score: 1}]},
                graphics_family: {category: 'gpu', configs: [{score: 9}, {starts_with: 'adreno', score: 2}]},
                device_model: {category: 'ram', configs: [{starts_with: '', score: 50}]}
              },
              quality_settings: [{max: 5, value: 1}, {min: 3, value: 2}]
            }
            """
        )!;

        var score = rules.CalculateDeviceScore(new(memory, "model", GraphicsName: graphics));

        Assert.Equal((total, quality), (score.TotalScore, rules.GetDefaultSettings(score.TotalScore).Quality));
    }
}
