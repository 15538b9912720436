using Games.Quillmoor.Config;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Files;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Downloads live assets into the caches, and tells the loaders where the newest copy of each lies.</summary>
/// <remarks>It lives on the main thread, and disposes of the caches that it is given.</remarks>
public sealed partial class AssetDownloadService(
    IConfigService configService,
    ILocalGameDataService localGameDataService,
    IJSONService jsonService,
    IErrorService errorService,
    FullDiskNotice fullDisk
) : IAssetDownloadService, IDisposable
{
    /// <summary>One file to fetch, as the manifest describes it.</summary>
    public readonly record struct DownloadAsset(string Filename, string? ETag, int Size, int OriginalBackgroundPriority)
    {
        /// <summary>The priority that the features have asked for, or -1.</summary>
        public int OverrideBackgroundPriority { get; init; } = -1;

        public int BackgroundPriority => Math.Max(OriginalBackgroundPriority, OverrideBackgroundPriority);
    }

    readonly ImageVariants variants = ImageVariants.ForThisDevice;
    readonly CancellationTokenSource lifetime = new();
    IReadOnlyList<IAssetCache> assetCaches = [];
    SceneObject? inputBlocker;

    /// <summary>Hears the base name of a file that was downloaded, or null when any file may have gone.</summary>
    public delegate void PathChangedDel(string? baseName);

    event PathChangedDel? PathChanged;

    IAssetCache ModifiableCache => assetCaches.First(cache => cache.IsModifiable);

    public void Initialise(IReadOnlyList<IAssetCache> assetCaches, SceneObject? inputBlocker)
    {
        this.assetCaches = assetCaches;
        this.inputBlocker = inputBlocker;
        ProcessQueue().Forget();
        AttendToMissedFiles().Forget();
    }

    public IObservable<CachedFileInfo> GetCachedFileInfo(string? filename)
    {
        var baseName = ImageVariants.BaseName(filename ?? "");
        return Observable.Create<CachedFileInfo>(observer =>
        {
            observer.OnNext(GetFileInfo(filename));
            PathChanged += Republish;
            return () => PathChanged -= Republish;

            void Republish(string? changed)
            {
                if (string.IsNullOrEmpty(changed) || changed == baseName)
                    observer.OnNext(GetFileInfo(filename));
            }
        });
    }

    public void RefreshManifests()
    {
        foreach (var cache in assetCaches)
            cache.RefreshManifest();
    }

    public void Dispose()
    {
        lifetime.Cancel();
        repeatCheck.Dispose();
        StopOptionalUpdatesDownload();
        foreach (var cache in assetCaches.OfType<IDisposable>())
            cache.Dispose();
    }

    CachedFileInfo GetFileInfo(string? filename)
    {
        if (string.IsNullOrEmpty(filename))
            return new CachedFileInfo();

        QueueDownload(filename);
        foreach (var cache in assetCaches)
        {
            if (
                variants.Candidates(filename).FirstOrDefault(name => cache.FileExists(name, null, out _))
                is not { } held
            )
                continue;

            if (cache.IsModifiable)
                cache.RegisterFileRequested(held);
            return cache.GetFileInfo(held);
        }
        return new CachedFileInfo();
    }
}
