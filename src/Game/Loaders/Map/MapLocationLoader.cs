/*
 * Runs the map scene: it turns the map service's markers into pins, moves the normal camera on
 * request and switches between the normal, matchmaking and matched cameras. Initialise wires the
 * service's streams to these reactions, while CreateModel builds the pins from the same service.
 * Clicks on a pin or on the background go back to the service, whose new state then returns as
 * another model. The drawer field and cameraType hold the state that the handlers share.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Map;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The map scene's loader: builds the pins, chooses the camera, and answers clicks on the map itself.</summary>
public sealed class MapLocationLoader : BaseScreenLocationLoader<LocationContainerViewModel, LocationContainerModel>
{
    /// <summary>
    /// The key under which cutscenes block map movement. Blocking and releasing must use the same
    /// one.
    /// </summary>
    const string CutSceneBlocker = "timeline_is_playing";

    public FrontendMapCameraNormal? normalCamera;
    public FrontendMapCameraMatchmaking? matchmakingCamera;
    public FrontendMapCameraMatched? matchedCamera;
    public ClickInput? clickInput;
    public EasingUtils.CurveParams panToLocationCurve = new();
    public MapLoader? mapLoader;
    public SoundEvent? searchOpponentAudio;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    /// <summary>
    /// Set by Activate, and read by ZoomLevel and the model, so that the pins follow the camera in
    /// use.
    /// </summary>
    readonly ReactiveProperty<CameraTypes> cameraType = new();
    (bool Expanded, bool Shown) drawer = (false, true);

    enum CameraTypes
    {
        Normal,
        Matchmaking,
        Matched,
    }

    IObservable<bool> InMatch =>
        nakamaConnection.UserMatchState.Select(state => state == UserMatchStates.InMatch).ObserveOnMainThread();

    /// <summary>
    /// Switch drops the former camera's zoom stream whenever the type changes, so an old zoom
    /// cannot leak into the new view. In the matched view, or without a normal camera, the level is
    /// a constant 0.
    /// </summary>
    IObservable<float> ZoomLevel =>
        cameraType
            .Select(type =>
                type != CameraTypes.Matched && normalCamera is not null
                    ? normalCamera.OnCurrentZoomChanged
                    : Observable.Return(0f)
            )
            .Switch();

    /// <summary>
    /// A null zoom means the camera's default, not its present zoom. An instant move sets zoom and
    /// position directly; otherwise two animations with the same curve run side by side, and the
    /// method returns before they end.
    /// </summary>
    public void CentreViewOnPosition(Vector3 targetWorldPosition, float? zoomValue, bool instant)
    {
        if (normalCamera is null)
            return;

        var zoom = zoomValue ?? normalCamera.defaultZoom;
        if (instant)
        {
            normalCamera.SetZoom(zoom);
            normalCamera.slideWithMouse?.SetWorldPosition(targetWorldPosition);
            return;
        }

        normalCamera.AnimateToZoom(zoom, panToLocationCurve).Forget();
        normalCamera.slideWithMouse?.AnimateToPosition(targetWorldPosition, panToLocationCurve).Forget();
    }

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        mapService.SetLocationData();
        CentreViewOnPosition(mapService.CameraData.Position, mapService.CameraData.Zoom, instant: true);
        mapLoader?.LoadMap();
        return Task.CompletedTask;
    }

    protected override Task<IObservable<LocationContainerModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<LocationContainerModel>?>(
            Observable.CombineLatest(
                mapService.LocationMarkerData,
                mapService.HardSelectedLocationIndex,
                mapService.ExpandLocationDrawer,
                mapService.InMatchmakingView,
                InMatch,
                mapService.VisibleLocations,
                CreateLocationContainerModel
            )
        );

    [Inject]
    void Initialise()
    {
        // The tuple is filled by position, expanded first and shown second. Both are bools, so
        // swapping the two streams would still compile and turn the click logic round. Changes
        // during a cutscene are skipped, and the field keeps its earlier state until the next
        // change after it.
        mapService
            .ExpandLocationDrawer.CombineLatest(mapService.ShowLocationDrawer)
            .Where(_ => !BaseTimelineSequence.IsPlaying)
            .Subscribe(state => drawer = state)
            .AddTo(this);
        BaseTimelineSequence
            .IsPlayingObservable.Subscribe(playing => mapService.SetCanMove(CutSceneBlocker, !playing))
            .AddTo(this);
        // If the scene goes away in the middle of a cutscene, the subscription above can no longer
        // lift its block, so it is lifted here.
        Disposable.Create(() => mapService.SetCanMove(CutSceneBlocker, true)).AddTo(this);
        // Without a normal camera the wiring below is left out altogether: background clicks,
        // camera requests, the movement lock and the choice of camera.
        if (normalCamera is not { } camera)
            return;

        clickInput
            ?.OnClick.Where(_ => !BaseTimelineSequence.IsPlaying)
            .Subscribe(_ => OnBackgroundClicked())
            .AddTo(this);
        // Of several requests in quick succession only the last moves the camera, which spares it
        // from starting pans that are replaced at once.
        mapService
            .OnCameraChangeRequested.DebounceFrames(1)
            .Subscribe(wish => CentreViewOnPosition(wish.Position, wish.Zoom, wish.Instant))
            .AddTo(this);
        mapService.CanMove.Subscribe(canMove => camera.slideWithMouse?.CanMove = canMove).AddTo(this);
        // Comparing the pair of states keeps a repeated value from activating the same camera
        // again and replaying the search sound.
        mapService
            .InMatchmakingView.CombineLatest(InMatch)
            .DistinctUntilChanged()
            .Subscribe(state => ChooseCamera(state.First, state.Second))
            .AddTo(this);
    }

    /// <summary>
    /// An expanded drawer or a soft selection is cleared first, and only a click without either
    /// toggles the drawer. From expanded, one click collapses it, the next hides it and a third
    /// shows it again, as the service reports each change.
    /// </summary>
    void OnBackgroundClicked()
    {
        if (drawer.Expanded || mapService.HasSoftSelectedLocation())
        {
            mapService.SetExpandDrawer(false);
            mapService.DeselectLocation();
        }
        else
            mapService.SetShowDrawer(!drawer.Shown);
    }

    void ChooseCamera(bool matchmaking, bool matched)
    {
        // A match is tested first because matchmaking may still be on when it is found. A camera
        // that is not assigned falls through to the next choice, and at last to the normal one.
        if (matched && matchedCamera is not null)
            Activate(matchedCamera, CameraTypes.Matched);
        else if (matchmaking && matchmakingCamera is not null)
        {
            Activate(matchmakingCamera, CameraTypes.Matchmaking);
            searchOpponentAudio?.Post(this);
        }
        else
            Activate(normalCamera, CameraTypes.Normal);
    }

    void Activate(BaseFrontendMapCamera? camera, CameraTypes type)
    {
        // The type is recorded even when no camera is assigned, so the model still learns of the
        // change.
        camera?.SetAsActive();
        cameraType.Value = type;
    }

    LocationContainerModel CreateLocationContainerModel(
        List<BaseLocationMarkerData> markers,
        int selectedIndex,
        bool expanded,
        bool matchmaking,
        bool inMatch,
        List<LocationType> visibleKinds
    )
    {
        // Index comes before the filter so that each pin keeps its place in the full list, which
        // selectedIndex and Open both count in. If the first of two markers is invisible, the
        // second still has index 1.
        return new(
            [
                .. markers
                    .Index()
                    .Where(entry => entry.Item.IsVisible())
                    .Select(entry => CreateMarker(entry.Item, entry.Index)),
            ],
            ZoomLevel,
            Matched: cameraType.Select(type => type == CameraTypes.Matched),
            Matchmaking: mapService.InMatchmakingView
        );

        LocationMarkerModel CreateMarker(BaseLocationMarkerData marker, int index)
        {
            // While searching, only the ranked pin stays, with a spinner; once in a match, a pin
            // must also be the selected one. With matchmaking and inMatch both true, a selected
            // ranked pin remains without its spinner, and an unselected one is hidden.
            var (selected, ranked) = (index == selectedIndex, marker.LocationType == LocationType.Ranked);
            return new(marker)
            {
                Selected = selected,
                Hidden =
                    !visibleKinds.Contains(marker.LocationType) || (matchmaking && !ranked) || (inMatch && !selected),
                ShowSpinner = matchmaking && ranked && !inMatch,
                ShowTooltip = !ranked && expanded && selected,
                IconText = marker is ChronicleNodeMarkerData node ? $"{node.NodeLevel}" : null,
                OnClick = matchmaking ? null : () => Open(markers, index, changed: !selected),
            };
        }
    }

    /// <summary>
    /// Selects before opening. A click on the pin already selected passes changed as false, yet
    /// still expands the drawer and opens the place.
    /// </summary>
    void Open(List<BaseLocationMarkerData> markers, int index, bool changed)
    {
        mapService.SelectLocation(markers, index, changed, expand: true);
        mapService.OpenLocation(markers, index);
    }
}
