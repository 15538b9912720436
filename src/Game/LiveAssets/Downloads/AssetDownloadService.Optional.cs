namespace QuillmoorGames.Velk.Game.LiveAssets;

public sealed partial class AssetDownloadService
{
    const float SecondsBetweenTries = 10;
    const float SecondsBetweenManifests = 60;

    // The optional files of the latest manifest that no cache holds yet, in its order.
    readonly OrderedDictionary<string, DownloadAsset> cachedDownloadableFiles = [];
    readonly CoroQueue<string> downloadRequests = new();

    // What has been asked for on demand, until its download ends.
    readonly HashSet<string> queuedDownloads = [];
    readonly HashSet<string> replacedFiles = [];

    // What could not be had for now, with the tag that was refused if only another one can help.
    readonly Dictionary<string, string?> missedFiles = [];

    // When to read another manifest, as the latest one lists a tag that was refused.
    float nextManifest = float.PositiveInfinity;
    IReadOnlyDictionary<string, int>? cachedOverrides;
    CancellationDisposable? backgroundRun;
    int optionalUpdatesAssetsTotal;
    int optionalUpdatesAssetsDownloaded;

    public float OptionalUpdatesDownloaded =>
        optionalUpdatesAssetsTotal > 0 ? (float)optionalUpdatesAssetsDownloaded / optionalUpdatesAssetsTotal : 0;

    IEnumerable<DownloadAsset> BackgroundFiles =>
        cachedDownloadableFiles.Values.Where(asset => asset.BackgroundPriority >= 0);

    public void StartOptionalUpdatesDownload()
    {
        if (backgroundRun is not null)
            return;

        backgroundRun = new CancellationDisposable();
        DownloadOptionalAssets(backgroundRun.Token).Forget(GameLogger.Exception);
    }

    public void StopOptionalUpdatesDownload()
    {
        if (backgroundRun is null)
            return;

        GameLogger.Info($"AssetDownloadService: Stop downloading optional assets ({OptionalUpdatesDownloaded:0.00})");
        backgroundRun.Dispose();
        backgroundRun = null;
    }

    public void QueueDownload(string filename)
    {
        if (cachedDownloadableFiles.ContainsKey(filename) && queuedDownloads.Add(filename))
            downloadRequests.Push(filename);
    }

    public void Replace(string filename)
    {
        var held = variants.Candidates(filename).FirstOrDefault(IsDownloaded);
        if (held is null || !replacedFiles.Add(held))
            return;

        GameLogger.Warning($"AssetDownloadService: Replacing '{held}', which cannot be read");
        SetFilesToDelete([held]);
    }

    public void SetFilesToDelete(IReadOnlyList<string> assetPaths)
    {
        List<string> held = [.. assetPaths.Where(IsDownloaded)];
        if (!ModifiableCache.ClearFiles(assetPaths))
            return;

        // The background download need not bring back what was deleted, but something may still show it.
        foreach (var name in held)
        {
            if (listedFiles.TryGetValue(name, out var listed))
                cachedDownloadableFiles.TryAdd(name, listed with { OriginalBackgroundPriority = -1 });
        }
        PathChanged?.Invoke(null);
    }

    public void SetAssetBackgroundPriorityOverride(IReadOnlyDictionary<string, int> overrides)
    {
        cachedOverrides = overrides;
        var changed = false;
        foreach (var (name, priority) in overrides)
        {
            if (
                !cachedDownloadableFiles.TryGetValue(name, out var asset)
                || asset.OverrideBackgroundPriority == priority
            )
                continue;

            cachedDownloadableFiles[name] = asset with { OverrideBackgroundPriority = priority };
            changed = true;
        }

        if (!changed)
            return;

        (optionalUpdatesAssetsTotal, optionalUpdatesAssetsDownloaded) = (BackgroundFiles.Count(), 0);
        RefreshOptionalUpdatesDownload();
    }

    bool IsDownloaded(string filename) => ModifiableCache.FileExists(filename, null, out _);

    void RefreshOptionalUpdatesDownload()
    {
        if (backgroundRun is null)
            return;

        StopOptionalUpdatesDownload();
        StartOptionalUpdatesDownload();
    }

    void SetOptionalFiles(IEnumerable<DownloadAsset> missing, int total)
    {
        cachedDownloadableFiles.Clear();
        foreach (var asset in missing)
            cachedDownloadableFiles[asset.Filename] = asset;
        if (cachedOverrides is not null)
            SetAssetBackgroundPriorityOverride(cachedOverrides);

        // An override can bring in files that the manifest left out of the background download.
        optionalUpdatesAssetsTotal = Math.Max(total, BackgroundFiles.Count());
        CountDownloaded();
    }

    void CountDownloaded() => optionalUpdatesAssetsDownloaded = optionalUpdatesAssetsTotal - BackgroundFiles.Count();

    async Task DownloadOptionalAssets(CancellationToken token)
    {
        List<string> planned =
        [
            .. BackgroundFiles.OrderByDescending(asset => asset.BackgroundPriority).Select(asset => asset.Filename),
        ];
        CountDownloaded();
        GameLogger.Info(
            $"AssetDownloadService: Start Downloading {planned.Count} optional assets ({OptionalUpdatesDownloaded:0.00})"
        );
        foreach (var filename in planned)
        {
            // What is wanted on screen now goes first, and an earlier run may still be fetching this file.
            while (queuedDownloads.Count > 0 || underWay.Contains(filename))
                await Wait.Seconds(1, token);
            token.ThrowIfCancellationRequested();

            await TryDownloadOptionalAsset(filename);
            CountDownloaded();
        }
    }

    async Task ProcessQueue()
    {
        while (true)
        {
            await downloadRequests.WaitForItem(lifetime.Token);
            var filename = downloadRequests.Pop();
            await TryDownloadOptionalAsset(filename);
            queuedDownloads.Remove(filename);
        }
    }

    async Task TryDownloadOptionalAsset(string filename)
    {
        // Since it was planned, it may have arrived, or a newer manifest may list another version.
        if (!cachedDownloadableFiles.TryGetValue(filename, out var asset))
            return;

        try
        {
            await DownloadUpdatedFile(asset, required: false);
        }
        catch (Exception e) when (!lifetime.IsCancellationRequested)
        {
            GameLogger.Exception(e);
            fullDisk.ShowOnce(e);
            if (e is AssetDownloadException { IsTemporary: true })
                missedFiles[filename] = null;
            if (e is AssetDownloadException { IsManifestOutdated: true })
            {
                // Each manifest may have the background run ask for it again.
                if (missedFiles.GetValueOrDefault(filename) != asset.ETag && IsListed(filename, asset.ETag))
                    nextManifest = Time.Now;
                missedFiles[filename] = asset.ETag;
            }
        }
    }

    async Task AttendToMissedFiles()
    {
        while (true)
        {
            await Wait.Seconds(SecondsBetweenTries, lifetime.Token);

            // A manifest that arrives during a required download is not heeded.
            if (Time.Now >= nextManifest && requiredDownload.Succeeded.IsCompleted)
                CheckForRequiredUpdates(showInputBlocker: false).Forget(GameLogger.Exception);
            OfferMissedFiles();
        }
    }

    /// <summary>Whoever still waits for a file that could not be had for now asks for it again.</summary>
    void OfferMissedFiles()
    {
        foreach (var (name, refusedTag) in missedFiles.ToList())
        {
            if (refusedTag is not null && IsListed(name, refusedTag))
                continue;

            missedFiles.Remove(name);
            PathChanged?.Invoke(ImageVariants.BaseName(name));
        }
    }

    bool IsListed(string filename, string? etag) => listedFiles.GetValueOrDefault(filename).ETag == etag;
}
