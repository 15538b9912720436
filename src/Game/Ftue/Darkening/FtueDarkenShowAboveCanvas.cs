using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Lifts the canvas on its object by sorting it just above the darkening.</summary>
public sealed class FtueDarkenShowAboveCanvas : BaseFtueDarkenShowAbove
{
    (int Layer, string SortingLayer, int Order, bool OverridesSorting)? defaults;
    Camera? defaultCamera;

    Canvas Canvas => field ??= this.GetOrAdd<Canvas>();
    bool IsOnAnotherCamera => Canvas.Mode == RenderMode.Camera && Canvas.WorldCamera != Overlay?.OverlayCamera;

    protected override void EnableRendering(IFtueDarkenOverlay overlay)
    {
        defaults ??= (SceneObject.Layer, Canvas.SortingLayer, Canvas.SortingOrder, Canvas.OverrideSorting);
        SceneObject.Layer = ShowAboveLayer;
        Canvas.OverrideSorting = true;
        (Canvas.SortingLayer, Canvas.SortingOrder) = overlay.GetSortingLayer();
        if (IsOnAnotherCamera)
        {
            defaultCamera = Canvas.WorldCamera;
            MoveRoot(overlay.OverlayCamera, lifted: true);
        }
    }

    protected override void DisableRendering()
    {
        if (defaults is not { } recorded)
            return;

        (SceneObject.Layer, Canvas.SortingLayer, Canvas.SortingOrder, Canvas.OverrideSorting) = recorded;

        // Of several canvases lifted under one root, only the one that moved the root knows where it came from.
        if (defaultCamera != null)
            MoveRoot(defaultCamera, lifted: false);
        defaultCamera = null;
    }

    protected override void OnLateUpdate()
    {
        if (!IsActive || Overlay == null || !IsOnAnotherCamera)
            return;

        GameLogger.Info(
            "The canvas camera for showing above the ftue darkness was incorrect so has been set during Update()"
        );
        DisableRendering();
        EnableRendering(Overlay);
    }

    void MoveRoot(Camera camera, bool lifted)
    {
        Canvas.Root.WorldCamera = camera;
        Canvas.Root.GetComponent<CanvasCamera>()?.Enabled = !lifted;
    }
}
