using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>What is derived from the map's state, and common moves of its camera.</summary>
public static class MapServiceExtensions
{
    /// <summary>Ends a search's view of the map, and looks at the city as when it is first seen.</summary>
    public static void ShowCity(this IMapService mapService)
    {
        mapService.SetInMatchmakingView(false);
        mapService.SetCameraDataAndMove(Vector3.Zero, zoom: null, instant: true);
    }

    /// <summary>The hard-selected marker, or none while the index lies outside the list.</summary>
    public static IObservable<BaseLocationMarkerData?> SelectedMarker(this IMapService mapService) =>
        mapService.LocationMarkerData.CombineLatest(
            mapService.HardSelectedLocationIndex,
            Enumerable.ElementAtOrDefault
        );
}
