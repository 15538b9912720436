/*
 * Writes the edges of a window into a material, following the area that the focus service reports
 * for the id while the component is enabled. With an id it works on a temporary copy of the
 * material, made in OnCreated and destroyed with the component, so that the window doesn't show up
 * on other users of the shared one. Without an id it resets the window on the shared material to
 * an empty area.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>How much of the screen around a focused element stays uncovered.</summary>
public enum CutoutType
{
    Square,
    FromBottom,
}

/// <summary>Cuts a window around a focused element into the image beside it.</summary>
public sealed class FtuePopupBackgroundController : Component
{
    public string id = "";
    public CutoutType cutoutType;
    public Material? material;

    readonly SerialDisposable following = new();

    [Inject(Optional = true)]
    UIFocusService? uiFocusService = null;

    Material? temporary;

    protected override void OnCreated()
    {
        if (material is not null && id != "")
            temporary = new Material(material) { Name = material.Name + " (temporary)" };
        this.GetComponent<Image>()?.Material = temporary ?? material;
    }

    protected override void OnEnabled()
    {
        if (id == "")
            CutOut(default);
        else
            following.Disposable = uiFocusService?.GetObservable(id).Select(Widened).Subscribe(CutOut);
    }

    protected override void OnDisabled() => following.Disposable = null;

    protected override void OnDestroyed() => temporary?.Destroy();

    /// <summary>
    /// FromBottom opens the full width from 0 up to the far edge of the focus: Y 0.3 and height 0.2
    /// give a window from 0 to 0.5.
    /// </summary>
    Rect Widened(Rect focus) => cutoutType == CutoutType.FromBottom ? new(0, 0, 1, focus.Y + focus.Height) : focus;

    void CutOut(Rect area) =>
        (temporary ?? material)
            ?.With("_MinX", area.X)
            .With("_MinY", area.Y)
            .With("_MaxX", area.X + area.Width)
            .With("_MaxY", area.Y + area.Height);
}
