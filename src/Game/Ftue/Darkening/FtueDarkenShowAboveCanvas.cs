using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Lifts the canvas on its object by sorting it just above the darkening.</summary>
public sealed class FtueDarkenShowAboveCanvas : BaseFtueDarkenShowAbove
{
    (int Layer, string SortingLayer, int Order, bool OverridesSorting)? defaults;
    (SortingGroup Group, string Layer)? liftedGroup;
    Camera? defaultCamera;

    Canvas Canvas => field ??= this.GetOrAdd<Canvas>();
    bool IsOnAnotherCamera => Canvas.Mode == RenderMode.Camera && Canvas.WorldCamera != Overlay?.OverlayCamera;

    protected override void EnableRendering(IFtueDarkenOverlay overlay)
    {
        defaults ??= (SceneObject.Layer, Canvas.SortingLayer, Canvas.SortingOrder, Canvas.OverrideSorting);
        SceneObject.Layer = ShowAboveLayer;
        Canvas.OverrideSorting = true;
        (Canvas.SortingLayer, Canvas.SortingOrder) = overlay.GetSortingLayer();
        LiftOutermostGroup(overlay.GetSortingLayer().Layer);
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
        liftedGroup?.Group.SortingLayer = liftedGroup.Value.Layer;
        liftedGroup = null;

        // Of several canvases lifted under one root, only the one that moved the root knows where it came from.
        if (defaultCamera is not null)
            MoveRoot(defaultCamera, lifted: false);
        defaultCamera = null;
    }

    protected override void OnLateUpdate()
    {
        if (!IsActive || Overlay is null)
            return;

        // A card puts itself back on its usual layer with every new model.
        SceneObject.Layer = ShowAboveLayer;
        if (!IsOnAnotherCamera)
            return;

        GameLogger.Info(
            "The canvas camera for showing above the ftue darkness was incorrect so has been set during Update()"
        );
        DisableRendering();
        EnableRendering(Overlay);
    }

    // Among 3D objects a canvas sorts as its outermost group does.
    void LiftOutermostGroup(string layer)
    {
        for (var node = Transform; node is not null; node = node.Parent)
            if (node.GetComponent<SortingGroup>() is { } group)
                liftedGroup = (group, group.SortingLayer);
        liftedGroup?.Group.SortingLayer = layer;
    }

    void MoveRoot(Camera camera, bool lifted)
    {
        Canvas.Root.WorldCamera = camera;
        Canvas.Root.GetComponent<CanvasCamera>()?.Enabled = !lifted;
    }
}
