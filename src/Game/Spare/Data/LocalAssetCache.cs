/*
 * Builds its manifest from the files found on disk, and each refresh starts from an empty list so
 * that deleted files drop out.
 */
namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A developer's folder, whose files stand in for the cluster's whatever their version.</summary>
public sealed class LocalAssetCache(string cachePath) : AssetCache(cachePath)
{
    public override bool IsOverride => true;

    public override void Initialise()
    {
        // Enumerating a missing folder throws, so it is created first.
        Directory.CreateDirectory(CachePath);
        RefreshManifest();
    }

    public override void RefreshManifest()
    {
        GameLogger.Info("Creating local asset cache manifest");
        Manifest.FileEntries.Clear();
        foreach (var file in new DirectoryInfo(CachePath).EnumerateFiles("*", SearchOption.AllDirectories))
        {
            // Names use forward slashes on each platform: cards\a.png becomes cards/a.png.
            var name = Path.GetRelativePath(CachePath, file.FullName).Replace('\\', '/');
            Manifest.FileEntries[name] = new FileManifestEntry(
                file.LastWriteTime.ToLongTimeString(),
                file.Length,
                file.LastWriteTime,
                default
            );
        }
    }
}
