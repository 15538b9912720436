using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Dragging, as the tiles of the collection and the cards of a deck share it.</summary>
static class CollectionDragging
{
    public static void UseUICamera(this DragFollower follower, ICameraService cameraService) =>
        follower
            .draggableElement?.Dragging.Where(dragging => dragging)
            .Subscribe(_ => follower.WorldCamera = cameraService.GetActiveUICamera(CameraLayers.UI))
            .AddTo(follower);

    /// <summary>A card that cannot be picked up leaves the drag to the list that holds it.</summary>
    public static void AllowDrag(this DragFollower follower, bool allow)
    {
        follower.Enabled = allow;
        follower.draggableElement?.Enabled = allow;
    }
}
