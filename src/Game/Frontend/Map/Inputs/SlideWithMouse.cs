using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Drags the point that the map's camera follows across the ground, and lets it coast afterwards.</summary>
public sealed class SlideWithMouse : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    const float RestingSpeedSquared = 0.01f;

    public Camera? viewCamera;
    public Transform? followTransform;
    public float inertiaSmoothTime = 0.9f;

    /// <summary>The size of the ground that the view may cover, along x and z.</summary>
    public Vector2 extents = new(5000);

    /// <summary>The greatest height of the view, for a width of 1, that is kept on this ground. The rest may lie beyond it.</summary>
    public float tallestView = float.PositiveInfinity;

    readonly LatestRun glide = new();
    readonly Subject<Unit> dragStarts = new();
    readonly Subject<Vector3> positions = new();

    /// <summary>The point of the ground that is held under the pointer, during a drag.</summary>
    Vector3? grabbed;

    /// <summary>In units for each frame.</summary>
    Vector3 velocity;
    Vector3 slowing;

    public bool CanMove
    {
        get;
        set
        {
            field = value;
            if (!value)
                grabbed = null;
        }
    }

    public IObservable<Unit> OnBeginDragSubject => dragStarts;
    public IObservable<Vector3> OnPositionPositionChange => positions;

    bool Accepts => CanMove && Pointers.TouchCount <= 1 && CanvasGroup.AllowsInteraction(this);

    public Vector3 GetPosition() => followTransform?.Position ?? Vector3.Zero;

    public void SetWorldPosition(Vector3 position)
    {
        MoveTo(position);
        velocity = Vector3.Zero;
    }

    /// <summary>Applies the bounds again, as after the view has changed its size.</summary>
    public void RefreshPosition() => MoveTo(GetPosition() with { Y = 0 });

    /// <summary>Tells at once where it leads, and nothing on the way: the player may leave before it is over.</summary>
    public Task AnimateToPosition(Vector3 target, EasingUtils.CurveParams curve)
    {
        var start = GetPosition();
        positions.OnNext(target);
        return EasingUtils.Ease(
            curve,
            progress => SetWorldPosition(Maths.Lerp(start, target, progress)),
            glide.Begin(),
            onComplete: CancelMovement
        );
    }

    public void CancelMovement() => glide.Cancel();

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!Accepts)
            return;

        dragStarts.OnNext(Unit.Default);
        CancelMovement();
        grabbed = GroundUnder(pointer, GetPosition().Y);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!Accepts || grabbed is not { } held)
            return;

        CancelMovement();
        if (GroundUnder(pointer, held.Y) is not { } hit)
            return;
        if (pointer.HasLostGrip)
            grabbed = held = hit;

        (velocity, slowing) = (held - hit, Vector3.Zero);
        MoveTo(GetPosition() + velocity);
    }

    public void OnEndDrag(PointerEvent pointer) => grabbed = null;

    protected override void OnUpdate()
    {
        if (grabbed is null && velocity != Vector3.Zero)
            Coast();

        // The bounds change with the view, which may still be on its way.
        RefreshPosition();
    }

    protected override void OnDestroyed() => CancelMovement();

    static Vector2 GroundAt(Camera camera, float x, float y)
    {
        var ray = camera.ViewportPointToRay(new(x, y));
        return (ray.HitGround() ?? ray.Origin).XZ;
    }

    Vector3? GroundUnder(PointerEvent pointer, float height) =>
        viewCamera?.ScreenPointToRay(pointer.Position).HitGround(height);

    void Coast()
    {
        velocity = Maths.SmoothDamp(velocity, Vector3.Zero, ref slowing, inertiaSmoothTime, Time.Delta);
        MoveTo(GetPosition() + velocity);
        if (velocity.LengthSquared() < RestingSpeedSquared)
            velocity = Vector3.Zero;
    }

    void MoveTo(Vector3 position)
    {
        var inside = Bound(position);
        if (!followTransform.Exists() || followTransform.Position == inside)
            return;

        followTransform.Position = inside;
        if (!glide.IsRunning)
            positions.OnNext(inside);
    }

    Vector3 Bound(Vector3 position)
    {
        var (centre, size) = GetBounds();
        var inside = Vector2.Clamp(position.XZ, centre - size / 2, centre + size / 2);
        return new(inside.X, position.Y, inside.Y);
    }

    /// <summary>Where the followed point may be for the view to stay within the extents.</summary>
    (Vector2 Centre, Vector2 Size) GetBounds()
    {
        if (!viewCamera.Exists())
            return (Vector2.Zero, extents);

        var (low, high) = (GroundAt(viewCamera, 0, 0), GroundAt(viewCamera, 1, 1));
        var middle = (low + high + GroundAt(viewCamera, 0, 1) + GroundAt(viewCamera, 1, 0)) / 4;
        var view = Vector2.Abs(high - low);
        view.Y = MathF.Min(view.Y, view.X * tallestView);
        return (viewCamera.Transform.Position.XZ - middle, Vector2.Max(extents - view, Vector2.Zero));
    }
}
