/*
 * Moves the content's anchored position in answer to drags and the wheel, and lets it coast or
 * spring back between them. The pointer handlers write the position at once. The late update then
 * rebuilds layouts, coasts or measures the drag's velocity, and compares the result with the last
 * stored position and bounds before it refreshes the scrollbars and raises ValueChanged. Drag,
 * wheel and coasting all write through SetContentAnchoredPosition, which keeps a switched-off axis
 * still. Without content, the handlers and the late update move nothing.
 */
using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.UI;

/// <summary>What content does at the edge of its view.</summary>
public enum MovementType
{
    Unrestricted,
    Elastic,
    Clamped,
}

/// <summary>Moves its content within a view by drag, wheel and inertia.</summary>
public partial class ScrollView
    : Component,
        IPotentialDragHandler,
        IBeginDragHandler,
        IDragHandler,
        IEndDragHandler,
        IScrollHandler
{
    const float RubberStiffness = 0.55f;
    /// <summary>
    /// The share of a wheel's overshoot that an elastic view keeps: landing 100 past the end leaves
    /// 15.
    /// </summary>
    const float WheelOvershoot = 0.15f;

    /// <summary>
    /// Where the drag took hold, in the viewport's local space; contentStart is the content's
    /// position at that same moment, so the two are set together in Grab.
    /// </summary>
    Vector2 pointerStart;
    Vector2 contentStart;
    /// <summary>
    /// Set by the wheel and cleared at the end of the late update, so it slows the elastic return
    /// only in frames with wheel input.
    /// </summary>
    bool isWheeling;
    Vector2 previousPosition;
    (Rect View, Rect Content) previousBounds;

    public RectTransform? Content { get; set; }

    /// <summary>The view; the component's own rect unless another is set.</summary>
    [AllowNull]
    public RectTransform Viewport
    {
        get => field ?? RectTransform;
        set;
    }
    public bool Horizontal { get; set; } = true;
    public bool Vertical { get; set; } = true;

    /// <summary>How far its content shows beyond the view, such as with its shadows: beside its way, and along it.</summary>
    public (float Beside, float Along) Overhang
    {
        get;
        set
        {
            field = value;
            Cut();
        }
    }
    public MovementType MovementType { get; set; } = MovementType.Elastic;

    /// <summary>The time of the elastic return, in seconds.</summary>
    public float Elasticity { get; set; } = 0.1f;
    public bool Inertia { get; set; } = true;

    /// <summary>The fraction of the velocity that is left after a second.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>The distance that one notch of the wheel moves the content.</summary>
    public float ScrollSensitivity { get; set; } = 1;
    public Vector2 Velocity { get; set; }
    public bool IsDragging { get; private set; }

    /// <summary>The normalised position, late in each frame in which the content moved or either size changed.</summary>
    public ScrollRectEvent ValueChanged { get; } = new();

    /// <summary>How far the content moves for each unit that the pointer is dragged.</summary>
    protected virtual Vector2 DragFactor => Vector2.One;

    /// <summary>Shows its content from the start, and moves it along this axis alone.</summary>
    public void Turn(Axis axis)
    {
        (Horizontal, Vertical) = (axis == Axis.Horizontal, axis == Axis.Vertical);
        // Cut reads Vertical, so it has to follow the change of axis.
        Cut();
        if (Content is not { } content)
            return;

        (content.AnchorMin, content.AnchorMax) = Vertical ? (Vector2.Up, Vector2.One) : (Vector2.Zero, Vector2.Up);
        (content.Pivot, content.AnchoredPosition) = (Vertical ? new(0.5f, 1) : new(0, 0.5f), Vector2.Zero);
        // The anchors stretch across the other axis, so a size delta of 0 there makes the content
        // exactly as wide or as high as its parent.
        content.SizeDelta = content.SizeDelta.WithElement(1 - (int)axis, 0);
        if (content.GetComponent<LayoutGroup>() is null)
            return;

        // With a layout group, the content takes its preferred length along the scrolled axis and
        // leaves the other to the anchors.
        var fitter = content.GetOrAdd<ContentSizeFitter>();
        (fitter.HorizontalFit, fitter.VerticalFit) = Vertical
            ? (FitMode.Unconstrained, FitMode.PreferredSize)
            : (FitMode.PreferredSize, FitMode.Unconstrained);
    }

    public virtual void StopMovement() => Velocity = Vector2.Zero;

    public virtual void OnPotentialDrag(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Velocity = Vector2.Zero;
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left || !IsActiveAndEnabled || Content is null)
            return;

        Grab(pointer, Content);
        IsDragging = true;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (
            !IsDragging
            || pointer.Button != PointerButton.Left
            || Content is null
            || !Viewport.ScreenToLocal(pointer.Position, pointer.PressCamera, out var point)
        )
            return;

        // Measuring afresh from here keeps the content from jumping by the distance between the
        // old and new pointer positions.
        if (pointer.HasLostGrip)
            Grab(pointer, Content);

        // Worked out from the start of the drag, not from the last event, so the damping below
        // does not build up from one event to the next.
        var position = contentStart + (point - pointerStart) * DragFactor;
        var correction = CorrectionFor(position);
        position += correction;
        // The position is at the edge by now; subtracting the stretched correction, which points
        // back into the view, lets the content out again by a damped amount.
        if (MovementType == MovementType.Elastic)
            position -= new Vector2(
                Stretch(correction.X, Viewport.Rect.Width),
                Stretch(correction.Y, Viewport.Rect.Height)
            );
        SetContentAnchoredPosition(position);
    }

    public virtual void OnEndDrag(PointerEvent pointer) => IsDragging &= pointer.Button != PointerButton.Left;

    public virtual void OnScroll(PointerEvent pointer)
    {
        if (!IsActiveAndEnabled || Content is null)
            return;

        // The vertical sign is flipped here; the horizontal-only case below flips it back before
        // using it. With one axis on, the stronger of the two wheel directions drives it, so a
        // plain wheel also scrolls a horizontal view.
        var delta = pointer.ScrollDelta * new Vector2(1, -1);
        if (Vertical && !Horizontal)
            delta = new Vector2(0, MathF.MaxMagnitude(delta.Y, delta.X));
        else if (Horizontal && !Vertical)
            delta = new Vector2(MathF.MaxMagnitude(delta.X, -delta.Y), 0);

        isWheeling = true;
        var position = Content.AnchoredPosition + delta * ScrollSensitivity;
        var correction = CorrectionFor(position);

        // A wheel turns in jumps, so an elastic view only hints at the overshoot instead of jolting far past its end.
        SetContentAnchoredPosition(
            position + correction * (MovementType == MovementType.Elastic ? 1 - WheelOvershoot : 1)
        );
    }

    protected virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (Content is not { AnchoredPosition: var current })
            return;

        position = new Vector2(Horizontal ? position.X : current.X, Vertical ? position.Y : current.Y);
        // Moves shorter than 0.00001 units are dropped, so rounding alone does not write to the
        // transform.
        if (Vector2.DistanceSquared(position, current) >= 1e-10f)
            Content.AnchoredPosition = position;
    }

    protected override void OnLateUpdate()
    {
        if (Content is null)
            return;

        // Sizes must be current before the edges are worked out from them.
        CanvasSystem.Current.RebuildLayouts();
        var step = Time.UnscaledDelta;
        // A step of 0 skips both branches, as the measured velocity divides by it. During a drag
        // the velocity closes in on the measured one, by about a sixth of the gap at 60 frames a
        // second, so one uneven frame does not decide the throw.
        if (step > 0 && !IsDragging)
            Coast(Content.AnchoredPosition, step);
        else if (step > 0 && Inertia)
            Velocity = Vector2.Lerp(
                Velocity,
                (Content.AnchoredPosition - previousPosition) / step,
                Maths.Clamp01(step * 10)
            );

        var bounds = (Viewport.Rect, ContentBounds);
        // The velocity above needs the old previousPosition, so it is replaced only now.
        if (bounds != previousBounds || Content.AnchoredPosition != previousPosition)
        {
            (previousBounds, previousPosition) = (bounds, Content.AnchoredPosition);
            UpdateScrollbars();
            ValueChanged.Raise(NormalisedPosition);
        }

        // Runs even when nothing moved, since a visibility setting can change by itself. It reads
        // previousBounds, so it comes after the block above.
        UpdateScrollbarVisibility();
        isWheeling = false;
    }

    protected override void OnDisabled()
    {
        IsDragging = isWheeling = false;
        Velocity = Vector2.Zero;
    }

    /// <summary>
    /// Damps an overshoot so that it nears the view's size but does not pass it: 100 in a view of
    /// 200 becomes about 43. Zero is returned early because a view of size 0 would otherwise give 0
    /// / 0.
    /// </summary>
    static float Stretch(float overshoot, float viewSize) =>
        overshoot == 0
            ? 0
            : MathF.CopySign((1 - 1 / (MathF.Abs(overshoot) * RubberStiffness / viewSize + 1)) * viewSize, overshoot);

    /// <summary>
    /// Negative padding widens the mask beyond the viewport. Beside and Along swap places with the
    /// scrolled axis; without a RectMask nothing happens.
    /// </summary>
    void Cut() =>
        Viewport
            .GetComponent<RectMask>()
            ?.Padding = Vertical
                ? new Padding(-Overhang.Beside, -Overhang.Along)
                : new Padding(-Overhang.Along, -Overhang.Beside);

    void Grab(PointerEvent pointer, RectTransform content)
    {
        Viewport.ScreenToLocal(pointer.Position, pointer.PressCamera, out pointerStart);
        contentStart = content.AnchoredPosition;
    }

    void Coast(Vector2 position, float step)
    {
        var correction = CorrectionFor(position);
        if (correction == Vector2.Zero && Velocity == Vector2.Zero)
            return;

        for (var axis = 0; axis < 2; axis++)
        {
            var speed = Velocity[axis];
            // Each axis is judged by itself, so one can spring back while the other still coasts.
            var springsBack = MovementType == MovementType.Elastic && correction[axis] != 0;
            // SmoothDamp moves the position and updates the speed, so the speed is not added again
            // below. Otherwise the decay depends on time, not on frame count: at a rate of 0.135,
            // a speed of 1000 is about 367 after half a second.
            if (springsBack)
                position[axis] = Maths.SmoothDamp(
                    position[axis],
                    position[axis] + correction[axis],
                    ref speed,
                    Elasticity * (isWheeling ? 3 : 1),
                    step
                );
            else
                speed = Inertia ? speed * MathF.Pow(DecelerationRate, step) : 0;

            // Decay alone would not reach 0; the cut below 1 unit a second lets the early return
            // above take over.
            speed = MathF.Abs(speed) < 1 ? 0 : speed;
            Velocity = Velocity.WithElement(axis, speed);
            if (!springsBack)
                position[axis] += speed * step;
        }

        // The step may have carried clamped content past its edge, so the correction is worked out
        // again from the new position.
        SetContentAnchoredPosition(
            MovementType == MovementType.Clamped ? position + CorrectionFor(position) : position
        );
    }
}
