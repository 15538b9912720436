/*
 * Lays the pending request, and what the player is dragging or picking, over one team's cards and
 * slots. MarkInput starts from the player's payload even when the team is the opponent, then
 * branches on the request type. For a turn, the preview is marked on both teams, while
 * MarkPlacements covers the player's own cards and passes a dragged one through MarkPlacing or
 * MarkMoving to MarkDrag and MarkHover. The current choice tells which cards can still be placed;
 * the initial choice, from before the player's actions, judges a card that is already on the
 * board.
 */
namespace QuillmoorGames.Velk.Game.Match.State;

public sealed partial class TeamModel
{
    void MarkInput(InputRequired required, ChooseActionInputPayload? initialChoice, InputState input)
    {
        // Without an entry for the player nothing is marked on either team, not even the
        // opponent's possible placements.
        if (required.Payloads.GetValueOrDefault(Game.PlayerIndex) is not { } payload)
            return;

        switch (required.Type)
        {
            // A request whose matching payload is null fits no case and marks nothing.
            case InputRequiredTypes.ChooseAction when payload.ChooseAction is { } choice:
                MarkPreview(choice, initialChoice, input);
                if (IsPlayer)
                    MarkPlacements(choice, initialChoice, input);
                else if (
                    input.ShowOpponentPreVis && required.Payloads.GetValueOrDefault(TeamIndex)?.ChooseAction is { } own
                )
                    MarkOpponentPlacements(own);
                break;
            case InputRequiredTypes.PickCards when payload.PickCards is { } pick:
                MarkCardPick(pick, input);
                break;
            case InputRequiredTypes.PickSlots when payload.PickSlots is { } pick:
                MarkSlotPick(pick, input);
                break;
        }
    }

    void MarkPreview(ChooseActionInputPayload choice, ChooseActionInputPayload? initialChoice, InputState input)
    {
        // The dragged card belongs to the player, so its slot is looked up in the player's state;
        // State may be the opponent's here.
        var player = Game.State.Teams[Game.PlayerIndex];
        var source = input.PlacingSlotID;
        // A board card that hovers over no slot previews from the slot it already stands in. A
        // hand card has no such slot, so it shows no preview until it hovers over one.
        if (string.IsNullOrEmpty(source) && input.CardToMove is { } moved)
            source = player.GetCardSlotID(moved);

        if (string.IsNullOrEmpty(source) || (input.CardToPlace ?? input.CardToMove) is not { } card)
            return;
        if (initialChoice is null || !initialChoice.CanDeployNow(player, card, out _, ftueStage))
            return;

        // The data is keyed by card and then by source slot; a gap at either level gives an empty
        // list instead of failing.
        foreach (
            var target in choice.FullPreVisData.GetValueOrDefault(card)?.GetValueOrDefault(source)?.TargetPositions
                ?? []
        )
        {
            // Targets cover both teams, and each team's model takes only its own. When two targets
            // name the same slot, the later one stays.
            if (target.Team == TeamIndex && Slot(target.SlotId) is { } slot)
                slot.PreVis = new(Game.PlayerIndex, source, target);
        }
    }

    void MarkPlacements(ChooseActionInputPayload choice, ChooseActionInputPayload? initialChoice, InputState input)
    {
        foreach (var (index, options) in choice.PossibleDeployment)
        {
            // A card may be listed and still not be deployable now; it is skipped and gets no
            // marks from this loop.
            if (!choice.CanDeployNow(State, index, out _, ftueStage))
                continue;

            var card = Cards[index];
            // While a hand card is dragged, only that card stays placeable: with card 3 dragged,
            // card 3 compares 3 with 3 and card 5 compares 3 with 5. With no hand card dragged,
            // each index is compared with itself and passes.
            card.CanPlace = (input.CardToPlace ?? index) == index && !card.IsBanned && Game.State.EndState is null;
            MarkOptions(card, options, choice.FullPreVisData);
        }

        // Follows the loop because MarkPlacing hands on the CanPlace value that the loop sets.
        if (input.CardToPlace is { } placed)
            MarkPlacing(Cards[placed], choice, input);

        if (input.CardToMove is { } moved)
        {
            // The options come from the initial choice, since the card has already been placed,
            // but the previews come from the current one.
            if (initialChoice?.PossibleDeployment.GetValueOrDefault(moved) is { } options)
                MarkOptions(Cards[moved], options, choice.FullPreVisData);
            MarkMoving(Cards[moved], initialChoice, input);
        }
    }

    void MarkOptions(CharacterModel card, List<DeploymentOption> options, FullPreVisData previews)
    {
        // Only slots that exist on the board get in, because SlotsOf drops unknown ids.
        var validSlots = new HashSet<string>();
        foreach (var slot in SlotsOf(options))
        {
            slot.ValidPlace = true;
            validSlots.Add(slot.SlotID);
        }

        foreach (var replaced in options.SelectMany(option => option.RemovedCards))
            Cards[replaced].ValidReplace = true;

        if (previews.GetValueOrDefault(card.CardIndex) is not { } preview)
            return;

        card.PreVisSlots = preview.GetSlots(validSlots);
        card.PreVisValidSlots = preview.GetKeys();
        card.PreVisCharacters = preview.GetCharacters(validSlots);
    }

    void MarkPlacing(CharacterModel card, ChooseActionInputPayload choice, InputState input)
    {
        card.Placing = true;
        // Being deployable does not make the card droppable: a banned card gets here with CanPlace
        // false, and its slots are then marked as not accepting it.
        if (choice.CanDeployNow(State, card.CardIndex, out var options, ftueStage))
            MarkDrag(card, options, card.CanPlace, input);
    }

    void MarkMoving(CharacterModel card, ChooseActionInputPayload? initialChoice, InputState input)
    {
        card.Moving = true;
        // Only the card placed by the last action may be dropped elsewhere. If the initial choice
        // does not allow the card, the undo and move flags that Place granted are withdrawn.
        if (initialChoice is not null && initialChoice.CanDeployNow(State, card.CardIndex, out var options, ftueStage))
            MarkDrag(card, options, card.WasLastPlacedThisTurn, input);
        else
            card.CanUndoPlacement = card.CanMovePlacement = false;
    }

    void MarkDrag(CharacterModel card, List<DeploymentOption> options, bool canDrop, InputState input)
    {
        foreach (var slot in SlotsOf(options))
            slot.CanPlace = canDrop;

        // Find gives null when the hovered slot is not among the options, which MarkHover shows as
        // an invalid hover.
        if (!string.IsNullOrEmpty(input.PlacingSlotID))
            MarkHover(card, options.Find(option => option.SlotId == input.PlacingSlotID));

        // A null or unknown id gives no slot, so nothing is refused.
        if (Slot(input.PlacingInvalidSlotID) is { } refused)
        {
            refused.InvalidPlacing = true;
            refused.SupportBlockers = BlockersBehind(refused);
        }
    }

    void MarkHover(CharacterModel card, DeploymentOption? option)
    {
        if (option is null)
        {
            card.HoveringInvalidSlot = true;
            return;
        }

        card.HoveringSlot = option.SlotId;
        card.HoveringValidSlot = true;
        Slot(option.SlotId)?.Placing = true;
        // Removed cards index this team's own cards, while the conflicting cards below are indexes
        // into the opponent's.
        foreach (var replaced in option.RemovedCards)
            Cards[replaced].Removing = true;
        ConflictingOpponentCards.AddRange(option.ConflictingCards);
    }

    /// <summary>Whether a card would support a slot, if nothing kept it from that.</summary>
    public bool IsSupportBlocked(string slotId) =>
        SlotsBehind(slotId)
            .Any(behind =>
                State.CardIn(behind.SlotID) is not null && !Game.State.CanSlotSupport(behind.SlotID, TeamIndex)
            );

    /// <summary>
    /// Takes blockers from all supporting slots behind, whether or not a card stands there, unlike
    /// IsSupportBlocked, which needs a card.
    /// </summary>
    List<SupportBlocker> BlockersBehind(SlotModel slot) =>
        [.. SlotsBehind(slot.SlotID).SelectMany(behind => Game.State.GetSupportBlockers(behind.SlotID, TeamIndex))];

    /// <summary>
    /// Keeps the incoming slots whose support state has an entry for this team; a null support
    /// state counts as having none.
    /// </summary>
    IEnumerable<SlotModel> SlotsBehind(string slotId) =>
        SlotsOf(Game.State.GetIncomingSlotIDs(slotId, TeamIndex))
            .Where(behind => behind.State.SupportState?.ContainsKey(TeamIndex) ?? false);

    void MarkOpponentPlacements(ChooseActionInputPayload choice)
    {
        // Slots of all deployable cards are marked together, so a mark does not tell which card
        // could go there.
        foreach (var card in choice.PossibleDeployment.Keys)
        {
            if (!choice.CanDeployNow(State, card, out var options, ftueStage))
                continue;

            foreach (var slot in SlotsOf(options))
                slot.CanOpponentPlace = true;
        }
    }

    void MarkCardPick(PickCardsPayload pick, InputState input)
    {
        // Both teams' models see the same offer, and a card index means something only within its
        // team: team 1's card 3 must not mark card 3 of team 0.
        foreach (var offered in pick.Cards.Where(card => card.Team == TeamIndex))
            Cards[offered.Card].CanBeSelected = true;

        foreach (var selected in input.SelectedCards?.Where(card => card.Team == TeamIndex) ?? [])
            Cards[selected.Card].IsSelected = true;
    }

    void MarkSlotPick(PickSlotsPayload pick, InputState input)
    {
        // Slots are shared by the teams, so there is no team filter; both models set the same
        // marks, and the repeat changes nothing.
        foreach (var slot in SlotsOf(pick.Slots))
            slot.CanBeSelected = true;

        foreach (var slot in SlotsOf(input.SelectedSlots ?? []))
            slot.IsSelected = true;
    }
}
