/*
 * Connects touch, hold and drag to the card's model and shows the drag in its layer, effect and
 * sound. OnStart subscribes once for the life of the view, and the handlers look up Model when
 * they fire, so they serve whichever card the view shows then. UpdateInput and FollowDrag are
 * called from UpdateLayout and bring the controls and the drag effect in line with a model.
 */
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class HandCardViewModel
{
    public DraggableElement? draggableElement;
    public Button? selectButton;
    public HandCardInputController? handCardInputController;
    public HandCardPreviewController? handCardPreviewController;
    public SetSortingOrderInChildren? setSortingOrderInChildren;
    public SoundEvent? grabbedAudio;
    public SoundEvent? droppedAudio;

    (int Normal, int Above) layers;
    (bool Interacting, string? Slot) lastDrag;
    bool isDragged;

    public DraggableElement? DraggableElement => draggableElement;

    public Camera? WorldCamera { get; private set; }

    public void SetCanvasCamera(Camera? camera) => handCardInputController?.SetCanvasCamera(WorldCamera = camera);

    /// <summary>Leaves the card where it was dropped, until the next state.</summary>
    public void CancelDragReturn() => handCardInputController?.CancelDragReturn();

    /// <summary>
    /// Reads the positions once, so it has to be called again if the borders move.
    /// </summary>
    public void SetPreviewTransforms(Transform left, Transform right)
    {
        handCardPreviewController?.MinXBorder = left.Position.X;
        handCardPreviewController?.MaxXBorder = right.Position.X;
    }

    /// <summary>The card's drawing order at rest, and while it is dragged.</summary>
    public void SetLayers(int normalLayer, int aboveLayer)
    {
        layers = (normalLayer, aboveLayer);
        ApplyLayer();
    }

    protected override void OnStart()
    {
        selectButton?.Clicked.Subscribe(_ => Model?.Selected?.Invoke()).AddTo(this);
        draggableElement?.Dragging.Subscribe(OnDragging).AddTo(this);
        // The starting value is skipped, as only a change needs a new layout. That layout
        // subscribes to the model again and may receive the same value, which DistinctUntilChanged
        // keeps from starting another round.
        canShowPreview.DistinctUntilChanged().Skip(1).Subscribe(_ => Relayout()).AddTo(this);
        if (handCardInputController is { } input)
        {
            input.CurrentHoldInputType.DistinctUntilChanged().Subscribe(OnHold).AddTo(this);
            input
                .OnShowDetail.Where(_ => Model is { MulliganPhase: false })
                .Subscribe(_ => Model?.ShowDetail?.Invoke())
                .AddTo(this);
        }

        if (handCardPreviewController is { } preview)
            preview
                .Showing.Merge(preview.Finished)
                .Subscribe(_ => UpdateInHandVisibilityOfStats(KnownModel))
                .AddTo(this);
    }

    void Relayout()
    {
        // During a transition Model is still the old card, so the next one goes first.
        if ((NextModel ?? Model) is { } model)
            UpdateLayout(model);
    }

    void ApplyLayer() => setSortingOrderInChildren?.OrderInLayer = isDragged ? layers.Above : layers.Normal;

    void OnDragging(bool dragging)
    {
        isDragged = dragging;
        ApplyLayer();
        if (!dragging)
            return;

        Model?.OnDragStart?.Invoke();
        matchSpeechViewModel?.Dismiss().Forget();
    }

    void OnHold(HandCardInputController.HoldInputType hold)
    {
        // Holding does nothing in the mulligan, neither showing nor hiding.
        if (Model?.MulliganPhase == true || handCardPreviewController is not { } preview)
            return;

        // Every other kind of hold hides the preview, which does nothing if none is showing.
        var show =
            hold == HandCardInputController.HoldInputType.Preview && canShowPreview.Value && Model?.IsFtue != true;
        (show ? preview.ShowPreview() : preview.HidePreview()).Forget();
    }

    void UpdateInput(HandCardModel model, bool isHeldByTutorial)
    {
        var isFree = canShowPreview.Value;
        selectButton?.SetActive(isFree && model.CanBeSelected);
        draggableElement?.Enabled = isFree && model.Interactable;
        // Separate from Enabled: an interactable card that the server is not waiting for keeps its
        // drag element on, but with the action disabled.
        draggableElement?.DisableDragAction =
            isHeldByTutorial || !isFree || !model.HasInput || model.ResolutionPhase || model.GameFinished;
        if (handCardInputController is not { } input)
            return;

        input.Enabled = isFree && model.Interactable;
        // Also ends the state that CancelDragReturn left behind, so a dropped card goes back under
        // the follower's control with the next layout.
        if (!isFree || model.ResolutionPhase || input.CancelledDragReturn)
            input.ResetDragFollower();
    }

    void FollowDrag(HandCardModel model)
    {
        // Layouts repeat for the same model, so only a change of the pair restarts the effect.
        // Going from one slot to another plays it again without a sound, because Interacting stays
        // true.
        var before = lastDrag;
        lastDrag = (model.Interacting, model.PlacingSlot);
        if (lastDrag == before)
            return;

        if (model.Interacting)
            PlayDragEffect(model);
        else
            Effects.StopChannellingVFX(DragChannel, VFXTriggerTypes.Dragging);
        if (model.Interacting != before.Interacting)
            (model.Interacting ? grabbedAudio : droppedAudio)?.Post(this);
    }
}
