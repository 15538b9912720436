/*
 * Sends an event at once and keeps a failed one in memory for another try. SendAnalyticEvent goes
 * straight to ProcessAnalyticEvent, which puts failures in analyticEvents. A loop, started when
 * the connection comes up and cancelled when it changes again, drains that queue through the same
 * method. New events don't pass through the queue first, so they can overtake older ones that wait
 * there.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Analytics;

/// <inheritdoc cref="IAnalyticService"/>
public sealed class AnalyticService : IAnalyticService, IDisposable
{
    const int MaxAttempts = 5;

    readonly Queue<AnalyticEvent> analyticEvents = new();
    readonly SerialDisposable queueLoop = new();
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    public Task SendAnalyticEvent(string eventName, Dictionary<string, object?> payload)
    {
        GameLogger.Info($"Analytics: Send Event: {eventName}");
        // Stamped once, before the first try, so retries carry the same time and id. Existing
        // entries under these two keys are overwritten.
        payload["client_time"] = Time.UtcNow;
        payload["client_event_guid"] = Guid.NewGuid().ToString();
        return ProcessAnalyticEvent(new AnalyticEvent(eventName, payload));
    }

    public Task SendShopFunnelAnalytic(
        string? action,
        string? itemId = null,
        string? purchaseType = null,
        string? transactionId = null,
        string? purchaseScreen = null,
        string? sequenceId = null
    ) =>
        SendAnalyticEvent(
            "shop_funnel",
            new()
            {
                ["action"] = action,
                ["item_id"] = itemId,
                ["purchase_type"] = purchaseType,
                ["transaction_id"] = transactionId,
                ["purchase_screen"] = purchaseScreen,
                ["sequence_id"] = sequenceId,
            }
        );

    public void Dispose()
    {
        // The subscription goes first, so that no connection change can start another loop in
        // between.
        disposables.Dispose();
        queueLoop.Dispose();
    }

    [Inject]
    void Initialise() =>
        nakamaConnection.Connected.ObserveOnMainThread().Subscribe(OnConnectionChanged).AddTo(disposables);

    void OnConnectionChanged(bool connected)
    {
        // Replacing the disposable disposes the old one, which cancels the token of the running
        // loop. Two loops therefore never share the queue, even if true arrives twice.
        queueLoop.Disposable = null;
        if (!connected)
            return;

        GameLogger.Info("Starting Analytic Service");
        var cancellation = new CancellationDisposable();
        queueLoop.Disposable = cancellation;
        ProcessQueue(cancellation.Token).SuppressCancellation().Forget();
    }

    async Task ProcessQueue(CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            if (!analyticEvents.TryDequeue(out var next))
            {
                // Looks once a second, so a failed event may wait about that long when the queue
                // was empty.
                await Streams.Interval(TimeSpan.FromSeconds(1)).Where(_ => analyticEvents.Count > 0).FirstValue(token);
                continue;
            }

            GameLogger.InfoFormat("Analytics: Send Event: {0} Queue: {1}", next.EventName, analyticEvents.Count);
            // Cancelling ends only this wait, not the send under way. If that send fails later,
            // the event still returns to the queue for the next loop.
            await ProcessAnalyticEvent(next).WaitAsync(token);
            await Wait.NextFrame(token);
        }
    }

    async Task ProcessAnalyticEvent(AnalyticEvent analyticEvent)
    {
        try
        {
            if (GameLogger.LogLevel == LogLevel.Debug)
                GameLogger.DebugFormat(
                    "Analytics: Process Event: {0} Payload: {1}",
                    analyticEvent.EventName,
                    JsonConvert.SerializeObject(analyticEvent.Payload)
                );
            await nakamaConnection.SendAnalyticEvent(analyticEvent.EventName, analyticEvent.Payload);
        }
        catch (Exception exception)
        {
            // Start-up reports its first events before anyone has signed in; they simply wait for the connection.
            if (exception is not NotAuthenticated)
                GameLogger.Exception(exception);
            // Attempts counts the earlier failures. The first try has 0 and the fifth has 4, where
            // 4 + 1 < 5 is false, so the event is dropped after five failures. Failures for lack
            // of sign-in count too.
            if (analyticEvent.Attempts + 1 < MaxAttempts)
                analyticEvents.Enqueue(analyticEvent with { Attempts = analyticEvent.Attempts + 1 });
        }
    }

    readonly record struct AnalyticEvent(string EventName, Dictionary<string, object?> Payload, int Attempts = 0);
}
