/*
 * Switches off the enabled cameras stacked below this overlay after a delay, and switches the same
 * ones back on in Deactivate. The shared list records only cameras that were enabled, so others
 * stay off.
 */
namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Spares the drawing of the overlays beneath this one, while it covers them.</summary>
public sealed class DisablePreviousOverlayCameras : Component
{
    public float delaySeconds;

    [Inject]
    ICameraService cameraService = null!;

    readonly List<Camera> camerasToDeactivate = [];

    public Camera? Camera => this.GetComponent<AddOverlayCamera>()?.Camera;

    public void Activate() => DisableAfterDelay().Forget();

    public void Deactivate()
    {
        SetEnabled(true);
        // Emptying the list also disarms a delay still running, whose SetEnabled(false) then finds
        // no cameras.
        camerasToDeactivate.Clear();
    }

    async Task DisableAfterDelay()
    {
        camerasToDeactivate.Clear();
        camerasToDeactivate.AddRange(
            cameraService.GetBaseCamera().Stack.TakeWhile(camera => camera != Camera).Where(camera => camera.Enabled)
        );
        await Wait.Seconds(delaySeconds);
        SetEnabled(false);
    }

    void SetEnabled(bool enabled)
    {
        foreach (var camera in camerasToDeactivate)
            camera.Enabled = enabled;
    }
}
