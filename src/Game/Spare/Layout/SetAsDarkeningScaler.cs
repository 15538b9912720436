namespace QuillmoorGames.Velk.Game.Ftue;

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
