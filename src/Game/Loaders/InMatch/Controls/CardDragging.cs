/*
 * Connects two paths of a drag. While an item moves, Follow combines the drag service's streams,
 * ReadDrag turns them into an InputState, and the state queue shows it as a preview. When an item
 * lands, the handlers that Attach adds to the screen's slots and hand change the planned turn.
 * Refusals travel separately: ReadDrag works out from the drop why it was turned down and sends a
 * text key to the banner observer, without touching the plan.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Turns drags into previews, and drops into changes of the planned turn.</summary>
public sealed class CardDragging(
    PlannedTurn plan,
    MatchStateQueue states,
    TutorialStages stages,
    IObservable<GameModel?> shown,
    IObserver<InvalidInputBannerModel> refusals
) : IMatchControl, IDisposable
{
    // The text keys of why a slot refuses a card that other slots would take.
    const string UnsupportedSlot = "UNSUPPORTED_SLOT";
    const string BlockedSupport = "BLOCKED_SUPPORT";
    const string TakenSlot = "TAKEN_SLOT";
    const string PlacedEarlier = "PLACED_EARLIER";

    readonly SerialDisposable following = new();

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        // Captured with the model, so a drop is queued against the request that this model shows,
        // even if a newer one has arrived.
        var inputId = game.State.InputRequired?.Id;
        foreach (var (slotId, slot) in screen.GridModel.GameGrid.CardSlotModels)
            slot.ItemDropped += item => OnDroppedOnSlot(inputId, item, slotId);
        if (!game.PlayerTeam.Cards.Any(card => card.CanUndoPlacement))
            return;

        screen.PlayerHandModel.ItemDropped += item => OnDroppedOnHand(game, item);
        foreach (var card in screen.BoardCardsModel.BoardCardModels.Values)
        {
            // With A placed before B this turn, dragging A reports PlacedEarlier, while B, the
            // last placed, gets no such callback.
            if (card is { IsFtue: false, WasPlacedThisTurn: true, WasLastPlacedThisTurn: false })
                card.DragRefused = () => refusals.OnNext(new(PlacedEarlier));
        }
    }

    public void Dispose() => following.Dispose();

    /// <summary>
    /// The drop target starts as null because CombineLatest would otherwise give no preview until a
    /// first item had been dropped on something. Input equal to what is already shown is skipped.
    /// </summary>
    [Inject]
    void Follow(IItemDragService itemDragService) =>
        following.Disposable = itemDragService
            .DraggedItem.CombineLatest(
                itemDragService.HoveredItem,
                itemDragService.DroppedItem,
                itemDragService.DroppedOnItem.StartWith((SceneObject?)null),
                ReadDrag
            )
            .Where(input => input != states.Input)
            .Subscribe(states.Show);

    InputState ReadDrag(SceneObject? dragged, SceneObject? hovered, SceneObject? dropped, SceneObject? droppedOn)
    {
        var slot = SlotOf(hovered);
        // Over a slot that can't take the card this is null, and a hand card's preview names the
        // slot as PlacingInvalidSlotID instead.
        var openSlot = slot is { CanPlace: true } ? slot.SlotID : null;
        if (HandCardOf(dragged) is { } handCard)
            return new()
            {
                CardToPlace = handCard.CardIndex,
                PlacingSlotID = openSlot,
                PlacingInvalidSlotID = openSlot is null ? slot?.SlotID : null,
            };

        if (dragged?.GetComponentInParent<BoardCardViewModel>()?.Model is { } boardCard)
            return new()
            {
                CardToMove = boardCard.CardIndex,
                UndoingPlacement = hovered?.GetComponentInParent<HandCardsContainerViewModel>() is not null,
                PlacingSlotID = openSlot,
            };

        // Reached when neither kind of card is being dragged. Letting a card go on the slot it
        // came from is no refusal.
        if (
            dropped?.GetComponentInParent<BoardCardViewModel>()?.Model is { CanMove: true } moved
            && IsRefused(droppedOn, moved.SlotID)
        )
            refusals.OnNext(new(ReasonAgainst(droppedOn)));

        // Without a hand card dropped during the turns phase, the current input is reduced to its
        // picks; otherwise an empty input ends the preview.
        if (HandCardOf(dropped) is not { } droppedCard || states.ServerState is not { Phase: GamePhase.Turns } state)
            return states.Input.PicksOnly();

        ExplainDrop(state, droppedCard, droppedOn);
        return new();
    }

    void ExplainDrop(GameState state, HandCardModel card, SceneObject? droppedOn)
    {
        // A card that can be placed is affordable, whatever its printed cost: it may have a discount.
        var blood = new TurnPrediction(card.TeamIndex, plan.Actions).CalculateRemainingBlood(state, card.CardIndex);
        // An unplaceable card of 4 against 3 remaining is reported; 4 against 4 is not.
        if (!card.CanPlace && state.Teams[card.TeamIndex].Cards[card.CardIndex].Blood.Value > blood)
            refusals.OnNext(new(InputError.NotEnoughMana));

        // A lesson that forces a placement replaces the slot reasons with its own message, and
        // here a drop away from any slot counts as wrong too.
        if (stages.FirstOpen(shown.Current()?.State) is { ForceCardPlacement: true } lesson)
        {
            if (!IsDropArea(droppedOn) && !string.IsNullOrEmpty(lesson.InvalidInputMessageLocId))
                refusals.OnNext(new(lesson.InvalidInputMessageLocId));
        }
        else if (card.CanPlace && IsRefused(droppedOn))
            refusals.OnNext(new(ReasonAgainst(droppedOn)));
    }

    string ReasonAgainst(SceneObject? droppedOn)
    {
        var slot = SlotOf(droppedOn)?.SlotID ?? "";
        // The order matters: if a slot is both taken and blocked, the planned action is the reason
        // given.
        return plan.Actions.Any(action => action.SlotId == slot) ? TakenSlot
            : shown.Current()?.PlayerTeam.IsSupportBlocked(slot) == true ? BlockedSupport
            : UnsupportedSlot;
    }

    void OnDroppedOnSlot(string? inputId, SceneObject item, string slotId)
    {
        if (item.GetComponentInParent<HandCardViewModel>() is { Model.CanPlace: true } inHand)
        {
            // The card's return is cancelled only once the plan has accepted the change; otherwise
            // the return goes ahead.
            if (plan.QueuePlaceCard(inputId, inHand.Model.CardIndex, slotId))
                inHand.CancelDragReturn();
        }
        else if (item.GetComponentInParent<BoardCardViewModel>() is { Model.CanMove: true } onBoard)
        {
            if (plan.UpdatePlaceCard(inputId, onBoard.Model.CardIndex, slotId))
                onBoard.CancelDragReturn();
        }
    }

    void OnDroppedOnHand(GameModel game, SceneObject item)
    {
        if (
            item.GetComponentInParent<BoardCardViewModel>()?.Model is { IsPlayerCard: true } card
            && game.PlayerTeam.Cards[card.CardIndex].CanUndoPlacement
        )
            plan.UndoPlaceCard(game.State.InputRequired?.Id, card.CardIndex);
    }

    static HandCardModel? HandCardOf(SceneObject? item) => item?.GetComponentInParent<HandCardViewModel>()?.Model;

    // A slot that refuses the card is still under the pointer, but its drop area is not.
    static bool IsDropArea(SceneObject? item) =>
        item is not null && item.GetComponentInParent<CardSlotViewModel>()?.collider?.SceneObject == item;

    /// <summary>
    /// Being over no slot at all is no refusal. The second argument is the slot that a board card
    /// is leaving, and stays null for hand cards.
    /// </summary>
    static bool IsRefused(SceneObject? droppedOn, string? from = null) =>
        !IsDropArea(droppedOn) && SlotOf(droppedOn) is { } slot && slot.SlotID != from;

    static CardSlotModel? SlotOf(SceneObject? item) => item?.GetComponentInParent<CardSlotViewModel>()?.Model;
}
