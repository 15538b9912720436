/*
 * Builds the SlotDefinition of a board slot as the local player should see it. Define is the
 * entry: it asks the state which cards lie in the slot, lets ControllerOf settle who holds it, and
 * collects the support and backup links of both sides. The state, the two team indexes, the moving
 * card and the preview flag are read once at construction, so a reader describes the moment it was
 * made. Slot ids go out through DisplayId, which translates them for a player whose index is not
 * 0.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Works out each slot's definition from a state and from the card that the player is holding.</summary>
sealed class SlotReader(GameModel game, InputState? input)
{
    readonly GameState state = game.State;
    readonly int player = game.PlayerIndex;
    readonly int opponent = game.OpponentIndex;
    /// <summary>
    /// Null when no input is under way, and then no card is left out of its slot.
    /// </summary>
    readonly int? movingCard = input?.HasInput() == true ? input.CardToMove : null;
    /// <summary>
    /// During input the lines are previewed only while a dragged card has no slot yet; without
    /// input, only if the player could deploy something.
    /// </summary>
    readonly bool previewSupportLines =
        input?.HasInput() == true
            ? input.CardToDrag is not null && string.IsNullOrEmpty(input.PlacingSlotID)
            : CanDeploy(game);

    public SlotDefinition Define(string id, BoardSlot slot)
    {
        // The state still lists a moving card in its old slot, so it is left out here: with card 3
        // in the slot and movingCard 3, playerCard is null.
        var playerCard = state.Teams[player].CardIn(id) is { } card && card != movingCard ? card : (int?)null;
        // A card held over this slot counts as the player's here, but not for SlotOccupied or the
        // controller, which look at playerCard.
        var hasPlayerCard = playerCard is not null || (input?.CardToDrag is not null && input.PlacingSlotID == id);
        var hasOpponentCard = state.Teams[opponent].CardIn(id) is not null;
        var controller = ControllerOf(id, playerCard, hasOpponentCard);
        return new()
        {
            DisplayID = DisplayId(id),
            SlotType = slot.Type,
            SlotController = controller,
            SlotOccupied = playerCard is not null || hasOpponentCard,
            HasPlayerCard = hasPlayerCard,
            HasOpponentCard = hasOpponentCard,
            DisplayScoring = state.GameTemplate.UsesSlotScoring,
            SupportBlocked = controller switch
            {
                SlotController.Player => state.SlotHasStandOff(player, id),
                SlotController.Opponent => state.SlotHasStandOff(opponent, id),
                _ => false,
            },
            PlayerBaseSupport = HasBaseSupport(id, slot, player),
            OpponentBaseSupport = HasBaseSupport(id, slot, opponent),
            PlayerSupportingSlots = DisplayIds(
                GameStateUtils.GetSupportingSlots(id, player, state, previewSupportLines, movingCard)
            ),
            OpponentSupportingSlots = DisplayIds(GameStateUtils.GetSupportingSlots(id, opponent, state, false)),
            PlayerSupportedSlots = hasPlayerCard ? DisplayIds(slot.GetSupportedSlots(player)) : [],
            OpponentSupportedSlots = hasOpponentCard ? DisplayIds(slot.GetSupportedSlots(opponent)) : [],
            PlayerCanSupportSlots = DisplayIds(GameStateUtils.GetSupportableSlots(id, player, state, movingCard)),
            OpponentCanSupportSlots = DisplayIds(GameStateUtils.GetSupportableSlots(id, opponent, state)),
            PlayerCanBackupSlots = DisplayIds(GameStateUtils.GetBackupableSlots(id, player, state)),
            OpponentCanBackupSlots = DisplayIds(GameStateUtils.GetBackupableSlots(id, opponent, state)),
            PlayerCanBeBackedUpSlots = DisplayIds(GameStateUtils.GetBackupSlots(id, player, state)),
            OpponentCanBeBackedUpSlots = DisplayIds(GameStateUtils.GetBackupSlots(id, opponent, state)),
        };
    }

    /// <summary>
    /// An empty option list for a slot does not count; one slot with at least one option is enough.
    /// </summary>
    static bool CanDeploy(GameModel game) =>
        game.State.InputRequired is { Type: InputRequiredTypes.ChooseAction } required
        && required.Payloads.GetValueOrDefault(game.PlayerIndex)?.ChooseAction is { } choice
        && choice.PossibleDeployment.Values.Any(options => options is { Count: > 0 });

    /// <summary>
    /// A slot that both sides hold or are moving into belongs to nobody.
    /// </summary>
    SlotController ControllerOf(string id, int? playerCard, bool hasOpponentCard)
    {
        if (playerCard is null)
            return hasOpponentCard && !IsMovingInto(id, player) ? SlotController.Opponent : SlotController.None;

        // A card placed by an action of the current turn already lies in the slot but does not
        // control it yet.
        var isOnlyPlanned =
            state.CurrentActions?.Any(action => action.PlaceCardIndex == playerCard && action.SlotId == id) == true;
        return hasOpponentCard || IsMovingInto(id, opponent) || isOnlyPlanned
            ? SlotController.None
            : SlotController.Player;
    }

    bool IsMovingInto(string id, int team) => state.Teams[team].CardMovingInto(id) is not null;

    /// <summary>
    /// Once SupportState exists it alone decides, and a team without an entry has no base support.
    /// The template's pawn slots count only while it is null.
    /// </summary>
    bool HasBaseSupport(string id, BoardSlot slot, int team) =>
        slot.SupportState is { } supports
            ? supports.GetValueOrDefault(team)?.Exists(support => support.SourceType == SupportSourceType.BoardEdge)
                == true
            : TemplateOf(id) is { Type: SlotType.Pawn } template && template.Owner == team;

    BoardTemplateSlot? TemplateOf(string id) => state.GameTemplate.BoardLayout.Slots.Find(slot => slot.ID == id);

    string DisplayId(string id) => player == 0 ? id : TemplateOf(id)?.DisplayID ?? id;

    /// <summary>
    /// May hand back the very array it was given, when there is nothing to translate.
    /// </summary>
    string[] DisplayIds(string[] ids) => player == 0 || ids is [] ? ids : Array.ConvertAll(ids, DisplayId);
}
