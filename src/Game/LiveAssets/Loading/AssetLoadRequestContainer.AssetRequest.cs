namespace QuillmoorGames.Velk.Game.LiveAssets;

sealed partial class AssetLoadRequestContainer<TAsset>
{
    /// <summary>One asset, shared by all who hold it. It lives from the first hold to a frame after the last.</summary>
    public sealed class AssetRequest(
        AssetLoadRequestContainer<TAsset> parent,
        string assetId,
        TAsset? defaultAsset,
        AssetLocationConfig? config
    )
    {
        readonly BehaviorSubject<TAsset?> subject = new(defaultAsset);
        IDisposable? following;
        int keepers;
        int loadsStarted;
        int loadShown;
        int frameAskedFor;

        public string AssetId => assetId;
        public TAsset? DefaultAsset => defaultAsset;
        public AssetLocationConfig? Config => config;
        public int RefCount { get; private set; }

        /// <summary>Whether someone has asked for it in this frame.</summary>
        public bool IsNewest => frameAskedFor == Time.Frame;

        /// <summary>Whether someone holds it who has seen no more than the placeholder.</summary>
        public bool IsAwaited => RefCount > 0 && subject.Value == defaultAsset;

        /// <summary>Whether anyone holds it who does not just keep it for the next.</summary>
        public bool IsInUse => RefCount > keepers;

        public IDisposable Hold(IObserver<TAsset> observer, Action onLoaded)
        {
            frameAskedFor = Time.Frame;
            if (RefCount++ == 0)
                NextFrame(FollowFile);

            var listening = subject
                .WhereNotNull()
                .Subscribe(asset =>
                {
                    observer.OnNext(asset);
                    if (asset != defaultAsset)
                        onLoaded();
                });

            return Disposable.Create(() =>
            {
                listening.Dispose();

                // A frame's grace, so that an asset that is dropped and taken again at once is not loaded again.
                NextFrame(Release);
                if (defaultAsset is not null)
                    observer.OnNext(defaultAsset);
                observer.OnCompleted();
            });
        }

        /// <summary>Holds it for whoever may want it next.</summary>
        public IDisposable Keep()
        {
            keepers++;
            return new CompositeDisposable(
                Disposable.Create(() => keepers--),
                Hold(Observer.Create<TAsset>(static _ => { }), static () => { })
            );
        }

        public async Task Receive(Task<TAsset?> loading)
        {
            var number = ++loadsStarted;
            if (await loading is not { } asset)
                return;

            if (RefCount == 0 || number < loadShown)
            {
                parent.unload(asset);
                return;
            }

            // The copy that this replaces may still be on show somewhere; the garbage collector frees it.
            loadShown = number;
            subject.OnNext(asset);
        }

        void FollowFile()
        {
            if (RefCount > 0)
                following = parent
                    .resolveAssetPath(assetId)
                    .WhereNotNull()
                    .Subscribe(path => parent.QueueLoad(new LoadRequest(this, path)));
        }

        void Release()
        {
            if (--RefCount > 0)
                return;

            following?.Dispose();
            parent.assetRequests.Remove(assetId);
            if (subject.Value is { } asset && asset != defaultAsset)
                parent.unload(asset);
        }

        void NextFrame(Action action)
        {
            if (!parent.lifetime.IsCancellationRequested)
                Streams.Timer(TimeSpan.Zero).Subscribe(_ => action());
        }
    }
}
