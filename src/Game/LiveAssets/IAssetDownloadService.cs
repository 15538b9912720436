namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Keeps the device's copy of the live assets in step with the cluster's manifest.</summary>
public interface IAssetDownloadService
{
    /// <summary>How much of the background download is done, from 0 to 1.</summary>
    float OptionalUpdatesDownloaded { get; }

    /// <summary>How much of the current required download is done, from 0 to 1.</summary>
    float RequiredUpdatesDownloaded { get; }

    long RequiredUpdatesSizeDownloaded { get; }
    long RequiredUpdatesTotalSize { get; }

    /// <summary>Takes the caches in lookup order, and the object that blocks input during a required download.</summary>
    void Initialise(IReadOnlyList<IAssetCache> assetCaches, SceneObject? inputBlocker);

    /// <summary>Raises the stage and downloads what it requires. Failures are shown and tried again.</summary>
    Task SetGameStage(GameStage gameStage, bool showInputBlocker);

    void StartOptionalUpdatesDownload();
    void StopOptionalUpdatesDownload();

    /// <summary>Where a file lies, now and whenever that may have changed. Asking fetches a file that is missing.</summary>
    IObservable<CachedFileInfo> GetCachedFileInfo(string? filename);

    /// <summary>Drops a copy that cannot be read, once for each file, as the server's own may be no better.</summary>
    void Replace(string filename);

    /// <summary>Fetches an optional file ahead of the background download.</summary>
    void QueueDownload(string filename);

    void SetAssetBackgroundPriorityOverride(IReadOnlyDictionary<string, int> overrides);

    /// <summary>Deletes downloaded copies. One that is still wanted is fetched again.</summary>
    void SetFilesToDelete(IReadOnlyList<string> assetPaths);
}
