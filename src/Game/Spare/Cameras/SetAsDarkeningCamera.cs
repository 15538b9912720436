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
