/*
 * Records first-start milestones in a queue and passes them on in order. CompleteStage may be
 * called before there is a connection, as it only enqueues; Initialise waits for the connection
 * and then runs ProcessQueue. A marker file on disk ends it all: once it exists, CompleteStage
 * ignores calls and Initialise starts no loop.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.FirstBoot;

/// <summary>Queues the milestones of the first start, sends them once connected, and stops for good at the last one.</summary>
public sealed class FirstBootService : IFirstBootService, IDisposable
{
    readonly string completedFilename = Path.Combine(PersistentStore.InternalStorage, "firstboot_complete");
    readonly Queue<Event> eventQueue = new();
    readonly CancellationDisposable sending = new();

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    /// <summary>
    /// Null until the first milestone is recorded. Subtraction binds tighter than ??, so a null
    /// here makes the first event report 0 ms; a milestone at 14 s after one at 12.5 s reports
    /// 1500.
    /// </summary>
    float? lastStageTime;

    bool IsComplete => File.Exists(completedFilename);

    public void CompleteStage(string stageTrackingId)
    {
        if (IsComplete)
            return;

        GameLogger.Info($"FirstBoot: CompleteStage - {stageTrackingId}");
        // The payload is built now rather than on sending, so the elapsed time and download
        // progress are those of the milestone, however long the connection takes.
        eventQueue.Enqueue(
            new(
                stageTrackingId,
                new()
                {
                    ["major_step_name"] = "first_boot",
                    ["step_name"] = stageTrackingId,
                    ["time_since_last_step_ms"] = (long)((Time.RealNow - lastStageTime ?? 0) * 1000),
                    ["asset_download_progress"] = assetDownloadService.OptionalUpdatesDownloaded,
                }
            )
        );
        lastStageTime = Time.RealNow;
    }

    public void Dispose() => sending.Dispose();

    [CheatAction("Game/Restart First Boot")]
    static void RestartFirstBoot(FirstBootService service) => OwnFiles.Discard(service.completedFilename);

    [Inject]
    async Task Initialise()
    {
        if (IsComplete)
        {
            GameLogger.Info("FirstBoot: Completed");
            return;
        }

        await nakamaConnection.Connected.Where(connected => connected).FirstValue(sending.Token);
        await MainThread.Switch();
        await ProcessQueue(sending.Token);
    }

    async Task ProcessQueue(CancellationToken token)
    {
        GameLogger.InfoFormat("FirstBoot: Enable ProcessQueue - {0}", eventQueue.Count);
        while (!token.IsCancellationRequested)
        {
            if (!eventQueue.TryDequeue(out var next))
            {
                await Wait.Seconds(1, token);
                continue;
            }

            GameLogger.InfoFormat("FirstBoot: Send Event: {0} Queue: {1}", next.StageTrackingId, eventQueue.Count);
            // Finished is not sent itself. As the queue keeps its order, the milestones before it
            // have had their first try by now, and later ones stay unsent.
            if (next.StageTrackingId == FirstBootStage.Finished)
            {
                MarkAsComplete();
                return;
            }

            await analyticService.SendAnalyticEvent("tutorial", next.Payload).WaitAsync(token);
            await Wait.NextFrame(token);
        }
    }

    void MarkAsComplete()
    {
        GameLogger.Info("FirstBoot: Mark As Completed");
        // Only the file's existence matters, so it stays empty; disposing the stream releases the
        // handle.
        File.Create(completedFilename).Dispose();
    }

    sealed record Event(string StageTrackingId, Dictionary<string, object?> Payload);
}
