/*
 * Turns presses and drags on an object into observable streams, and tells the drag service when a
 * drag starts, ends or drops. A drag begins in StartDrag, from a drag event or from a press held
 * long enough, and ends in ResetDrag; both publish to dragState. DragState filters that through
 * Counts, and Dragging, derived from it, drives Report. Drag events that this element doesn't take
 * are passed on by ContinuePointerEvent.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Something that the player can pick up. It turns pointer events into streams, and reports to the item drag service.</summary>
public sealed class DraggableElement
    : Component,
        IBeginDragHandler,
        IDragHandler,
        IEndDragHandler,
        IPointerEnterHandler,
        IPointerExitHandler,
        IPointerDownHandler,
        IPointerUpHandler
{
    public Collider? dragCollider;
    public bool canStealDrag;

    /// <summary>A press alone starts the drag, after <see cref="holdDelay"/>; a shorter press is a click.</summary>
    public bool activateOnHold;
    public float holdDelay;

    /// <summary>The drag counts only while the pointer is off this object.</summary>
    public bool requireDragOutOfBounds;

    /// <summary>The direction, anticlockwise from the right, in which a drag picks this up. Other drags go to what holds it.</summary>
    public float passThroughAngle;
    public float passThroughAngleMaxDelta;

    readonly BehaviorSubject<PointerEvent?> dragState = new(null);
    readonly BehaviorSubject<PointerEvent?> holdState = new(null);
    readonly Subject<Unit> clicked = new();
    readonly Subject<bool> hovering = new();
    readonly SerialDisposable holdTimer = new();

    [Inject]
    IItemDragService itemDragService = null!;

    bool dragging;
    /// <summary>
    /// Follows the filtered Dragging stream, while the field dragging follows the raw one. They
    /// differ when Counts rejects the pointer, as over this object with requireDragOutOfBounds.
    /// </summary>
    bool reportedDragging;
    bool allowHover;
    bool potentialClick;
    /// <summary>
    /// Marks a drag, or the wait for one, that began with a press. No drag event need follow it, so
    /// OnPointerUp has to end it.
    /// </summary>
    bool simulatingDrag;

    public bool CanAllowSteal { get; set; }
    public bool DisableDragAction { get; set; }
    public bool CanStealDrag => canStealDrag;
    public bool RequireDragOutOfBounds => requireDragOutOfBounds;

    /// <summary>
    /// A pointer that doesn't count becomes null, so to subscribers the drag ends, and it may start
    /// again later under the same press. DisableDragAction takes effect here when dragState next
    /// publishes; setting it sends nothing by itself.
    /// </summary>
    public IObservable<PointerEvent?> DragState => dragState.Select(pointer => Counts(pointer) ? pointer : null);
    public IObservable<PointerEvent?> RawDragState => dragState;
    public IObservable<PointerEvent?> HoldState => holdState;
    public IObservable<bool> Dragging => DragState.Select(pointer => pointer is not null).DistinctUntilChanged();
    public IObservable<Unit> Clicked => clicked;
    public IObservable<bool> Hovering => hovering;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (activateOnHold)
        {
            simulatingDrag = true;
            potentialClick = holdDelay > 0;
            if (potentialClick)
                holdTimer.Disposable = Streams
                    .Timer(TimeSpan.FromSeconds(holdDelay))
                    .Subscribe(_ => StartDrag(pointer));
            else
                StartDrag(pointer);
        }

        holdState.OnNext(pointer);
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (IsMeantForAnother(pointer))
        {
            potentialClick = false;
            ContinuePointerEvent(PointerMessages.BeginDrag, pointer);
            return;
        }

        // From here the drag events carry the drag, so OnPointerUp leaves the ending to OnEndDrag.
        simulatingDrag = false;
        StartDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (dragging)
            dragState.OnNext(pointer);
        else
            ContinuePointerEvent(PointerMessages.Drag, pointer);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (dragging)
            ResetDrag();
        else
            ContinuePointerEvent(PointerMessages.EndDrag, pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        // StartDrag clears potentialClick, so with a holdDelay of 0.5 seconds a release after 0.2
        // is a click and one after 0.8 is not.
        if (activateOnHold && potentialClick)
            clicked.OnNext(Unit.Default);
        if (activateOnHold && simulatingDrag)
            ResetDrag();
        if (reportedDragging && !DisableDragAction)
            itemDragService.DropItem(SceneObject, pointer.HitObject);
        holdState.OnNext(null);
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (allowHover)
            hovering.OnNext(true);
    }

    public void OnPointerExit(PointerEvent pointer) => hovering.OnNext(false);

    protected override void OnCreated()
    {
        Dragging.Subscribe(Report).AddTo(this);
        itemDragService.DraggedItem.Subscribe(item => allowHover = item is null).AddTo(this);
    }

    protected override void OnEnabled()
    {
        hovering.OnNext(false);
        dragCollider?.Enabled = true;
    }

    protected override void OnDisabled()
    {
        ResetDrag();
        dragCollider?.Enabled = false;
    }

    bool Counts(PointerEvent? pointer) =>
        !DisableDragAction && !(requireDragOutOfBounds && pointer?.HitObject == SceneObject);

    bool IsMeantForAnother(PointerEvent pointer)
    {
        // With passThroughAngle 90 and a maximum delta of 45, travel of (0, 100) is at 90 degrees
        // and picks this up, while (100, 0) is at 0 degrees, 90 away, and is passed on. A maximum
        // of 0 lets this element take every direction.
        var travel = pointer.Position - pointer.PressPosition;
        var angle = MathF.Atan2(travel.Y, travel.X) * Maths.RadiansToDegrees;
        return passThroughAngleMaxDelta > 0
            && MathF.Abs(Maths.DeltaAngle(angle, passThroughAngle)) > passThroughAngleMaxDelta;
    }

    void Report(bool isDragging)
    {
        reportedDragging = isDragging;
        if (isDragging)
            itemDragService.DragStarted(SceneObject);
        else
            itemDragService.DragEnded(SceneObject);
    }

    void StartDrag(PointerEvent pointer)
    {
        // Both the hold timer and a drag event can lead here in one press; the second changes
        // nothing.
        if (dragging)
            return;

        (dragging, potentialClick) = (true, false);
        dragState.OnNext(pointer);
        holdState.OnNext(null);
    }

    void ResetDrag()
    {
        // Comes before the check, because a short press ends with the timer pending and no drag;
        // left alone, the timer would start a drag after the release.
        holdTimer.Disposable = null;
        if (!dragging)
            return;

        (dragging, potentialClick) = (false, false);
        // dragging is already false here, so a subscriber that leads back to ResetDrag, say by
        // disabling this element, finds nothing left to end.
        dragState.OnNext(null);
        dragCollider?.Enabled = true;
    }

    // While disabled, this element is passed over in the search for a handler.
    void ContinuePointerEvent<THandler>(PointerMessage<THandler> message, PointerEvent pointer)
        where THandler : class
    {
        Enabled = false;
        message.Bubble(SceneObject, pointer);
        Enabled = true;
    }
}
