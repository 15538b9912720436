/*
 * Lets the user turn an object by dragging and, if moveToClick is on, send it to a clicked point.
 * A press cancels the running rotation, OnDrag turns the object within its limits, and OnEndDrag
 * starts a run that coasts and later idles. The drag field holds the latest event of the drag in
 * progress, and clicks, idle turning and loss of interaction consult it. Turning and moving have
 * separate runs, so cancelling one leaves the other going.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.CardViewer;

/// <summary>Turns an object by dragging. Let go, it coasts to a stop facing front or back, and later turns by itself.</summary>
public sealed partial class DragRotator
    : Component,
        IPotentialDragHandler,
        IBeginDragHandler,
        IDragHandler,
        IEndDragHandler,
        IPointerClickHandler,
        ICanvasGroupListener
{
    public Transform? rotatingObject;
    public bool autoRotate = true;
    public float autoRotateWaitTime = 2;
    public float autoRotateSpeed = -20;
    public EasingUtils.CurveParams rotateCurve = new();
    public RotateType autoRotateType;

    /// <summary>Degrees turned by a drag across the whole screen.</summary>
    public float dragRotateSpeedModifier = -50;
    public float dragMaxSpeed = 1440;
    public float dragDeceleration = 360;
    public bool snapToFront = true;
    public bool undoXRotation = true;

    /// <summary>How far a horizontal drag may turn it, in degrees from angle 0.</summary>
    public float xRotLimit = 80;
    /// <summary>
    /// For either limit, zero or less holds the angle at 0 and does not lift the limit.
    /// </summary>
    public float yRotLimit = 80;
    /// <summary>
    /// When off, a release counts as speed 0, but snapping and the undoing of the tilt still apply.
    /// </summary>
    public bool rotateToStopEnabled = true;
    public bool moveToClick;

    /// <summary>The axis along which a click does not move it.</summary>
    public Axes lockedAxis = Axes.Y;
    public EasingUtils.CurveParams moveCurve = new();

    /// <summary>The axis about which horizontal drags turn it.</summary>
    public Axes xAxisMapping = Axes.Y;
    public Axes yAxisMapping = Axes.X;

    readonly LatestRun rotation = new();
    readonly LatestRun movement = new();
    readonly Subject<Unit> clicks = new();
    readonly ReactiveProperty<bool> rotating = new(false);
    PointerEvent? drag;
    /// <summary>
    /// The angles at the start, which coasting treats as the front and as the untilted pose.
    /// </summary>
    Vector3 startingRotation;

    /// <summary>How the object turns by itself: round and round, or to and fro.</summary>
    public enum RotateType
    {
        Full,
        Half,
    }

    /// <summary>One of the three axes. Any other value selects none.</summary>
    public enum Axes
    {
        None = 0,
        X = 1,
        Y = 2,
        Z = 4,
    }

    /// <summary>A click that did not end a drag.</summary>
    public IObservable<Unit> OnClick => clicks;
    public IObservable<bool> Rotating => rotating;

    bool AllowsInteraction => CanvasGroup.AllowsInteraction(this);

    public void OnPotentialDrag(PointerEvent pointer) => rotation.Cancel();

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!AllowsInteraction)
            return;

        rotation.Cancel();
        drag = pointer;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!AllowsInteraction)
            return;

        // Kept current so that OnCanvasGroupChanged can end the drag with the latest event.
        drag = pointer;
        if (!rotatingObject.Exists())
            return;

        rotating.Value = true;
        var speed = GetDragSpeed(pointer);
        // The second turn builds on the result of the first, so one assignment applies both.
        var angles = Turn(rotatingObject.LocalEulerAngles, xAxisMapping, xRotLimit, speed.X);
        rotatingObject.LocalEulerAngles = Turn(angles, yAxisMapping, yRotLimit, speed.Y);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        drag = null;
        // Only the horizontal speed carries on into the coasting. The token comes from rotation,
        // so the next press can stop the run.
        CoastAndIdle(rotateToStopEnabled ? GetDragSpeed(pointer).X : 0, rotation.Begin()).Forget();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (moveToClick && !pointer.IsDragging && rotatingObject.Exists())
            MoveTo(rotatingObject, pointer.Hit);
        if (drag is null && AllowsInteraction)
            clicks.OnNext(Unit.Default);
    }

    public void OnCanvasGroupChanged()
    {
        // Losing interaction in mid-drag acts as a release, so the object does not stay held.
        if (drag is not null && !AllowsInteraction)
            OnEndDrag(drag);
    }

    protected override void OnStart()
    {
        // Read before AutoRotate starts to change the angles.
        startingRotation = rotatingObject?.LocalEulerAngles ?? default;
        AutoRotate(rotation.Begin()).Forget();
    }

    protected override void OnDisabled()
    {
        rotatingObject.OrNull()?.LocalRotation = Quaternion.Identity;
        rotating.Value = false;
        drag = null;
    }

    protected override void OnDestroyed()
    {
        // The idle loop has no end of its own, so it has to be cancelled here.
        rotation.Cancel();
        movement.Cancel();
    }

    static Vector3 Along(Axes axis) =>
        axis switch
        {
            Axes.X => Vector3.UnitX,
            Axes.Y => Vector3.UnitY,
            Axes.Z => Vector3.UnitZ,
            _ => Vector3.Zero,
        };

    /// <summary>
    /// Brings an angle to within half a turn of 0: 350 becomes -10.
    /// </summary>
    static float Wrap(float angle) => Maths.DeltaAngle(0, angle);

    static Vector3 Turn(Vector3 angles, Axes axis, float limit, float speed)
    {
        var angle = Vector3.Dot(angles, Along(axis));
        // Without the wrap, an angle of 350 would be clamped to 80, though it is only 10 short of
        // 0. From 75, a step of 10 stops at a limit of 80.
        var turned = limit > 0 ? Math.Clamp(Wrap(angle + Time.Delta * speed), -limit, limit) : 0;
        // Changes the angle about this axis alone; Axes.None changes nothing.
        return angles + Along(axis) * (turned - angle);
    }

    Vector2 GetDragSpeed(PointerEvent pointer)
    {
        // A frame that takes no time would divide by zero below.
        if (Time.Delta <= 0)
            return Vector2.Zero;

        // In degrees a second, as coasting needs it. Turn multiplies by Time.Delta again, so a
        // drag over a tenth of the screen's width turns by -5 degrees at any frame rate, unless
        // dragMaxSpeed cuts it.
        var speed = dragRotateSpeedModifier * new Vector2(pointer.Delta.X, -pointer.Delta.Y) / Screen.Size / Time.Delta;
        return Vector2.Clamp(speed, new(-dragMaxSpeed), new(dragMaxSpeed));
    }

    void MoveTo(Transform moved, PointerHit hit)
    {
        var (start, locked) = (moved.Position, Along(lockedAxis));
        var slope = Vector3.Dot(hit.WorldNormal, locked);
        // How far to go back along the normal to keep the start's place on the locked axis. With Y
        // locked, a start at height 1 and a click on level ground at 0, this is -1, so the target
        // lies 1 above the click. A slope near 0 would make the quotient explode, so the hit point
        // is used as it is.
        var offSurface = MathF.Abs(slope) < 1e-5f ? 0 : Vector3.Dot(hit.WorldPosition - start, locked) / slope;
        var target = hit.WorldPosition - hit.WorldNormal * offSurface;
        EasingUtils
            .Ease(moveCurve, progress => moved.Position = Maths.Lerp(start, target, progress), movement.Begin())
            .Forget();
    }
}
