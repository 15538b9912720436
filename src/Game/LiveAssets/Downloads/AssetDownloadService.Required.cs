/*
 * Brings the device up to the files that the current game stage requires, and repeats the check on
 * a timer. SetGameStage raises the stage and runs CheckForRequiredUpdates until it succeeds; that
 * reads the manifest, has ProcessManifest sort the files into required and optional, and downloads
 * the required ones in turn. Concurrent checks share the download kept in requiredDownload instead
 * of starting a second one. If a file has changed on the server since the manifest was read, the
 * download gives up and the check starts over with a new manifest.
 */
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.LiveAssets;

public sealed partial class AssetDownloadService
{
    static readonly TimeSpan CheckInterval = TimeSpan.FromMinutes(15);

    /// <summary>
    /// Assigning a new timer disposes the one before, so repeated scheduling leaves a single check
    /// pending.
    /// </summary>
    readonly SerialDisposable repeatCheck = new();
    GameStage currentStage;

    // The files of the latest manifest, in the variants for this device.
    IReadOnlyDictionary<string, DownloadAsset> listedFiles = new Dictionary<string, DownloadAsset>();

    // The latest required download: the stage that it was planned for, and whether its manifest held to the end.
    (GameStage Stage, Task<bool> Succeeded) requiredDownload = (GameStage.None, Task.FromResult(true));

    public long RequiredUpdatesTotalSize { get; private set; }
    public long RequiredUpdatesSizeDownloaded { get; private set; }
    public float RequiredUpdatesDownloaded =>
        RequiredUpdatesTotalSize > 0 ? (float)RequiredUpdatesSizeDownloaded / RequiredUpdatesTotalSize : 0;

    public async Task SetGameStage(GameStage gameStage, bool showInputBlocker)
    {
        // Stages only rise. A call for the stage already set returns at once, even if the
        // downloads of the earlier call are still running.
        if (currentStage >= gameStage)
            return;

        GameLogger.Debug($"AssetDownloadService: Setting game stage to {gameStage}");
        // Set before the check, because IsRequired compares against this field.
        currentStage = gameStage;
        while (true)
        {
            try
            {
                await CheckForRequiredUpdates(showInputBlocker);
                return;
            }
            catch (Exception e) when (!lifetime.IsCancellationRequested)
            {
                // The next try waits until the error report yields a value, which keeps a lasting
                // failure from looping without pause.
                await Dismissal(e.ConvertToClientException());
            }
        }
    }

    /// <summary>Ends once every file that the current stage requires is on the device.</summary>
    async Task CheckForRequiredUpdates(bool showInputBlocker)
    {
        // Remembered at the start, since currentStage may rise during the waits and this call
        // answers only for its own stage.
        var stage = currentStage;
        while (true)
        {
            GameLogger.Info("AssetDownloadService: Checking for required updates...");
            var files = await DoAssetListRequest();

            // A download that is running is followed instead, though it may have been planned for an earlier stage.
            if (requiredDownload.Succeeded.IsCompleted)
                requiredDownload = (currentStage, DownloadRequiredAssets(ProcessManifest(files), showInputBlocker));
            ScheduleCheck(showInputBlocker);

            // Copied before the wait, as another check may replace the field meanwhile. A call for
            // stage 2 that follows a download planned for stage 1 goes round again and plans its
            // own.
            var (plannedFor, succeeded) = requiredDownload;
            if (await succeeded && plannedFor >= stage)
                return;
        }
    }

    void ScheduleCheck(bool showInputBlocker) =>
        repeatCheck.Disposable = Streams
            .Timer(CheckInterval)
            .Subscribe(_ =>
                CheckForRequiredUpdates(showInputBlocker)
                    .Forget(failure =>
                    {
                        GameLogger.Exception(failure);
                        // A successful manifest request sets the next timer itself. One that fails
                        // never gets that far, so without this line the periodic checks would
                        // stop.
                        ScheduleCheck(showInputBlocker);
                    })
            );

    /// <summary>Clears out what the manifest has overtaken, notes the optional files, and gives the required ones.</summary>
    List<DownloadAsset> ProcessManifest(Dictionary<string, AssetEntry> files)
    {
        GameLogger.Info("AssetDownloadService: Manifest downloaded...");
        var candidates = variants.Select(files.Where(file => AssetFileNames.Accept(file.Key)).ToDictionary());
        listedFiles = candidates.ToDictionary(
            file => file.Key,
            file => new DownloadAsset(file.Key, file.Value.ETag, file.Value.Size, file.Value.BackgroundPriority)
        );
        var shipped = assetCaches.Where(cache => !cache.IsModifiable && !cache.IsOverride);
        // Files that a shipped cache holds in the current version are left out of the list given
        // to ClearOldFiles. Override caches do not count here, though they do in the search for
        // missing files below.
        var deleted = ModifiableCache.ClearOldFiles(
            candidates.Where(file => !HoldsCurrent(shipped, file)).ToDictionary()
        );

        // Looked up after the clearing, so that files just deleted count as missing.
        var missing = candidates
            .Where(file => !HoldsCurrent(assetCaches, file))
            .ToLookup(file => IsRequired(file.Value), file => listedFiles[file.Key]);
        List<DownloadAsset> required = [.. missing[true].OrderBy(asset => asset.Size)];

        // The total includes optional files already held, so progress does not restart at zero:
        // with 10 background files of which 4 are missing, and no overrides, it begins at 0.6.
        SetOptionalFiles(
            missing[false],
            total: candidates.Values.Count(entry => !IsRequired(entry) && entry.BackgroundPriority >= 0)
        );
        GameLogger.Info(
            $"AssetDownloadService: Caching {cachedDownloadableFiles.Count} downloadable asset(s) for later..."
        );
        GameLogger.Info($"AssetDownloadService: Downloading {required.Count} required asset(s)...");
        // Raised after the optional files are set, because QueueDownload ignores names that are
        // not yet among them.
        if (deleted)
            PathChanged?.Invoke(null);
        // Needs the new listedFiles. What it leaves behind are files whose refused tag this
        // manifest still lists, and those decide when the next manifest is read.
        OfferMissedFiles();

        // What is still missed has moved on before the manifest, which a host often replaces last.
        nextManifest = missedFiles.Count > 0 ? Time.Now + SecondsBetweenManifests : float.PositiveInfinity;
        return required;
    }

    /// <summary>
    /// A negative stage means never required. At current stage 2, a file of stage 1 is required and
    /// one of stage 3 is optional.
    /// </summary>
    bool IsRequired(AssetEntry entry) => entry.RequiredStage >= 0 && entry.RequiredStage <= (int)currentStage;

    // The first cache to hold the name decides, as it is the one that the loaders would be sent to.
    static bool HoldsCurrent(IEnumerable<IAssetCache> caches, KeyValuePair<string, AssetEntry> file)
    {
        foreach (var cache in caches)
        {
            if (cache.FileExists(file.Key, file.Value.ETag, out var etagMatches))
                return etagMatches;
        }
        return false;
    }

    /// <summary>False if a file has moved on since the manifest was read, so that only a new manifest can help.</summary>
    async Task<bool> DownloadRequiredAssets(List<DownloadAsset> downloadAssets, bool showInputBlocker)
    {
        // Widened before adding, so that the total may exceed 2,147,483,647 bytes.
        RequiredUpdatesTotalSize = downloadAssets.Sum(asset => (long)asset.Size);
        RequiredUpdatesSizeDownloaded = 0;
        if (RequiredUpdatesTotalSize > 0)
            GameLogger.Info($"AssetDownloadService: Downloading {RequiredUpdatesTotalSize} bytes of assets...");

        inputBlocker?.SetActive(showInputBlocker && downloadAssets.Count > 0);
        try
        {
            foreach (var asset in downloadAssets)
            {
                // The remaining files are left for the next round, which finds those already
                // fetched in the cache and plans only what is missing.
                if (!await DownloadRequiredAsset(asset))
                    return false;

                // Counts the listed size once the file is in place, so failed tries add nothing.
                // With files of 300 and 700 bytes, progress goes from 0 to 0.3 to 1.
                RequiredUpdatesSizeDownloaded += asset.Size;
                GameLogger.Info(
                    $"AssetDownloadService: Downloaded required asset(s) progress: {RequiredUpdatesDownloaded}"
                );
            }

            GameLogger.Info("AssetDownloadService: Downloaded required asset(s)");
            return true;
        }
        finally
        {
            // Checked again because the blocker may have been destroyed during the downloads.
            if (inputBlocker.Exists())
                inputBlocker.SetActive(false);
        }
    }

    async Task<bool> DownloadRequiredAsset(DownloadAsset asset)
    {
        while (true)
        {
            try
            {
                await DownloadUpdatedFile(asset, required: true);
                return true;
            }
            catch (Exception e) when (!lifetime.IsCancellationRequested)
            {
                // If the full-disk notice gives nothing to wait for, the general error is reported
                // instead. Either way the wait comes before the next try.
                await (
                    fullDisk.Show(e)
                    ?? Dismissal(
                        new ClientException(
                            "required_data_failed",
                            "Asset download service unable to download required assets",
                            e
                        )
                    )
                );
                // Asking again with the same tag would be refused again, so the caller must read a
                // new manifest. Other failures go round the loop with the same file.
                if (e is AssetDownloadException { IsManifestOutdated: true })
                    return false;
            }
        }
    }

    Task<Unit> Dismissal(Exception error) => errorService.ReportException(error).FirstValue(lifetime.Token);
}
