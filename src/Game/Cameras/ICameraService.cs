namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>The layers of the interface that a camera can be registered to draw.</summary>
public enum CameraLayers
{
    UI,
    Game,
    FullscreenCard,
    FullscreenUI,
    FtuePopups,
}

/// <summary>How a canvas chooses its camera.</summary>
public enum CameraSelectionType
{
    SelectedLayer,
    HighestOverlay,
    BaseCamera,
}

/// <summary>Knows the base camera, the overlays stacked on it, and the camera that draws each layer of the interface.</summary>
public interface ICameraService
{
    /// <summary>The injection id of the entry scene's camera, which is the base camera while no other is.</summary>
    const string DefaultUICameraId = "DefaultUICamera";

    IObservable<Camera?> GetActiveUICameraObservable(CameraLayers layer);

    IObservable<Camera?> GetActiveUICameraObservable(CameraSelectionType cameraSelectionType, CameraLayers layer);

    /// <summary>The camera to use, now and after each change. Earlier layers are preferred to later ones.</summary>
    IObservable<Camera?> GetActiveUICameraObservable(
        CameraSelectionType cameraSelectionType,
        IReadOnlyList<CameraLayers> layers
    );

    Camera GetActiveUICamera(CameraLayers layer);

    Camera GetBaseCamera();

    /// <summary>The first registered camera that draws an object layer, or else the base camera.</summary>
    Camera GetActiveUICameraForLayerIndex(int layerIdx);

    void ActivateUICamera(Camera camera, CameraLayers layer);

    void DeactivateUICamera(Camera camera);

    void DeactivateUICamera(Camera camera, CameraLayers layer);

    /// <summary>Makes a camera the base camera, and carries the overlays over to it.</summary>
    void ActivateBaseCamera(Camera camera);

    void DeactivateBaseCamera(Camera camera);

    /// <summary>Stacks a camera over those of lower or equal priority. Without a priority it keeps its last.</summary>
    void AddOverlayCamera(Camera? camera, int? priority = null);

    void RemoveOverlayCamera(Camera camera);

    /// <summary>Switches every stacked camera off until the result is disposed.</summary>
    IDisposable EnableManualCameraControl();
}
