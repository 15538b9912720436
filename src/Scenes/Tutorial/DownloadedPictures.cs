using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Fetches the pictures of a cut-scene as soon as it is due, also those that are not on stage yet.</summary>
sealed class DownloadedPictures : BaseDownloadedAsset<AssetType>
{
    readonly List<(IAssetPath Path, AssetType Type, Action<Sprite> Show)> wanted = [];
    readonly HashSet<IAssetPath> missing = [];

    [Inject]
    PicturesFirst picturesFirst = null!;

    /// <summary>An image of an asset, which shows nothing until that has arrived.</summary>
    public Image Show(IAssetPath path, AssetType type)
    {
        var image = Picture();
        Fetch(path, type, sprite => image.Sprite = sprite);
        return image;
    }

    /// <summary>Ends when all pictures are there, or when the player has waited long enough.</summary>
    public Task Arrival(float patience) => picturesFirst.Arrival(() => missing.Count > 0, patience, DestroyToken);

    public void Fetch(IAssetPath path, AssetType type, Action<Sprite> show)
    {
        wanted.Add((path, type, show));
        missing.Add(path);
    }

    protected override void OnCreated() =>
        Load(
            (loader, hold) =>
            {
                foreach (var (path, type, show) in wanted)
                {
                    loader.GetSprite(path, type, out var progress).Subscribe(show).AddTo(hold);
                    progress.Where(done => done >= 1).Subscribe(_ => missing.Remove(path)).AddTo(hold);
                }
            }
        );
}
