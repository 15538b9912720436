using QuillmoorGames.Velk.Game.Map;

namespace QuillmoorGames.Velk.Game.Frontend.Map;

/// <summary>The camera that looks at the place where a match has been found.</summary>
public sealed class FrontendMapCameraMatched : BaseFrontendMapCamera
{
    public Transform? locationTransform;

    public void SetContainedLocation(Vector3 position) => locationTransform?.Position = position;

    [Inject]
    void Initialise(IMapService mapService) =>
        mapService
            .ContainedLocations.Subscribe(markers =>
                SetContainedLocation(markers is [var first, ..] ? first.LocationData.Position : Vector3.Zero)
            )
            .AddTo(this);
}
