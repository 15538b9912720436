namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Makes the camera beside it the base camera while it is enabled.</summary>
public sealed class SetAsBaseCamera : Component
{
    [Inject]
    ICameraService cameraService = null!;

    Camera? camera;

    protected override void OnEnabled()
    {
        camera = this.GetComponent<Camera>();
        if (camera is not null)
            cameraService.ActivateBaseCamera(camera);
    }

    protected override void OnDisabled()
    {
        if (camera.Exists())
            cameraService.DeactivateBaseCamera(camera);
    }
}
