using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;

namespace QuillmoorGames.Velk.Game.Frontend.Map;

/// <summary>Keeps the hub's view of the map on the city. While a place is open, or a chronicle, the view may go anywhere.</summary>
public sealed class CityBounds : Component
{
    public SlideWithMouse slideWithMouse = null!;

    /// <summary>The ground that the view may cover in the hub, and otherwise.</summary>
    public Vector2 cityExtents;
    public Vector2 mapExtents;
    public EasingUtils.CurveParams curve = new();

    readonly LatestRun closing = new();

    [Inject]
    IMapService mapService = null!;

    protected override void OnDestroyed() => closing.Cancel();

    [Inject]
    void Follow()
    {
        slideWithMouse.extents = cityExtents;
        mapService
            .ExpandLocationDrawer.CombineLatest(mapService.VisibleLocations)
            .Select(state => !state.First && (state.Second.Count == 0 || state.Second.Contains(LocationType.Ranked)))
            .DistinctUntilChanged()
            .Subscribe(inHub =>
            {
                if (inHub)
                    CloseIn(slideWithMouse.extents).Forget();
                else
                {
                    closing.Cancel();
                    slideWithMouse.extents = mapExtents;
                }
            })
            .AddTo(this);
    }

    Task CloseIn(Vector2 start) =>
        EasingUtils.Ease(
            curve,
            progress =>
            {
                slideWithMouse.extents = Vector2.Lerp(start, cityExtents, progress);
                slideWithMouse.RefreshPosition();
            },
            closing.Begin()
        );
}
