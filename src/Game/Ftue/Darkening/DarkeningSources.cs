namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Has the darkening copy the camera beside it while it is enabled.</summary>
public sealed class SetAsDarkeningCamera : Component
{
    /// <summary>Left empty, the camera serves every id that has no other.</summary>
    public List<string> specificIds = [];

    readonly SerialDisposable registration = new();

    [Inject]
    IFtueDarkenOverlay ftueDarkenOverlay = null!;

    protected override void OnEnabled()
    {
        if (this.GetComponent<Camera>() is { } camera)
            registration.Disposable = ftueDarkenOverlay.SetAsDarkeningCamera(camera, specificIds);
    }

    protected override void OnDisabled() => registration.Disposable = null;
}

/// <summary>Has the darkening copy the canvas scaler beside it while it is enabled.</summary>
public sealed class SetAsDarkeningScaler : Component
{
    readonly SerialDisposable registration = new();

    [Inject]
    IFtueDarkenOverlay ftueDarkenOverlay = null!;

    protected override void OnEnabled()
    {
        if (this.GetComponent<CanvasScaler>() is { } scaler)
            registration.Disposable = ftueDarkenOverlay.SetAsDarkeningCanvas(scaler);
    }

    protected override void OnDisabled() => registration.Disposable = null;
}
