using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Tells the interface where on screen the middle of the match environment is.</summary>
public sealed class EnvironmentCentre : Component
{
    /// <summary>Without it, this object's own position is the centre.</summary>
    public Renderer? meshRenderer;

    Camera? gameCamera;

    public Vector2 GetPositionOnRectTransform(RectTransform rect)
    {
        if (!gameCamera.Exists())
            return Vector2.Zero;

        var screen = RectGeometry.WorldToScreen(meshRenderer?.Bounds.Centre ?? Transform.Position, gameCamera);
        return rect.ScreenToLocal(screen, rect.CanvasCamera(), out var local) ? local : Vector2.Zero;
    }

    [Inject]
    void Initialise(ICameraService cameraService) =>
        cameraService
            .GetActiveUICameraObservable(CameraLayers.Game)
            .Subscribe(camera => gameCamera = camera)
            .AddTo(this);
}

/// <summary>Places its rect over the middle of the match environment.</summary>
public sealed class PositionAtEnvironmentCentre : RectController
{
    public bool centreX;
    public bool centreY;

    [Inject(Optional = true)]
    EnvironmentCentre? environmentCentre = null;

    public override void ApplyLayout(Axis axis)
    {
        if (environmentCentre == null || ParentRect is not { } parent || !(axis == Axis.Horizontal ? centreX : centreY))
            return;

        var centre = environmentCentre.GetPositionOnRectTransform(parent);
        RectTransform.AnchoredPosition = RectTransform.AnchoredPosition.WithElement((int)axis, centre[(int)axis]);
    }
}
