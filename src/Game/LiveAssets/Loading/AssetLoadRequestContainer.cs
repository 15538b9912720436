namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>All the loads of one form of asset: who holds what, and what waits its turn.</summary>
sealed partial class AssetLoadRequestContainer<TAsset> : IDisposable
    where TAsset : class, IDestroyable
{
    /// <summary>One file, waiting to be loaded for one shared request.</summary>
    public readonly record struct LoadRequest(AssetRequest AssetRequest, string AssetPath)
    {
        public string AssetId => AssetRequest.AssetId;
        public TAsset? DefaultAsset => AssetRequest.DefaultAsset;
        public AssetLocationConfig? Config => AssetRequest.Config;
    }

    const int MaxLoadOperations = 10;

    readonly Dictionary<string, AssetRequest> assetRequests = [];
    readonly CoroQueue<LoadRequest> loadRequests = new();
    readonly CancellationTokenSource lifetime = new();
    readonly Func<string, IObservable<string?>> resolveAssetPath;
    readonly Func<LoadRequest, Task<TAsset?>> load;
    readonly Action<TAsset> unload;
    readonly List<AssetRequest> runningLoads = [];

    /// <summary>Whether an asset that someone holds is being loaded or waits for its turn.</summary>
    public bool IsLoading => loadRequests.Count > 0 || runningLoads.Exists(request => request.RefCount > 0);

    /// <param name="resolveAssetPath">Where an asset's file lies, each time that it should be loaded.</param>
    /// <param name="load">Loads a file. It gives null for a failure that it has logged.</param>
    /// <param name="unload">Destroys an asset together with what it owns, if that is more than itself.</param>
    public AssetLoadRequestContainer(
        Func<string, IObservable<string?>> resolveAssetPath,
        Func<LoadRequest, Task<TAsset?>> load,
        Action<TAsset>? unload = null
    )
    {
        this.resolveAssetPath = resolveAssetPath;
        this.load = load;
        this.unload = unload ?? (asset => asset.Destroy());
        ProcessQueue().Forget();
    }

    public IObservable<TAsset> LoadAsset(
        string assetId,
        TAsset? defaultAsset,
        AssetLocationConfig? config,
        out IObservable<float> progress
    )
    {
        var loaded = new ReactiveProperty<float>(0);
        progress = loaded;
        return new Holds(observer =>
        {
            if (!assetRequests.TryGetValue(assetId, out var request))
                assetRequests[assetId] = request = new AssetRequest(this, assetId, defaultAsset, config);
            return request.Hold(observer, onLoaded: () => loaded.Value = 1);
        });
    }

    /// <summary>Gives a test of whether all the assets have come that were asked for in this frame, and are still wanted.</summary>
    public Func<bool> FollowNewest()
    {
        var newest = assetRequests.Values.Where(request => request is { IsNewest: true, IsAwaited: true }).ToList();
        return () => !newest.Exists(request => request.IsAwaited);
    }

    /// <summary>Holds all that is in use, whoever lets go of it.</summary>
    public IDisposable KeepAll() =>
        new CompositeDisposable([
            .. assetRequests.Values.Where(request => request.IsInUse).ToList().Select(request => request.Keep()),
        ]);

    public void Dispose() => lifetime.Cancel();

    void QueueLoad(LoadRequest request)
    {
        if (!loadRequests.Contains(request))
            loadRequests.Push(request);
    }

    async Task ProcessQueue()
    {
        while (true)
        {
            await loadRequests.WaitForItem(lifetime.Token);
            if (runningLoads.Count >= MaxLoadOperations)
                await Wait.Until(() => runningLoads.Count < MaxLoadOperations, lifetime.Token);
            if (loadRequests.Pop() is { AssetRequest.RefCount: > 0 } next)
                Load(next).Forget(GameLogger.Exception);
        }
    }

    async Task Load(LoadRequest request)
    {
        runningLoads.Add(request.AssetRequest);
        try
        {
            await request.AssetRequest.Receive(load(request));
        }
        finally
        {
            runningLoads.Remove(request.AssetRequest);
        }
    }

    // Not Observable.Create, whose observers hear nothing once disposal has begun and would miss the placeholder.
    sealed class Holds(Func<IObserver<TAsset>, IDisposable> hold) : IObservable<TAsset>
    {
        public IDisposable Subscribe(IObserver<TAsset> observer) => hold(observer);
    }
}
