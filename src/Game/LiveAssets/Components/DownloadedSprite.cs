namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Shows one of the game's downloaded sprites: whichever it is told to, or the one that its scene names.</summary>
public sealed class DownloadedSprite : BaseDownloadedSprite<AssetType>
{
    public bool useSpecificAsset;
    public string? assetId;
    public AssetType assetType;

    protected override void OnEnabled()
    {
        if (useSpecificAsset)
            SetAsset(assetId, assetType, hideIfNotFound: true);
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        if (useSpecificAsset)
            UnloadResources();
    }
}

/// <summary>Shows a downloaded sprite on an image.</summary>
/// <remarks>What it drives is looked for on its own object unless the scene says otherwise.</remarks>
public class BaseDownloadedSprite<T> : BaseDownloadedAsset<T>
    where T : struct, Enum
{
    public bool updateAspectRatio;

    /// <summary>Keeps the last sprite loaded, for the next component with the same persist id to show at once.</summary>
    public bool persistLastAsset;
    public string persistId = Guid.NewGuid().ToString();
    public Image? image;
    public AspectRatioFitter? aspectRatioFitter;

    [Inject]
    IPersistentAssetService<T> persistentAssetService = null!;

    readonly ReactiveProperty<bool> loading = new(false);

    /// <summary>True while only the placeholder is on show.</summary>
    public IObservable<bool> Loading => loading;

    public void SetAsset(string? assetId, T assetType, bool hideIfNotFound = false)
    {
        UnloadResources();
        image ??= this.GetComponent<Image>();
        if (updateAspectRatio)
            aspectRatioFitter ??= this.GetComponent<AspectRatioFitter>();

        Load(
            (loader, hold) =>
            {
                loader
                    .GetSprite(new AssetPath(assetId), assetType, out var progress)
                    .Subscribe(sprite => Show(sprite, hideIfNotFound))
                    .AddTo(hold);
                progress.Subscribe(done => loading.Value = done < 1).AddTo(hold);
                if (persistLastAsset)
                    persistentAssetService.LoadAsset(assetId, assetType, persistId);
            }
        );
    }

    protected override void OnEnabled()
    {
        if (persistLastAsset && persistentAssetService.GetAsset(persistId, out var assetId, out var assetType))
            SetAsset(assetId, assetType);
    }

    void Show(Sprite sprite, bool hideIfNotFound)
    {
        image?.Enabled = !hideIfNotFound || sprite.Exists();
        if (!sprite.Exists())
            return;

        image?.Sprite = sprite;
        aspectRatioFitter?.AspectRatio = sprite.Size.X / sprite.Size.Y;
    }
}
