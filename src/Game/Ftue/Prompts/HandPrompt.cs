/*
 * Holds the pointer and sounds that the hands share, and converts positions for them.
 * ScreenPointOf turns a target into a screen point, and Under turns a screen point into a world
 * position in the pointer's parent area.
 */
using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>A hand that shows the player what to do.</summary>
public abstract class HandPrompt : Component
{
    public RectTransform pointer = null!;
    public TimelinePlayer? playableDirector;
    public SoundEvent? appearAudio;
    public SoundEvent? disappearAudio;
    public SoundEvent? actionSuccessAudio;

    [Inject]
    ICameraService cameraService = null!;

    public void ActionSuccess() => actionSuccessAudio?.Post(this);

    /// <summary>Puts the hand on a point of the screen.</summary>
    public void JumpTo(Vector2 screenPoint) => pointer.Position = Under(screenPoint);

    protected Vector2 ScreenPointOf(Vector3 world) =>
        cameraService.GetActiveUICamera(CameraLayers.Game).WorldToScreenPoint(world).XY;

    /// <summary>
    /// Only elements on a screen canvas use the centre of their rectangle; world canvases and plain
    /// transforms go through the game camera.
    /// </summary>
    protected Vector2 ScreenPointOf(Transform target) =>
        target is RectTransform rect && rect.GetComponentInParent<Canvas>() is { Mode: not RenderMode.World }
            ? rect.ScreenRect().Centre
            : ScreenPointOf(target.Position);

    /// <summary>
    /// Falls back to the pointer's own position, so a failed conversion leaves the hand in place.
    /// </summary>
    protected Vector3 Under(Vector2 screenPoint) =>
        pointer.Parent is RectTransform area && area.ScreenToWorld(screenPoint, area.CanvasCamera(), out var world)
            ? world
            : pointer.Position;
}
