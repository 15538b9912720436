namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Merges the features' wishes and hands them to the download service.</summary>
public sealed class AssetPrioritisationService(IAssetDownloadService assetDownloadService)
    : IAssetPrioritisationService,
        IDisposable
{
    // Each change restarts the background download, so a burst of them counts as one.
    static readonly TimeSpan QuietPeriod = TimeSpan.FromSeconds(10);

    readonly List<IObservable<AssetPrioritisationDefinition?>> observableList = [];
    readonly SerialDisposable observablesDisposable = new();

    public IDisposable RegisterPrioritisationObservable(IObservable<AssetPrioritisationDefinition?> observable)
    {
        observableList.Add(observable);
        OnObservablesUpdated();
        return Disposable.Create(() =>
        {
            observableList.Remove(observable);
            OnObservablesUpdated();
        });
    }

    public void Dispose() => observablesDisposable.Dispose();

    void OnObservablesUpdated()
    {
        observablesDisposable.Disposable = null;
        if (observableList.Count == 0 || observablesDisposable.IsDisposed)
            return;

        observablesDisposable.Disposable = observableList
            .CombineLatest()
            .Where(definitions => !definitions.Contains(null))
            .ThrottleFirst(QuietPeriod)
            .Select(MergeAssetPrioritisations)
            .Subscribe(Apply);
    }

    static AssetPrioritisationDefinition MergeAssetPrioritisations(IList<AssetPrioritisationDefinition?> definitions)
    {
        var merged = new AssetPrioritisationDefinition(nameof(MergeAssetPrioritisations));
        foreach (var definition in definitions.OfType<AssetPrioritisationDefinition>())
            merged.AddOther(definition);
        return merged;
    }

    void Apply(AssetPrioritisationDefinition definition)
    {
        assetDownloadService.SetAssetBackgroundPriorityOverride(definition.BackgroundPriorities);
        assetDownloadService.SetFilesToDelete(definition.AssetsToDelete);
    }
}
