namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Darkens the screen, apart from the objects that the tutorial wants seen.</summary>
public interface IFtueDarkenOverlay
{
    Camera OverlayCamera { get; }

    /// <summary>Where lifted interface elements are put.</summary>
    Canvas OverlayCanvas { get; }
    IObservable<bool> IsShowing { get; }

    /// <summary>The ids that stay above the darkening.</summary>
    IObservable<IReadOnlyList<string>> VisibleMeshIds { get; }

    IDisposable SetAsDarkeningCamera(Camera camera, IReadOnlyList<string>? specificIds = null);
    IDisposable SetAsDarkeningCanvas(CanvasScaler scaler);
    IDisposable SetActive();
    void SetVisibleObjects(IEnumerable<string>? ids);

    /// <summary>The sorting that puts a canvas just above the darkening.</summary>
    (string Layer, int Order) GetSortingLayer();
}
