/*
 * Turns drags of a scroll view into movement over a square of ground reaching mapExtents either
 * side of the origin. The scroll view's normalised position is the state that drags, glides and
 * direct placement all write, and its changes move transformToMove. Glides take their token from
 * one LatestRun, so a drag, a placement or destruction can stop them. OnLateUpdate refits the drag
 * speed to the camera's view.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Pans a square map by way of a scroll view, whose position it maps onto the ground.</summary>
public sealed class PanningInput : ScrollRectDragMultiplied
{
    public Transform? transformToMove;

    /// <summary>Has the rotation of the map's square.</summary>
    public Transform? mapTransform;
    public float mapExtents = 10_000;
    public Camera? viewCamera;
    public float scrollFactorMultiplier = 1;

    readonly LatestRun glide = new();
    readonly Subject<Unit> dragStarts = new();

    /// <summary>
    /// Starts out false, so drags are refused until it is set. Setting false also ends a drag in
    /// hand, with a left button event made up for the purpose.
    /// </summary>
    public bool CanMove
    {
        get;
        set
        {
            field = value;
            if (!value)
                OnEndDrag(new() { Button = PointerButton.Left });
        }
    }

    public IObservable<Unit> OnBeginDragSubject => dragStarts;

    public Vector3 GetPosition() => ToWorld(NormalisedPosition);

    public void SetWorldPosition(Vector3 position)
    {
        CancelMovement();
        NormalisedPosition = WorldPositionToNormalisedPosition(position, undoRotation: true);
    }

    public Task AnimateToPosition(Vector3 target, EasingUtils.CurveParams curve)
    {
        var (start, end) = (NormalisedPosition, WorldPositionToNormalisedPosition(target, undoRotation: true));
        return EasingUtils.Ease(
            curve,
            progress => NormalisedPosition = Maths.Lerp(start, end, progress),
            glide.Begin()
        );
    }

    public void CancelMovement() => glide.Cancel();

    public Vector2 WorldPositionToNormalisedPosition(Vector3 position, bool undoRotation)
    {
        if (mapExtents == 0)
            return Vector2.Zero;
        if (undoRotation && mapTransform.Exists())
            position = Quaternion.Inverse(mapTransform.Rotation) * position;
        // The axes run backwards: with extents of 10,000, x = 5,000 gives (10,000 - 5,000) /
        // 20,000 = 0.25, and ToWorld turns 0.25 back into 5,000. Places outside the square are
        // clamped to its edge.
        return Vector2.Clamp((new Vector2(mapExtents) - position.XZ) / (2 * mapExtents), Vector2.Zero, Vector2.One);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        if (!Accepts(pointer))
            return;

        dragStarts.OnNext(Unit.Default);
        CancelMovement();
        base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (!Accepts(pointer))
            return;

        // A glide may have begun since the drag did, and would pull the position away from the
        // finger.
        CancelMovement();
        base.OnDrag(pointer);
    }

    /// <summary>The wheel zooms the map, so it must not pan it too.</summary>
    public override void OnScroll(PointerEvent pointer) { }

    protected override void OnStart()
    {
        base.OnStart();
        ValueChanged.Subscribe(position => transformToMove?.Position = ToWorld(position)).AddTo(this);
        Content?.SizeDelta = new(mapExtents);
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (!viewCamera.Exists())
            return;

        // The map keeps pace with the finger at every zoom.
        var left = viewCamera.ViewportPointToRay(new(0, 0.5f)).HitGround() ?? Vector3.Zero;
        var right = viewCamera.ViewportPointToRay(new(1, 0.5f)).HitGround() ?? Vector3.Zero;
        // A view 2,000 wide on extents of 10,000 gives 0.2 before the multiplier.
        ScrollFactor = new(scrollFactorMultiplier * Vector3.Distance(left, right) / mapExtents);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CancelMovement();
    }

    bool Accepts(PointerEvent pointer) => CanMove && pointer.Button == PointerButton.Left && Pointers.TouchCount <= 1;

    Vector3 ToWorld(Vector2 normalised) => new Vector3(1 - 2 * normalised.X, 0, 1 - 2 * normalised.Y) * mapExtents;
}
