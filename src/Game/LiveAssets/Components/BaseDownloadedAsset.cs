namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A component that shows one live asset at a time, and holds it for as long as it does.</summary>
public abstract class BaseDownloadedAsset<T> : Component
    where T : struct, Enum
{
    [Inject]
    IBaseAssetLoaderService<T>? assetLoaderService = null;

    readonly CompositeDisposable assetDisposables = [];

    // What was asked for before the component entered a scene, and so before it had a loader.
    Action<IBaseAssetLoaderService<T>, CompositeDisposable>? pendingLoad;

    /// <summary>Lets go of the asset on show.</summary>
    public void UnloadResources()
    {
        pendingLoad = null;
        assetDisposables.Clear();
    }

    /// <summary>Subscribes to an asset, into the collection that holds it, as soon as there is a loader.</summary>
    protected void Load(Action<IBaseAssetLoaderService<T>, CompositeDisposable> subscribe)
    {
        if (assetLoaderService is null)
            pendingLoad = subscribe;
        else
            subscribe(assetLoaderService, assetDisposables);
    }

    protected override void OnDestroyed() => assetDisposables.Dispose();

    [Inject]
    void Initialise()
    {
        if (pendingLoad is { } load)
            Load(load);
        pendingLoad = null;
    }
}
