using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Loads the pictures of a cut-scene as soon as it is due, also those that are not on stage yet.</summary>
/// <param name="isDue">Whether it is, when this is first activated.</param>
sealed class DownloadedPictures(Func<bool>? isDue = null) : BaseDownloadedAsset<AssetType>
{
    readonly List<(IAssetPath Path, AssetType Type, Action<Sprite> Show)> wanted = [];

    /// <summary>An image of an asset, which shows nothing until that has arrived.</summary>
    public Image Show(IAssetPath path, AssetType type)
    {
        var image = Picture();
        Fetch(path, type, sprite => image.Sprite = sprite);
        return image;
    }

    public void Fetch(IAssetPath path, AssetType type, Action<Sprite> show) => wanted.Add((path, type, show));

    protected override void OnCreated()
    {
        if (isDue?.Invoke() == false)
            return;

        Load(
            (loader, hold) =>
            {
                foreach (var (path, type, show) in wanted)
                    loader.GetSprite(path, type, out _).Subscribe(show).AddTo(hold);
            }
        );
    }
}
