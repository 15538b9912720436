/*
 * Tracks which camera draws each interface layer and which camera is the base, and answers both as
 * direct lookups and as observables. Registering or unregistering changes one shared dictionary in
 * place and publishes that same instance again, so subscribers recompute their camera. Lookups
 * that find nothing fall back to the base camera, and from there to the injected default.
 */
namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>The application's registry of cameras.</summary>
public sealed partial class CameraService : ICameraService, IDisposable
{
    [Inject(Id = ICameraService.DefaultUICameraId)]
    Camera defaultUICamera = null!;

    /// <summary>
    /// Keeps the order of registration, which decides the winner in GetActiveUICameraForLayerIndex.
    /// Replacing a layer's camera keeps that layer's position.
    /// </summary>
    readonly BehaviorSubject<OrderedDictionary<CameraLayers, Camera>> cameraLayers = new([]);
    readonly ReactiveProperty<Camera?> baseCamera = new();
    readonly CompositeDisposable disposables = [];

    OrderedDictionary<CameraLayers, Camera> Layers => cameraLayers.Value;

    public IObservable<Camera?> GetActiveUICameraObservable(CameraLayers layer) =>
        GetActiveUICameraObservable(CameraSelectionType.SelectedLayer, layer);

    public IObservable<Camera?> GetActiveUICameraObservable(
        CameraSelectionType cameraSelectionType,
        CameraLayers layer
    ) => GetActiveUICameraObservable(cameraSelectionType, [layer]);

    /// <summary>
    /// HighestOverlay searches the stack from its end, where the highest priority sits, and accepts
    /// only cameras registered for some layer. With none, it gives the registered base, which is
    /// null while the default stands in. The last arm likewise passes on that null, whereas
    /// SelectedLayer resolves to the default.
    /// </summary>
    public IObservable<Camera?> GetActiveUICameraObservable(
        CameraSelectionType cameraSelectionType,
        IReadOnlyList<CameraLayers> layers
    ) =>
        cameraSelectionType switch
        {
            CameraSelectionType.SelectedLayer => cameraLayers.Select(_ => CameraOfFirst([.. layers])),
            CameraSelectionType.HighestOverlay => cameraLayers.CombineLatest(
                cameraStackSubject,
                baseCamera,
                (map, stack, registered) => stack.FindLast(map.ContainsValue) ?? registered
            ),
            _ => baseCamera,
        };

    public Camera GetActiveUICamera(CameraLayers layer) => CameraOfFirst([layer]);

    public Camera GetBaseCamera() => baseCamera.Value.OrNull() ?? defaultUICamera;

    public Camera GetActiveUICameraForLayerIndex(int layerIdx) =>
        Layers.Values.FirstOrDefault(camera => camera.Sees(layerIdx)) ?? GetBaseCamera();

    public void ActivateUICamera(Camera camera, CameraLayers layer)
    {
        // Registering the same camera again publishes nothing.
        if (Layers.GetValueOrDefault(layer) == camera)
            return;

        Layers[layer] = camera;
        cameraLayers.OnNext(Layers);
    }

    /// <summary>
    /// The keys are copied because Unregister removes entries while it loops.
    /// </summary>
    public void DeactivateUICamera(Camera camera) => Unregister(camera, [.. Layers.Keys]);

    public void DeactivateUICamera(Camera camera, CameraLayers layer) => Unregister(camera, [layer]);

    public void Dispose() => disposables.Clear();

    [Inject]
    void Initialise() => manualControlSubject.Subscribe(OnManualControlChanged).AddTo(disposables);

    Camera CameraOfFirst(ReadOnlySpan<CameraLayers> layers)
    {
        foreach (var layer in layers)
        {
            // The first registered layer settles the result: for Game then UI with only UI
            // registered, UI's camera is returned. If the camera found no longer exists, the
            // default is used and later layers are not tried.
            if (Layers.TryGetValue(layer, out var camera))
                return camera.OrNull() ?? defaultUICamera;
        }
        return GetBaseCamera();
    }

    void Unregister(Camera camera, ReadOnlySpan<CameraLayers> layers)
    {
        var changed = false;
        // A layer is removed only while it still belongs to this camera, so a late call cannot
        // evict a replacement. However many layers go, subscribers are told once, after the loop.
        foreach (var layer in layers)
            changed |= Layers.GetValueOrDefault(layer) == camera && Layers.Remove(layer);
        if (changed)
            cameraLayers.OnNext(Layers);
    }
}
