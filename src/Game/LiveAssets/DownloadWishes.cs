using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The pictures that one feature wants fetched in the background. Changes go out on <see cref="Publish"/>.</summary>
public sealed class DownloadWishes : IDisposable
{
    public const int Someday = 1;
    public const int Soon = 2;

    readonly BehaviorSubject<AssetPrioritisationDefinition?> published = new(null);
    readonly AssetPrioritisationDefinition definition;
    readonly IBaseAssetLoaderOptions<AssetType> options;
    readonly IDisposable registration;

    // The first definition goes out even when empty: the downloads wait for every feature's.
    bool changed = true;

    public DownloadWishes(
        string source,
        IAssetPrioritisationService prioritisation,
        IBaseAssetLoaderOptions<AssetType> options
    )
    {
        this.options = options;
        definition = new(source);
        registration = prioritisation.RegisterPrioritisationObservable(published);
    }

    public void Want(IAssetPath path, AssetType type, int priority = Soon) =>
        changed |= FileOf(path, type) is { } file && definition.SetBackgroundPriority(file, priority);

    public void Discard(IAssetPath path, AssetType type) =>
        changed |= FileOf(path, type) is { } file && definition.SetAssetToDelete(file);

    /// <summary>Wants the thumbnail of every card that these rewards show, and publishes.</summary>
    public void PublishCardsOf(IEnumerable<BundleVisual?> rewards)
    {
        foreach (var item in rewards.SelectMany(reward => reward?.Items ?? []))
        {
            if (CardThumbnailAssetPath.CreateFromBundleVisual(item, level: 1) is { } thumbnail)
                Want(thumbnail, AssetType.CardThumbnail);
        }

        Publish();
    }

    public void Publish()
    {
        if (!changed)
            return;

        changed = false;
        published.OnNext(definition);
    }

    public void Dispose() => registration.Dispose();

    string? FileOf(IAssetPath path, AssetType type) =>
        options.GetTextureConfig(type) is { } config ? path.GetAssetPath(config) : null;
}
