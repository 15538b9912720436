using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>Streams derived from the map's state.</summary>
public static class MapServiceExtensions
{
    /// <summary>The hard-selected marker, or none while the index lies outside the list.</summary>
    public static IObservable<BaseLocationMarkerData?> SelectedMarker(this IMapService mapService) =>
        mapService.LocationMarkerData.CombineLatest(
            mapService.HardSelectedLocationIndex,
            Enumerable.ElementAtOrDefault
        );
}
