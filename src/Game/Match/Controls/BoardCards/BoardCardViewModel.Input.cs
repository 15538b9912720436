/*
 * Links clicks and drags to the actions on the card's model, and keeps the drag and pending
 * effects in step with it. The handlers from WireInput read Model when an event arrives, so a new
 * model needs no new subscription; calling WireInput twice would double every response.
 * UpdateInput and UpdateChannels apply one model to the controls and the effects.
 */
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class BoardCardViewModel
{
    public Button? selectButton;
    public DraggableElement? draggableElement;
    public DragFollower? dragFollower;
    public SmoothFollowTransform? smoothFollowTransform;

    Vector3 cardStartPosition;
    IDisposable? dragEffect;
    IDisposable? pendingEffect;

    public DragFollower? DragFollower => dragFollower;
    public SmoothFollowTransform? SmoothFollowTransform => smoothFollowTransform;

    public void SetCanvasCamera(Camera? camera) => dragFollower?.WorldCamera = camera;

    /// <summary>Brings the card's root to where it was dragged, and its parts back onto the root.</summary>
    public void ResetCard()
    {
        Transform.LocalScale = Vector3.One;
        if (dragFollower is not null)
        {
            // The root must take the follower's position before the follower is reset, or the
            // place where the card was dropped would be lost.
            Transform.Position = dragFollower.Transform.Position;
            dragFollower.ResetToPosition(cardStartPosition);
        }
        smoothFollowTransform?.SnapToTarget();
    }

    /// <summary>Leaves the card where it was dropped, until the next state moves it.</summary>
    public void CancelDragReturn()
    {
        if (dragFollower is null)
            return;

        ResetCard();
        dragFollower.ClearStartPosition();
    }

    protected override void OnCreated() => cardStartPosition = dragFollower?.Transform.LocalPosition ?? default;

    /// <summary>
    /// Returns null so that a caller can dispose a handle and clear its field in one assignment.
    /// Stopping twice does nothing.
    /// </summary>
    static IDisposable? Stop(IDisposable? channel)
    {
        channel?.Dispose();
        return null;
    }

    void WireInput()
    {
        selectButton?.Clicked.Subscribe(_ => Model?.Selected?.Invoke()).AddTo(this);
        draggableElement?.Clicked.Where(_ => faceUp).Subscribe(_ => Model?.ShowDetail?.Invoke()).AddTo(this);
        draggableElement?.Dragging.Skip(1).Subscribe(Raise).AddTo(this);
        // Reports one refusal per press: while the pointer is held, repeated true values collapse
        // into one, and only a false in between lets the next be reported.
        draggableElement
            ?.RawDragState.Select(pointer => pointer is not null && draggableElement.DisableDragAction)
            .DistinctUntilChanged()
            .Where(refused => refused)
            .Subscribe(_ => Model?.DragRefused?.Invoke())
            .AddTo(this);
    }

    void UpdateInput(BoardCardModel model)
    {
        var movable = model.CanMove || model.CanUndoPlacement;
        selectButton?.SetActive(model.CanBeSelected);
        // A card that cannot move stays enabled and only has its drag action disabled, so it can
        // still be clicked for details and report a refused drag.
        draggableElement?.Enabled = !model.CanBeSelected && !model.OtherCardBeingDragged && !model.DisableRaycast;
        draggableElement?.DisableDragAction = !movable || model.IsFtue;
        dragFollower?.SetActive(movable);
    }

    void UpdateChannels(BoardCardModel model)
    {
        if (model.Interacting)
        {
            PlayDragEffect(model);
            // The effect is requested on each update while dragging, but the handle that ends it
            // is created once and kept.
            dragEffect ??= Effects.CreateChannellingDisposable(DragChannel, VFXTriggerTypes.Dragging);
        }
        else
            dragEffect = Stop(dragEffect);

        // Dragging the card, losing the undo or having no card id ends the pending effect.
        if (model is { Interacting: false, CanUndoPlacement: true, CardId: { } cardId })
        {
            Effects.PlayChannellingVFX(cardId, VFXTriggerTypes.PlacedAndPending, cardId, ChannelParameters()).Forget();
            pendingEffect ??= Effects.CreateChannellingDisposable(cardId, VFXTriggerTypes.PlacedAndPending);
        }
        else
            pendingEffect = Stop(pendingEffect);
    }
}
