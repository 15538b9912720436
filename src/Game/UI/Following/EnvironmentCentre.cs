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
