/*
 * Holds the map's shared state in subjects that screens and cameras observe, and changes it
 * through the setters here. The marker list stays empty and both selections at -1 until
 * SetLocationData has run and markers arrive or a caller selects one. SelectLocation updates both
 * selections, the drawer and the stored id together, while camera moves go through MoveCamera. The
 * drawer and the camera are tied: the view from before the drawer moved the map is kept, and
 * closing the drawer brings it back.
 */
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>Owns the world map's markers, selection and camera wishes, and the scene that shows them.</summary>
public sealed partial class MapService(MapService.Settings settings) : IMapService, IDisposable
{
    /// <summary>
    /// The id is stored and not the index, because a marker's index can differ from one list to the
    /// next.
    /// </summary>
    const string SelectedLocationKey = "selected_location_id";
    const int NoSelection = -1;

    [Inject]
    IChronicleService chronicleService = null!;

    readonly BehaviorSubject<List<BaseLocationMarkerData>> markerList = new([]);
    readonly BehaviorSubject<int> hardSelection = new(NoSelection);
    readonly BehaviorSubject<int> softSelection = new(NoSelection);
    readonly ReactiveProperty<bool> inMatchmakingView = new();
    readonly ReactiveProperty<bool> expandDrawer = new();
    readonly ReactiveProperty<bool> showDrawer = new(true);
    /// <summary>
    /// Unlike the behaviour subjects this replays nothing, so a late subscriber has to read
    /// CameraData for the current view.
    /// </summary>
    readonly Subject<CameraData> cameraRequests = new();
    readonly BehaviorSubject<List<LocationType>> visibleKinds = new([]);
    readonly BehaviorSubject<HashSet<string>> movementBlockers = new([]);
    readonly BehaviorSubject<List<BaseLocationMarkerData>> containedLocations = new([]);
    readonly BehaviorSubject<RectTransform?> containedLocationsArea = new(null);
    readonly Subject<BaseLocationMarkerData> openedLocation = new();

    /// <summary>The player's own view, while the drawer has moved the map away from it.</summary>
    CameraData? viewBeforeDrawer;

    public IObservable<int> HardSelectedLocationIndex => hardSelection;
    public IObservable<int> SoftSelectedLocationIndex => softSelection;
    public IObservable<bool> ExpandLocationDrawer => expandDrawer;
    public IObservable<bool> ShowLocationDrawer => showDrawer;
    public IObservable<bool> InMatchmakingView => inMatchmakingView;
    public IObservable<List<BaseLocationMarkerData>> LocationMarkerData => markerList;
    public IObservable<List<LocationType>> VisibleLocations => visibleKinds;
    public IObservable<bool> CanMove => movementBlockers.Select(blockers => blockers.Count == 0);
    public IObservable<BaseLocationMarkerData> OnLocationOpened => openedLocation;
    public CameraData CameraData { get; private set; }
    public IObservable<CameraData> OnCameraChangeRequested => cameraRequests;
    public IObservable<List<BaseLocationMarkerData>> ContainedLocations => containedLocations;
    public IObservable<RectTransform?> ContainedLocationsArea => containedLocationsArea;

    public void SetExpandDrawer(bool value)
    {
        expandDrawer.Value = value;
        // Opening only sets the flag. Closing moves the camera only if a view was saved, and
        // clears it so that a second close does nothing.
        if (value || viewBeforeDrawer is not { } view)
            return;

        viewBeforeDrawer = null;
        MoveCamera(view);
    }

    public void SetShowDrawer(bool value) => showDrawer.Value = value;

    public void SetInMatchmakingView(bool value) => inMatchmakingView.Value = value;

    public void SetVisibleLocations(List<LocationType> visibleLocations) => visibleKinds.OnNext(visibleLocations);

    public void SetCameraDataAndMove(Vector3 position, int? zoom, bool instant)
    {
        // Only the first move with the drawer open saves the view: going from A to B and then C,
        // closing returns to A.
        if (expandDrawer.Value)
            viewBeforeDrawer ??= CameraData;
        MoveCamera(new(position, zoom, instant));
    }

    /// <summary>
    /// Records where the camera already is without sending a request. This is the view that the
    /// drawer later saves.
    /// </summary>
    public void CacheCameraPosition(Vector3 position) => CameraData = CameraData with { Position = position };

    public void CacheCameraZoom(float? zoom) => CameraData = CameraData with { Zoom = zoom };

    public void SelectLocationAndMove(
        IReadOnlyList<BaseLocationMarkerData> markers,
        int index,
        bool changed,
        bool expand,
        bool instant
    )
    {
        if (index < 0)
            return;

        // Selecting must come first. With expand true it opens the drawer, without which the move
        // would save no view to return to; with expand false it may send the camera back to the
        // saved view, which would undo a move made before it.
        SelectLocation(markers, index, changed, expand);
        SetCameraDataAndMove(markers[index].LocationData.Position, zoom: null, instant);
    }

    public void SelectLocation(IReadOnlyList<BaseLocationMarkerData> markers, int index, bool changed, bool expand)
    {
        // An index outside the list throws here, before any state has changed.
        var marker = markers[index];
        if (changed && marker is ChronicleLocationMarkerData chronicle)
        {
            chronicleService.UpdateLastViewedLives(chronicle.ChronicleId).Forget();
            chronicleService.UpdateChronicleProgress(chronicle.ChronicleId).Forget();
        }

        hardSelection.OnNext(index);
        softSelection.OnNext(index);
        SetExpandDrawer(expand);
        SetShowDrawer(true);
        Application.Current.Preferences.SetString(SelectedLocationKey, marker.LocationData.Id);
    }

    public void SetCanMove(string id, bool canMove)
    {
        var blockers = movementBlockers.Value;
        // Add and Remove report whether the set changed, so repeated calls emit nothing. If two
        // ids block and one lets go, the map stays blocked; an id that blocked twice needs to let
        // go only once.
        if (canMove ? blockers.Remove(id) : blockers.Add(id))
            movementBlockers.OnNext(blockers);
    }

    /// <summary>
    /// An index of -1, or one past the end of the list, gives null.
    /// </summary>
    public BaseLocationMarkerData? GetSelectedMarker() => markerList.Value.ElementAtOrDefault(hardSelection.Value);

    public IReadOnlyList<BaseLocationMarkerData> GetLocationMarkerData() => markerList.Value;

    public bool HasSoftSelectedLocation() => softSelection.Value >= 0;

    public void DeselectLocation() => softSelection.OnNext(NoSelection);

    public void SetContainedLocations(List<BaseLocationMarkerData>? locations, RectTransform? area)
    {
        containedLocations.OnNext(locations ?? []);
        containedLocationsArea.OnNext(area);
    }

    public void OpenLocation(IReadOnlyList<BaseLocationMarkerData> markers, int index)
    {
        if (index >= 0)
            openedLocation.OnNext(markers[index]);
    }

    public void Dispose()
    {
        // The pipeline and timer stop before the subjects go, since a list still queued would
        // otherwise reach the disposed hardSelection.
        pipeline.Dispose();
        refreshTimer.Dispose();
        hardSelection.Dispose();
        expandDrawer.Dispose();
        showDrawer.Dispose();
    }

    void MoveCamera(CameraData view)
    {
        // Stored before the request goes out, so that an observer reading CameraData sees the new
        // view.
        CameraData = view;
        cameraRequests.OnNext(view);
    }
}
