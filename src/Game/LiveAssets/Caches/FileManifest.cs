namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A cache's own record of the files that it holds.</summary>
public sealed class FileManifest
{
    public Dictionary<string, FileManifestEntry> FileEntries { get; init; } = [];

    public FileManifest Clone() => new() { FileEntries = new(FileEntries) };
}

/// <summary>One file of a cache as it was when registered, and when it was last asked for.</summary>
public readonly record struct FileManifestEntry(
    string? Etag,
    long Size,
    DateTimeOffset DateModified,
    DateTimeOffset DateRequested
);
