using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>Where the map's camera should be. Without a zoom, the camera's default applies.</summary>
public readonly record struct CameraData(Vector3 Position, float? Zoom = null, bool Instant = false);

/// <summary>The state of the world map, which screens, loaders and cameras share without knowing each other.</summary>
public interface IMapService
{
    /// <summary>The marker that the player picked, as an index into the marker list, or -1.</summary>
    IObservable<int> HardSelectedLocationIndex { get; }

    /// <summary>The marker that the drawer shows. It can be cleared without losing the hard selection.</summary>
    IObservable<int> SoftSelectedLocationIndex { get; }
    IObservable<bool> ExpandLocationDrawer { get; }
    IObservable<bool> ShowLocationDrawer { get; }
    IObservable<bool> InMatchmakingView { get; }
    IObservable<List<BaseLocationMarkerData>> LocationMarkerData { get; }

    /// <summary>The kinds of marker that the current screen shows.</summary>
    IObservable<List<LocationType>> VisibleLocations { get; }

    /// <summary>True while nobody blocks the map through <see cref="SetCanMove"/>.</summary>
    IObservable<bool> CanMove { get; }
    IObservable<BaseLocationMarkerData> OnLocationOpened { get; }
    CameraData CameraData { get; }
    IObservable<CameraData> OnCameraChangeRequested { get; }

    /// <summary>The markers that the matchmaking and matched cameras frame.</summary>
    IObservable<List<BaseLocationMarkerData>> ContainedLocations { get; }

    /// <summary>The part of the screen in which they are framed.</summary>
    IObservable<RectTransform?> ContainedLocationsArea { get; }

    void SetExpandDrawer(bool value);
    void SetShowDrawer(bool value);
    void SetInMatchmakingView(bool value);
    void SetCameraDataAndMove(Vector3 position, int? zoom, bool instant);
    void CacheCameraPosition(Vector3 position);
    void CacheCameraZoom(float? zoom);

    /// <summary>Starts building the marker list, and keeps it up to date from then on.</summary>
    void SetLocationData();
    void SelectLocationAndMove(
        IReadOnlyList<BaseLocationMarkerData> markers,
        int index,
        bool changed,
        bool expand,
        bool instant
    );
    void SelectLocation(IReadOnlyList<BaseLocationMarkerData> markers, int index, bool changed, bool expand);
    void SetVisibleLocations(List<LocationType> visibleLocations);
    void SetCanMove(string id, bool canMove);
    BaseLocationMarkerData? GetSelectedMarker();
    IReadOnlyList<BaseLocationMarkerData> GetLocationMarkerData();
    bool HasSoftSelectedLocation();
    void DeselectLocation();
    void SetContainedLocations(List<BaseLocationMarkerData>? locations, RectTransform? area);
    void OpenLocation(IReadOnlyList<BaseLocationMarkerData> markers, int index);
}
