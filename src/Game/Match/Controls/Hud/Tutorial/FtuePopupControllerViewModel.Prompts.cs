/*
 * Points at the card to drag or the place to tap, with both prompts under one id.
 * FollowFullscreenCard listens to the model's full-screen stream and calls UpdatePrompts for each
 * value, which chooses between no prompt, a drag and a tap. The stream also keeps
 * isFullscreenOpen, which TransitionToModel reads to decide whether a stage may show its popup.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class FtuePopupControllerViewModel
{
    const string PromptId = "ftuePopup";
    const float FullscreenClosingSeconds = 0.1f;

    readonly SerialDisposable followingFullscreen = new();

    [Inject]
    ISlotLocator slotLocator = null!;

    [Inject]
    IHandCardLocator handCardLocator = null!;

    [Inject]
    IBoardCardLocator boardCardLocator = null!;

    [Inject]
    IFtuePromptController ftuePromptController = null!;

    bool isFullscreenOpen;
    /// <summary>
    /// Negative infinity makes the time since closing infinite, so nothing counts as just closed
    /// before the first close.
    /// </summary>
    float fullscreenClosedAt = float.NegativeInfinity;
    (CharacterRef? Card, string? SlotId) lastDrag;

    /// <summary>
    /// An open full-screen card outranks both prompts, and a drag outranks a tap. A drag needs a
    /// card and an end, either a slot or a position; with only one of them the tap branch runs.
    /// </summary>
    public void UpdatePrompts(FtuePopupControllerModel model)
    {
        if (isFullscreenOpen)
        {
            ftuePromptController.RemoveTapPrompt(PromptId);
            ftuePromptController.HideDragPrompt();
        }
        else if (
            model.DraggingCharacter is { } card
            && (model.DraggingSlotId is not null || model.DraggingTransform is not null)
        )
        {
            ftuePromptController.RemoveTapPrompt(PromptId);
            PromptDrag(card, model);
        }
        else
        {
            ftuePromptController.RemoveDragPrompt(PromptId);
            PromptTap(model);
        }
    }

    /// <summary>
    /// Assigning to the SerialDisposable ends the subscription to the former model, so only the
    /// latest model drives the prompts.
    /// </summary>
    void FollowFullscreenCard(FtuePopupControllerModel model) =>
        followingFullscreen.Disposable = model.FullscreenCardOpen.Subscribe(open =>
        {
            // Only a change from open to closed sets the time; a first value of false does not.
            if (isFullscreenOpen && !open)
                fullscreenClosedAt = Time.Now;
            isFullscreenOpen = open;
            UpdatePrompts(model);
        });

    void PromptDrag(CharacterRef card, FtuePopupControllerModel model)
    {
        if (handCardLocator.GetHandCard(card)?.DraggableElement is not { } element)
            return;

        // The hand was only hidden for the full-screen card, so it comes back at once.
        var justClosed = Time.Now - fullscreenClosedAt < FullscreenClosingSeconds;
        var delay = TimeSpan.FromSeconds(justClosed ? 0 : model.PromptDelay);
        // A drag is new when its card or slot differs from the last one shown. With a free end
        // position the slot is null, so moving that end alone does not make it new.
        var isNew = !lastDrag.Equals((card, model.DraggingSlotId));
        if (model is { DraggingSlotId: null, DraggingTransform: { } end })
            ftuePromptController.SetDragPrompt(PromptId, element, end, delay, isNew);
        else if (slotLocator.GetSlot(model.DraggingSlotId)?.GetSlot().DragTarget is { } target)
            ftuePromptController.SetDragPrompt(PromptId, element, target, delay, isNew);
        else
            return;

        // Reached only when a prompt was set, so a drag whose slot was not found still counts as
        // new on the next try.
        lastDrag = (card, model.DraggingSlotId);
    }

    void PromptTap(FtuePopupControllerModel model)
    {
        // The hand is searched before the board. If the card is in neither, the present tap prompt
        // stays; it is removed only when no card is named and there is no transform.
        var target = model.TappingCharacter is { } card
            ? handCardLocator.GetHandCard(card)?.Transform ?? boardCardLocator.GetBoardCard(card)?.Transform
            : model.TappingTransform;
        if (target is not null)
            ftuePromptController.SetTapPrompt(PromptId, target, TimeSpan.FromSeconds(model.PromptDelay));
        else if (model.TappingCharacter is null)
            ftuePromptController.RemoveTapPrompt(PromptId);
    }

    void RemovePrompts()
    {
        followingFullscreen.Dispose();
        ftuePromptController.RemoveTapPrompt(PromptId);
        ftuePromptController.RemoveDragPrompt(PromptId);
    }
}
