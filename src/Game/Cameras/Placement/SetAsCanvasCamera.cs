namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Registers the camera beside it for a layer of the interface while it is enabled.</summary>
public sealed class SetAsCanvasCamera : Component
{
    public CameraLayers layer;

    [Inject]
    ICameraService cameraService = null!;

    Camera? camera;

    protected override void OnEnabled()
    {
        camera = this.GetComponent<Camera>();
        if (camera is not null)
            cameraService.ActivateUICamera(camera, layer);
    }

    protected override void OnDisabled()
    {
        if (camera.Exists())
            cameraService.DeactivateUICamera(camera, layer);
    }
}
