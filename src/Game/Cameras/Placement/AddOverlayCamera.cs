namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Keeps the camera beside it in the base camera's stack while it is enabled.</summary>
public sealed class AddOverlayCamera : Component
{
    public int priority;

    [Inject]
    ICameraService? cameraService = null;

    public Camera? Camera { get; private set; }

    /// <summary>A higher priority draws on top. A change takes effect at once.</summary>
    public int Priority
    {
        get => priority;
        set
        {
            if (priority == value)
                return;

            priority = value;
            OnValuesUpdated();
        }
    }

    public void OnValuesUpdated()
    {
        OnDisabled();
        OnEnabled();
    }

    protected override void OnEnabled()
    {
        Camera = this.GetComponent<Camera>();
        if (!Camera.Exists())
            return;

        Camera.IsOverlay = true;
        cameraService?.AddOverlayCamera(Camera, priority);
    }

    protected override void OnDisabled()
    {
        if (Camera.Exists())
            cameraService?.RemoveOverlayCamera(Camera);
    }
}
