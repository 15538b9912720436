using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>What can be done with the map's state.</summary>
public static class MapServiceExtensions
{
    /// <summary>The hard-selected marker, or none while the index lies outside the list.</summary>
    public static IObservable<BaseLocationMarkerData?> SelectedMarker(this IMapService mapService) =>
        mapService.LocationMarkerData.CombineLatest(
            mapService.HardSelectedLocationIndex,
            Enumerable.ElementAtOrDefault
        );

    /// <summary>Leads the map back to where it is now, once a screen that leads it elsewhere has ended.</summary>
    public static IDisposable KeepView(this IMapService mapService)
    {
        var (position, zoom, _) = mapService.CameraData;
        return Disposable.Create(() => mapService.SetCameraDataAndMove(position, (int?)zoom, instant: false));
    }
}
