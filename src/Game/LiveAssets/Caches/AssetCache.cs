using QuillmoorGames.Velk.Game.Files;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A folder of live assets with a manifest. It is read-only unless a derived class says otherwise.</summary>
public abstract class AssetCache(string cachePath) : IAssetCache
{
    public virtual bool IsModifiable => false;
    public virtual bool IsOverride => false;

    protected string CachePath { get; } = AssetFileNames.ToLocalPath(cachePath);
    protected string ManifestPath => GetFilepath(AssetFileNames.Manifest);
    protected FileManifest Manifest { get; private set; } = new();

    public abstract void Initialise();

    public string GetFilepath(string filename) => Path.Join(CachePath, filename);

    public CachedFileInfo GetFileInfo(string filename) =>
        new(GetFilepath(filename), Manifest.FileEntries[filename].Etag);

    public bool FileExists(string filename, string? etag, out bool etagMatches)
    {
        var exists = Manifest.FileEntries.TryGetValue(filename, out var entry);
        etagMatches = exists && (IsOverride || string.IsNullOrEmpty(etag) || entry.Etag == etag);
        return exists;
    }

    public virtual void RefreshManifest() { }

    public virtual FileDownloadHandler GetDownloadHandler(string filename) => throw ReadOnly();

    public virtual bool ClearOldFiles(IReadOnlyDictionary<string, AssetEntry> fileList) => throw ReadOnly();

    public virtual bool ClearFiles(IEnumerable<string> fileList) => throw ReadOnly();

    public virtual bool RegisterFileDownloaded(string filename, string? etag) => throw ReadOnly();

    public virtual bool RegisterFileRequested(string filename) => throw ReadOnly();

    public virtual Task WriteFile(string filename, byte[]? body) => throw ReadOnly();

    /// <summary>Takes the manifest from the folder, less any name that leads out of it.</summary>
    protected void ReadManifest(IJSONService jsonService)
    {
        var entries =
            jsonService.Deserialise<FileManifest>(File.ReadAllBytes(ManifestPath))?.FileEntries
            ?? throw new InvalidDataException("The manifest lists no files.");
        Manifest = new FileManifest
        {
            FileEntries = entries.Where(entry => AssetFileNames.Accept(entry.Key)).ToDictionary(),
        };
    }

    NotSupportedException ReadOnly() => new($"The asset cache at {CachePath} is read-only.");
}
