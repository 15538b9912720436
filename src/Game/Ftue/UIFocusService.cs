using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Where on screen the elements are that the tutorial points at, in viewport units.</summary>
public sealed class UIFocusService : IDisposable
{
    readonly Dictionary<string, Rect> elements = [];
    readonly Subject<Unit> changed = new();
    readonly CompositeDisposable disposables = [];
    Camera? camera;

    public void Add(string id, Rect rect)
    {
        elements[id] = rect;
        changed.OnNext(Unit.Default);
    }

    public void Remove(string id)
    {
        elements.Remove(id);
        changed.OnNext(Unit.Default);
    }

    public Rect Get(string id)
    {
        if (!elements.TryGetValue(id, out var rect))
            GameLogger.Warning("found zero rect for ui focus element");
        return rect;
    }

    public IObservable<Rect> GetObservable(string id) => changed.StartWith(Unit.Default).Select(_ => Get(id));

    public Rect GetScreenCoordinates(RectTransform rect)
    {
        if (!camera.Exists())
            return default;

        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return Rect.FromCorners(camera.WorldToViewportPoint(corners[0]).XY, camera.WorldToViewportPoint(corners[2]).XY);
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise(ICameraService cameraService) =>
        cameraService
            .GetActiveUICameraObservable(CameraLayers.UI)
            .Subscribe(active => camera = active)
            .AddTo(disposables);
}

/// <summary>Publishes its rect to the focus service when it is enabled or resized, or the camera or the window changes.</summary>
public sealed class UIFocusElement : Component
{
    public string id = "";

    [Inject]
    UIFocusService uiFocusService = null!;

    bool shouldUpdate;
    Vector2 screenSize;

    protected override void OnEnabled() => shouldUpdate = true;

    protected override void OnRectSizeChanged() => shouldUpdate = true;

    protected override void OnLateUpdate()
    {
        if (shouldUpdate || screenSize != Screen.Size)
            Publish().Forget();
        (shouldUpdate, screenSize) = (false, Screen.Size);
    }

    protected override void OnDisabled() => uiFocusService.Remove(id);

    async Task Publish()
    {
        // Canvases are laid out, and put before their cameras, after the late update.
        await Wait.EndOfFrame();
        if (IsActiveAndEnabled)
            uiFocusService.Add(id, uiFocusService.GetScreenCoordinates(RectTransform));
    }

    [Inject]
    void Initialise(ICameraService cameraService) =>
        cameraService.GetActiveUICameraObservable(CameraLayers.UI).Subscribe(_ => shouldUpdate = true).AddTo(this);
}
