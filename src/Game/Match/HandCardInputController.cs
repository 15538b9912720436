/*
 * Follows one hand card through drags and previews. OnStart makes two subscriptions: the first
 * publishes the hold state through Publish, the second runs FollowPreview whenever a previewed
 * item or a hold state comes in, and so listens to the first. FollowPreview starts a timer that
 * ends the card's preview after endPreviewSeconds. Both share previewTimer, which disposes the
 * timer it held when it gets another or null.
 */
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Turns the pointer on one hand card into a hold state and requests for its detail.</summary>
public sealed class HandCardInputController : Component
{
    public DraggableElement? draggableElement;
    public DragFollower? dragFollower;
    public float endPreviewSeconds;

    readonly BehaviorSubject<HoldInputType> currentHoldInputType = new(HoldInputType.None);
    readonly SerialDisposable previewTimer = new();

    [Inject]
    IItemDragService dragService = null!;

    Vector3 cardStartPosition;

    public enum HoldInputType
    {
        None,
        Preview,
        Dragging,
    }

    public IObservable<HoldInputType> CurrentHoldInputType => currentHoldInputType;
    public IObservable<Unit> OnShowDetail => draggableElement?.Clicked ?? Observable.Never<Unit>();
    public bool CancelledDragReturn { get; private set; }

    public void ResetDragFollower()
    {
        dragFollower?.ResetToPosition(cardStartPosition);
        CancelledDragReturn = false;
    }

    /// <summary>Leaves the card where it was dropped, until the follower is next reset.</summary>
    public void CancelDragReturn()
    {
        dragFollower?.ClearStartPosition();
        CancelledDragReturn = dragFollower is not null;
    }

    public void SetCanvasCamera(Camera? camera) => dragFollower?.WorldCamera = camera;

    protected override void OnCreated() => cardStartPosition = dragFollower?.Transform.LocalPosition ?? default;

    protected override void OnStart()
    {
        if (draggableElement is not { } element)
            return;

        // Only the drag flag is used; a drop or a preview merely causes it to be published again.
        // The debounce lets changes in quick succession settle into one.
        element
            .Dragging.CombineLatest(dragService.DroppedItem, dragService.PreviewedItem, (dragging, _, _) => dragging)
            .DebounceFrames(1)
            .Subscribe(Publish)
            .AddTo(this);
        dragService
            .PreviewedItem.DistinctUntilChanged()
            .CombineLatest(currentHoldInputType)
            .Subscribe(latest => FollowPreview(element, latest.First, latest.Second))
            .AddTo(this);
    }

    protected override void OnEnabled() => dragFollower?.Enabled = true;

    protected override void OnDisabled()
    {
        // Stops the countdown, so that a disabled card doesn't end a preview later.
        previewTimer.Disposable = null;
        dragFollower?.Enabled = false;
    }

    void Publish(bool dragging)
    {
        // Has to come before OnNext, which runs FollowPreview: that may start a new timer, and
        // clearing afterwards would stop it at once.
        previewTimer.Disposable = null;
        currentHoldInputType.OnNext(dragging ? HoldInputType.Dragging : HoldInputType.None);
    }

    void FollowPreview(DraggableElement element, SceneObject? previewed, HoldInputType hold)
    {
        // Stealing is allowed only while this very card is previewed; when the preview goes
        // elsewhere, its timer stops.
        element.CanAllowSteal = previewed == element.SceneObject;
        if (!element.CanAllowSteal)
            previewTimer.Disposable = null;
        else if (hold != HoldInputType.Preview)
            previewTimer.Disposable = Streams
                .Timer(TimeSpan.FromSeconds(endPreviewSeconds))
                .Subscribe(_ => EndPreview(element));
    }

    void EndPreview(DraggableElement element)
    {
        dragService.PreviewEnded(element.SceneObject);
        element.CanAllowSteal = false;
    }
}
