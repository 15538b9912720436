/*
 * On enable it asks the camera service for a stream of cameras for the chosen selection type and
 * layers, and Attach writes each one that arrives to the canvas. Disabling does not end the
 * subscription; the next enable or destruction does.
 */
namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Keeps the root canvas beside it on the camera that the camera service chooses for it.</summary>
public sealed class CanvasCamera : Component
{
    public CameraSelectionType cameraSelectionType;
    public CameraLayers layer;
    public List<CameraLayers> backupLayers = [];
    public float planeDistance = 100;

    /// <summary>Left blank, the canvas keeps its own sorting layer.</summary>
    public string? sortingLayerName;

    [Inject]
    ICameraService cameraService = null!;

    readonly CompositeDisposable disposables = [];

    protected override void OnEnabled()
    {
        // Without this, a second enable would leave two subscriptions writing to the same canvas.
        // Clear keeps the container usable, whereas after Dispose it would dispose whatever is
        // added.
        disposables.Clear();
        if (this.GetComponent<Canvas>() is not { IsRoot: true } canvas)
            return;

        cameraService
            .GetActiveUICameraObservable(cameraSelectionType, [layer, .. backupLayers])
            .Subscribe(camera => Attach(canvas, camera))
            .AddTo(disposables);
        if (canvas.Mode == RenderMode.Overlay)
            EngineLog.Error("Camera canvas does not work with overlay canvases");
    }

    protected override void OnDestroyed() => disposables.Dispose();

    void Attach(Canvas canvas, Camera? camera)
    {
        canvas.WorldCamera = camera;
        if (!string.IsNullOrEmpty(sortingLayerName))
            canvas.SortingLayer = sortingLayerName;
        if (canvas.Mode == RenderMode.Camera)
            canvas.PlaneDistance = planeDistance;
    }
}
