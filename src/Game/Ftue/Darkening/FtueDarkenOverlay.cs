/*
 * Shows the darkening while at least one handle from SetActive is held, and takes such a handle
 * itself when the current tutorial stage asks for a dark screen. The count drives Show, which
 * switches this object on or off, and being enabled or disabled in turn feeds IsShowing and
 * VisibleMeshIds. The visible ids also decide which registered camera the darkening camera copies,
 * so a change of ids or registrations runs that choice again. Initialise joins these streams, and
 * handles have no visible effect before it has run.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <inheritdoc cref="IFtueDarkenOverlay"/>
public sealed class FtueDarkenOverlay : Component, IFtueDarkenOverlay
{
    /// <summary>
    /// The key for a camera registered without specific ids, used when none of the visible ids has
    /// a camera of its own.
    /// </summary>
    const string AnyId = "";

    public Camera darkeningCamera = null!;

    /// <summary>The darkening camera's place in the stack while it copies a base camera.</summary>
    public int overlayCameraPriority = 100;
    public Canvas canvas = null!;
    public CanvasScaler canvasScaler = null!;
    public Canvas overlayCanvas = null!;

    readonly ReactiveProperty<int> activeCount = new();
    readonly ReactiveProperty<bool> isEnabled = new();
    readonly BehaviorSubject<IReadOnlyList<string>> visibleIds = new([]);
    readonly BehaviorSubject<Dictionary<string, Camera>> camerasById = new([]);
    readonly SerialDisposable stageRequest = new();
    readonly SerialDisposable stageDelay = new();

    public Camera OverlayCamera => darkeningCamera;
    public Canvas OverlayCanvas => overlayCanvas;
    public IObservable<bool> IsShowing => isEnabled;
    public IObservable<IReadOnlyList<string>> VisibleMeshIds =>
        visibleIds.CombineLatest(isEnabled, (ids, enabled) => enabled ? ids : []);

    /// <summary>The camera that the darkening camera copies, so that lifted objects stay where they were.</summary>
    public Camera? SourceCamera { get; private set; }

    public IDisposable SetActive() => activeCount.Raise();

    /// <summary>
    /// Null clears the list. The ids are copied, so a caller may go on changing its own collection.
    /// </summary>
    public void SetVisibleObjects(IEnumerable<string>? ids) => visibleIds.OnNext([.. ids ?? []]);

    public (string Layer, int Order) GetSortingLayer() => (canvas.SortingLayer, canvas.SortingOrder + 1);

    public IDisposable SetAsDarkeningCamera(Camera camera, IReadOnlyList<string>? specificIds = null)
    {
        // This is the dictionary that the subject holds, changed in place. Sending it out again is
        // what makes the camera choice run anew.
        var cameras = camerasById.Value;
        foreach (var id in specificIds is { Count: > 0 } ? specificIds : [AnyId])
            cameras[id] = camera;
        camerasById.OnNext(cameras);

        return Disposable.Create(() =>
        {
            // A later registration may have taken this entry over, and then it has to stay.
            if (cameras.GetValueOrDefault(AnyId) == camera)
                cameras.Remove(AnyId);
            foreach (var id in specificIds ?? [])
                cameras.Remove(id);
            camerasById.OnNext(cameras);
        });
    }

    /// <summary>The scaling stays as it is when the handle is released.</summary>
    public IDisposable SetAsDarkeningCanvas(CanvasScaler scaler)
    {
        canvasScaler.CopyFrom(scaler);
        return Disposable.Empty;
    }

    protected override void OnEnabled() => isEnabled.Value = true;

    protected override void OnDisabled() => isEnabled.Value = false;

    protected override void OnLateUpdate() => FollowSourceCamera();

    /// <summary>
    /// The order of the ids decides. With cameras for "b" and AnyId, ids [a, b] give b's camera,
    /// [a] gives the AnyId one, and with no cameras at all the base camera is left.
    /// </summary>
    static Camera? Choose(Camera? baseCamera, Dictionary<string, Camera> cameras, IReadOnlyList<string> ids) =>
        cameras.GetValueOrDefault(ids.FirstOrDefault(cameras.ContainsKey) ?? AnyId) ?? baseCamera;

    [Inject]
    void Initialise(ICameraService cameraService, IFtueService ftueService)
    {
        stageDelay.AddTo(this);
        activeCount.Subscribe(count => Show(count > 0)).AddTo(this);
        ftueService.FtueSequenceStatus.Subscribe(status => FollowStage(status?.Stage)).AddTo(this);
        cameraService
            .GetActiveUICameraObservable(CameraSelectionType.BaseCamera, CameraLayers.Game)
            .CombineLatest(camerasById, visibleIds, Choose)
            .Subscribe(camera => UpdateCameraSetup(camera.OrNull() ?? cameraService.GetBaseCamera()))
            .AddTo(this);
    }

    void Show(bool show)
    {
        // Lifted objects have to drop back while the overlay is still there to hand them over.
        if (!show)
            SetVisibleObjects(null);
        this.DoTweenSetActive(show).Forget();
    }

    void FollowStage(FtueUiSequenceStage? stage)
    {
        // A delayed stage that has been replaced must not darken the screen later.
        stageDelay.Disposable = null;
        if (stage is not { ShouldDarkenScreen: true })
        {
            stageRequest.Disposable = null;
            return;
        }

        // A new list, so that adding the button does not alter the stage's own data.
        List<string> ids = [.. stage.Darkening?.ObjectsToIgnore ?? []];
        if (!string.IsNullOrEmpty(stage.ButtonId))
            ids.Add(stage.ButtonId);

        if (stage.Delay <= 0)
        {
            DarkenAround(ids);
            return;
        }

        // If this was the last handle, Show has already cleared the ids and none stay lifted. If
        // another handle keeps the overlay up, only shared ids stay through the delay: [a, b]
        // followed by a stage with [b, c] leaves [b].
        stageRequest.Disposable = null;
        SetVisibleObjects(visibleIds.Value.Where(ids.Contains));
        stageDelay.Disposable = Streams.Timer(TimeSpan.FromSeconds(stage.Delay)).Subscribe(_ => DarkenAround(ids));
    }

    void DarkenAround(List<string> ids)
    {
        SetVisibleObjects(ids);
        // One handle is carried from stage to stage, so the overlay does not drop out between two
        // dark stages that have no delay.
        stageRequest.Disposable ??= SetActive();
    }

    void UpdateCameraSetup(Camera source)
    {
        SourceCamera = source;
        FollowSourceCamera();
        // An overlay source at priority 5 puts the darkening at 6, just above it. Other sources
        // get the fixed priority.
        darkeningCamera
            .GetComponent<AddOverlayCamera>()
            ?.Priority =
                source.IsOverlay && source.GetComponent<AddOverlayCamera>() is { } stacked
                    ? stacked.Priority + 1
                    : overlayCameraPriority;
    }

    // The lens is copied on every frame too, since a rig may be zooming the source.
    void FollowSourceCamera()
    {
        if (SourceCamera.OrNull() is not { } source)
            return;

        darkeningCamera.FieldOfView = source.FieldOfView;
        darkeningCamera.Orthographic = source.Orthographic;
        darkeningCamera.OrthographicSize = source.OrthographicSize;
        darkeningCamera.FarClip = source.FarClip;
        darkeningCamera.Transform.SetPositionAndRotation(source.Transform.Position, source.Transform.Rotation);
    }
}
