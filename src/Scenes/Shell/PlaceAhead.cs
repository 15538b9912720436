using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Map;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Shows the painting of the place that the map has led to. It has been fetched for the match's table.</summary>
sealed class PlaceAhead(RawImage image) : BaseDownloadedAsset<AssetType>
{
    [Inject]
    IMapService mapService = null!;

    protected override void OnCreated()
    {
        if (mapService.GetSelectedMarker()?.LocationData.BackgroundLayers.GetAssets() is not [var painting, ..])
            return;

        // The painting needs a good deal of memory, and until then the map still has its own.
        var mapHasGone = Application.Current.Lulls.Take(1);
        Load(
            (loader, hold) =>
                mapHasGone
                    .SelectMany(_ => loader.GetTexture(painting, painting.GetAssetType(), out var _))
                    .Subscribe(Show)
                    .AddTo(hold)
        );
    }

    void Show(Texture painting)
    {
        image.Texture = painting;
        image.SceneObject.SetActive(true);
    }
}
