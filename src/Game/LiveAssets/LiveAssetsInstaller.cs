using QuillmoorGames.Velk.Game.Files;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Binds the downloading and loading of live assets, over the player's cache and then the shipped one.</summary>
/// <param name="options">Where each kind of asset lies.</param>
/// <param name="inputBlocker">Shown while the player must wait for a download in the middle of the game.</param>
public sealed class LiveAssetsInstaller(AssetLoaderOptions options, SceneObject? inputBlocker) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Instance(options);
        bindings.Single<AssetDownloadService>();
        bindings.Single<AssetPrioritisationService>();
        bindings.Single<AssetLoaderService>();
        bindings.Single<WebPictures>();
        bindings.Single<PersistentAssetService<AssetType>>();
        bindings.Single<Starter>().OnCreated<Starter>(starter => starter.Start(inputBlocker)).Eager();
    }

    sealed class Starter(IAssetDownloadService downloads, IJSONService jsonService)
    {
        public void Start(SceneObject? inputBlocker)
        {
            var platform = Application.Current.Platform;
            IAssetCache[] caches =
            [
                new FileAssetCache(Path.Join(platform.DataPath, "LiveUpdates"), jsonService),
                new WebRequestAssetCache(Path.Join(platform.ShippedPath, "LiveAssets"), jsonService),
            ];
            foreach (var cache in caches)
                cache.Initialise();
            downloads.Initialise(caches, inputBlocker);
        }
    }
}
