namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Slides a picked-up object under the pointer, on a plane through the place where it was picked up.</summary>
public sealed class DragFollower : Component
{
    /// <summary>Half a card's width, as a share of the screen's width in a tall window, and of its height in a wide one.</summary>
    const float TallMargin = 0.09f;
    const float WideMargin = 0.053f;

    public DraggableElement? draggableElement;
    public Vector3 movementNormal = Vector3.Up;
    public Vector3 movementPlaneOffset = new(0, 0.15f, 0);
    public Vector3 anchorPosition;

    readonly SerialDisposable following = new();
    Vector3? startingPosition;
    bool dragging;

    public Camera? WorldCamera { get; set; }
    public Vector3 LastDragPosition { get; set; }

    /// <summary>What the plane is measured from; the parent unless set.</summary>
    public Transform? BaseTransform
    {
        get => field ?? Transform.Parent;
        set;
    }

    public void ResetToPosition(Vector3 localPosition) => Transform.LocalPosition = localPosition;

    /// <summary>Leaves the object where it is when the drag ends.</summary>
    public void ClearStartPosition() => startingPosition = null;

    protected override void OnEnabled() => following.Disposable = draggableElement?.DragState.Subscribe(Follow);

    protected override void OnDisabled()
    {
        following.Disposable = null;
        ResetFollow();
    }

    void Follow(PointerEvent? pointer)
    {
        if (draggableElement?.DisableDragAction != false)
            return;

        if (pointer is null)
        {
            ResetFollow();
            return;
        }

        if (!dragging)
            (startingPosition, dragging) = (Transform.LocalPosition, true);
        if (WorldCamera is not null && startingPosition is { } start)
            MoveUnder(WorldCamera.ScreenPointToRay(InView(pointer.Position)), start);
    }

    /// <summary>At the screen's sides, what the pointer holds would be cut off.</summary>
    static Vector2 InView(Vector2 position)
    {
        var margin = MathF.Min(TallMargin * Screen.Width, WideMargin * Screen.Height);
        return position with { X = Math.Clamp(position.X, margin, Screen.Width - margin) };
    }

    void MoveUnder(Ray ray, Vector3 start)
    {
        var plane = Plane.Through(
            (BaseTransform?.Position ?? Vector3.Zero) + start + movementPlaneOffset,
            movementNormal
        );
        if (ray.Hits(plane, out var distance))
            Transform.Position = LastDragPosition = ray.GetPoint(distance) + anchorPosition;
    }

    void ResetFollow()
    {
        if (dragging && startingPosition is { } start)
            Transform.LocalPosition = start;
        (startingPosition, dragging) = (null, false);
    }
}
