using System.Text;
using QuillmoorGames.Velk.Game.Files;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The cache that downloads go into. It forgets what is stale or was tampered with.</summary>
public sealed class FileAssetCache(string cachePath, IJSONService jsonService) : AssetCache(cachePath), IDisposable
{
    static readonly TimeSpan SaveWindow = TimeSpan.FromSeconds(1);

    readonly SerialDisposable saveDisposable = new();
    volatile bool saveRequested;
    Task saveInProgress = Task.CompletedTask;

    public override bool IsModifiable => true;

    Dictionary<string, FileManifestEntry> Entries => Manifest.FileEntries;

    public override void Initialise()
    {
        Directory.CreateDirectory(CachePath);
        FileDownloadHandler.DeletePartialFiles(CachePath);

        // A new cache gets its manifest before any file, so that a kill cannot leave it looking damaged.
        if (Directory.EnumerateFileSystemEntries(CachePath).Any())
            LoadManifest();
        else
            saveRequested = true;
        Forget(Entries.Where(entry => !ValidateFile(GetFilepath(entry.Key), entry.Value)).Select(entry => entry.Key));
        saveDisposable.Disposable = Streams.Interval(SaveWindow).Subscribe(_ => SaveInBackground());
    }

    public override FileDownloadHandler GetDownloadHandler(string filename) =>
        AssetFileNames.Accept(filename)
            ? new FileDownloadHandler(GetFilepath(filename))
            : throw new ArgumentException("Not a file inside the cache.", nameof(filename));

    public override Task WriteFile(string filename, byte[]? body) =>
        body is not null && AssetFileNames.Accept(filename)
            ? FileDownloadHandler.Write(GetFilepath(filename), body)
            : Task.CompletedTask;

    public override bool RegisterFileDownloaded(string filename, string? etag)
    {
        if (!AssetFileNames.Accept(filename))
            return false;

        // Even a second copy of the same version has a new write time, which the next start will check.
        var isNew = !Entries.TryGetValue(filename, out var held) || held.Etag != etag;
        var file = new FileInfo(GetFilepath(filename));
        Entries[filename] = new FileManifestEntry(etag, file.Length, file.LastWriteTime, Time.UtcNow.ToLocalTime());
        saveRequested = true;
        return isNew;
    }

    public override bool RegisterFileRequested(string filename)
    {
        if (!Entries.TryGetValue(filename, out var entry))
            return false;

        Entries[filename] = entry with { DateRequested = Time.UtcNow.ToLocalTime() };
        saveRequested = true;
        return true;
    }

    public override bool ClearOldFiles(IReadOnlyDictionary<string, AssetEntry> fileList)
    {
        DateTimeOffset now = Time.UtcNow;
        return Forget(
            Entries.Keys.Where(name => !fileList.TryGetValue(name, out var listed) || IsStale(Entries[name], listed))
        );

        bool IsStale(FileManifestEntry held, AssetEntry listed) =>
            listed.StaleTime > 0 && (now - held.DateRequested).TotalSeconds > listed.StaleTime;
    }

    public override bool ClearFiles(IEnumerable<string> fileList) => Forget(fileList.Where(AssetFileNames.Accept));

    /// <summary>Saves what the last second has brought, which would otherwise be downloaded again.</summary>
    public void Dispose()
    {
        saveDisposable.Dispose();
        saveInProgress.GetAwaiter().GetResult();
        SaveInBackground();
        saveInProgress.GetAwaiter().GetResult();
    }

    void LoadManifest()
    {
        try
        {
            ReadManifest(jsonService);
        }
        catch (Exception e)
        {
            GameLogger.Error($"Failed to load asset cache manifest. Error: {e.Message}");
        }
    }

    static bool ValidateFile(string path, FileManifestEntry entry)
    {
        if (FindFault(new FileInfo(path), entry) is not { } fault)
            return true;

        GameLogger.Warning($"Invalidating file: {path} - {fault}");
        return false;
    }

    static string? FindFault(FileInfo file, FileManifestEntry entry)
    {
        if (!file.Exists)
            return "no longer exists";
        if (file.LastWriteTimeUtc - entry.DateModified.UtcDateTime is { Ticks: not 0 } drift)
            return $"modified time mismatch {file.LastWriteTime} vs {entry.DateModified.LocalDateTime} ({drift.Duration().TotalSeconds} seconds)";
        return file.Length == entry.Size ? null : $"size mismatch {file.Length} vs {entry.Size}";
    }

    /// <summary>Deletes files and their entries. True if any had an entry.</summary>
    bool Forget(IEnumerable<string> names)
    {
        var forgotten = false;
        foreach (var name in names.ToList())
        {
            if (File.Exists(GetFilepath(name)))
                OwnFiles.Discard(GetFilepath(name));
            forgotten |= Entries.Remove(name);
        }

        if (forgotten)
            saveRequested = true;
        SaveInBackground();
        return forgotten;
    }

    void SaveInBackground()
    {
        if (!saveRequested || !saveInProgress.IsCompleted)
            return;

        saveRequested = false;
        saveInProgress = StartSaving(Manifest.Clone());
    }

    Task StartSaving(FileManifest copy) => Worker.Run(() => SaveManifest(copy));

    async Task SaveManifest(FileManifest copy)
    {
        try
        {
            GameLogger.Info($"Saving {ManifestPath}...");
            await FileDownloadHandler.Write(ManifestPath, Encoding.UTF8.GetBytes(jsonService.SerialiseString(copy)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GameLogger.Error($"Failed to save asset cache manifest. Error: {e.Message}");
            saveRequested = true;
        }
    }
}
