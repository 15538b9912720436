namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A store of live-asset files that knows the entity tag of each. Only a modifiable one can be changed.</summary>
public interface IAssetCache
{
    bool IsModifiable { get; }

    /// <summary>Whether its copies count as current whatever the server's manifest says.</summary>
    bool IsOverride { get; }

    void Initialise();
    string GetFilepath(string filename);

    /// <summary>Where a file lies. The cache must hold it.</summary>
    CachedFileInfo GetFileInfo(string filename);

    /// <summary>A stream into the file, which is kept only if the download is completed.</summary>
    FileDownloadHandler GetDownloadHandler(string filename);

    /// <summary>Forgets what <paramref name="fileList"/> does not name, and what has gone stale. True if there was any.</summary>
    bool ClearOldFiles(IReadOnlyDictionary<string, AssetEntry> fileList);

    /// <summary>Deletes these files. True if the cache held any of them.</summary>
    bool ClearFiles(IEnumerable<string> fileList);

    /// <summary>Whether the cache holds the file at all, and whether under this tag. A null tag matches any.</summary>
    bool FileExists(string filename, string? etag, out bool etagMatches);

    /// <summary>Records a file that has just been written. False if it was already held under this tag.</summary>
    bool RegisterFileDownloaded(string filename, string? etag);

    /// <summary>Notes that a file is still wanted, so that it does not go stale.</summary>
    bool RegisterFileRequested(string filename);

    void RefreshManifest();
    Task WriteFile(string filename, byte[]? body);
}

/// <summary>Where the newest copy of a file lies. Both members are null if no cache holds it.</summary>
public sealed record CachedFileInfo(string? FilePath = null, string? Etag = null);
