/*
 * Times game actions and sends their durations as "action_duration" analytics events. Starting a
 * timer stores the clock under the metric's id; stopping it takes that entry out, and SendMetric
 * turns the milliseconds into an event on the main thread. Matchmaking and loading hold one
 * current metric, and a new start cancels the old one unsent. Redeem timers instead end when a
 * notification carries their metric id, through the subscription that Initialise makes.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Metrics;

/// <inheritdoc cref="IMetricsService"/>
public sealed class MetricsService : IMetricsService, IDisposable
{
    /// <summary>
    /// Holds an entry only while a timer runs, in seconds. Just the id is kept, so the caller that
    /// stops a timer must bring a metric with the same id.
    /// </summary>
    readonly Dictionary<string, float> startTimes = [];
    readonly Dictionary<string, Metric> redeemMetrics = [];
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IPerformanceService performanceService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    ISettingsService settingsService = null!;

    MatchmakingMetric? matchmakingMetric;
    LoadingMetric? loadingMetric;
    bool firstLoad = true;

    /// <summary>
    /// A second start still moves the start time after logging the error: started at 10 s and again
    /// at 12 s, a stop at 15 s reports 3000 ms.
    /// </summary>
    public void StartTimer(Metric metric)
    {
        if (startTimes.ContainsKey(metric.Id))
            GameLogger.ErrorFormat("MetricService::StartTimer Trying to start an already running timer: {0}", metric);

        startTimes[metric.Id] = Time.RealNow;
        GameLogger.InfoFormat("MetricService::StartTimer Timer started: {0}", metric);
    }

    public void StopTimer(Metric? metric)
    {
        if (metric is null)
            return;

        if (TakeElapsed(metric) is not { } elapsed)
        {
            GameLogger.InfoFormat("MetricService::StopTimer Timer for {0} is not running", metric);
            return;
        }

        GameLogger.InfoFormat("MetricService::StopTimer Timer for {0} stopped after {1}ms", metric, elapsed);
        // The start time is already gone here, so a failed send is logged and cannot be repeated
        // by another stop.
        SendMetric(metric, elapsed).Forget(GameLogger.Exception);
    }

    public void CancelTimer(Metric metric)
    {
        var elapsed = TakeElapsed(metric) ?? 0;
        GameLogger.InfoFormat("MetricService::StopTimer Timer for {0} cancelled after {1}ms", metric, elapsed);
    }

    public void StartMatchmakingTimer(string? gameMode) =>
        Replace(ref matchmakingMetric, new MatchmakingMetric(gameMode));

    public void StopMatchmakingTimer()
    {
        if (matchmakingMetric is null)
            GameLogger.Info("MetricService::No matchmaking timer running currently");
        StopTimer(matchmakingMetric);
    }

    /// <summary>
    /// TryAdd lets only the first start for an id through, so a repeat cannot move the start time
    /// of a running redeem timer.
    /// </summary>
    public void StartRedeemTimer(Metric? metric)
    {
        if (metric is not null && redeemMetrics.TryAdd(metric.Id, metric))
            StartTimer(metric);
    }

    public void StartLoadingTimer(string? startLocation) =>
        Replace(ref loadingMetric, new LoadingMetric(startLocation));

    public void StopLoadingTimer(string? endLocation)
    {
        // The end scene must be set before the stop, because the stop leads to the metric being
        // converted into the event.
        loadingMetric?.SetEndScene(endLocation);
        StopTimer(loadingMetric);
    }

    public void StopFirstLoadTimer()
    {
        if (!firstLoad)
            return;

        firstLoad = false;
        // A start of 0 measures from the zero point of the clock, so no StartTimer call is needed.
        SendMetric(new Metric(MetricType.FirstLoad), MillisecondsSince(0)).Forget(GameLogger.Exception);
    }

    public void Dispose() => disposables.Dispose();

    /// <summary>
    /// The cast drops the fraction: 10 to 10.0625 seconds is 62.5 ms and gives 62.
    /// </summary>
    static long MillisecondsSince(float start) => (long)((Time.RealNow - start) * 1000);

    static string? MetricIdOf(IApiNotification notification)
    {
        try
        {
            return JsonConvert.DeserializeObject<CommandOrigin>(notification.Content ?? "")?.MetricId;
        }
        catch (JsonException)
        {
            // Most notifications are not rewards.
            return null;
        }
    }

    [Inject]
    void Initialise() =>
        nakamaConnection
            .Notification.DistinctUntilChanged()
            .ObserveOnMainThread()
            .Subscribe(StopRedeemTimer)
            .AddTo(disposables);

    void StopRedeemTimer(IApiNotification notification)
    {
        // The count check spares parsing when no redeem was started. An unknown id yields null,
        // which StopTimer ignores.
        if (redeemMetrics.Count > 0 && MetricIdOf(notification) is { } id)
            StopTimer(redeemMetrics.GetValueOrDefault(id));
    }

    /// <summary>
    /// Cancelling comes first because, if both metrics shared an id, a later cancel would remove
    /// the new start time.
    /// </summary>
    void Replace<T>(ref T? current, T next)
        where T : Metric
    {
        if (current is not null)
            CancelTimer(current);
        StartTimer(current = next);
    }

    long? TakeElapsed(Metric metric) => startTimes.Remove(metric.Id, out var start) ? MillisecondsSince(start) : null;

    /// <summary>
    /// The duration was measured by the caller, so waiting for the main thread does not lengthen
    /// it.
    /// </summary>
    async Task SendMetric(Metric metric, long elapsedMilliseconds)
    {
        await MainThread.Switch();
        await analyticService.SendAnalyticEvent(
            "action_duration",
            metric.ConvertToAnalyticEvent(elapsedMilliseconds, performanceService, settingsService)
        );
    }
}
