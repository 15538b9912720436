/*
 * Builds one team's view of a match state: a model for each card, the hand, and the marks on slots
 * that the caller passes in. The constructor does all the work, and its order matters. Cards come
 * first because everything else indexes them, then the marks for this turn's actions, which
 * placing reads to grant undo and move. Moving cards follow the settled ones and may override
 * their slot. The player's input comes last, since it can withdraw what placing granted.
 */
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One team within a <see cref="GameModel"/>. Building it marks its cards on the shared slot models.</summary>
public sealed partial class TeamModel
{
    readonly Dictionary<string, SlotModel> slots;
    readonly FtueStage? ftueStage;

    public TeamModel(
        GameModel game,
        GameState state,
        GameState? lastState,
        int teamIndex,
        int playerIndex,
        InputState? inputState,
        Dictionary<string, SlotModel> slots,
        ICardDataService? cardDataService,
        bool actionsLocked,
        FtueStage? uncompletedFtueStage
    )
    {
        this.slots = slots;
        ftueStage = uncompletedFtueStage;
        Game = game;
        TeamIndex = teamIndex;
        IsPlayer = teamIndex == playerIndex;
        // Only the first team in the priority list has the initiative; with a null or empty list
        // no team has it.
        HasInitiative = state.TeamPriority is [var first, ..] && first == teamIndex;
        State = state.Teams[teamIndex];
        LastState = lastState?.Teams.ElementAtOrDefault(teamIndex);

        var templates = state.StaticGameState?.CharacterTemplates;
        // The array keeps the order and length of the state's list, because the hand, the slots
        // and the actions refer to cards by position. Leaving one out would shift the rest.
        Cards =
        [
            .. State.Cards.Select(
                (card, index) =>
                    new CharacterModel(
                        this,
                        index,
                        IsPlayer,
                        card,
                        LastState?.Cards.ElementAtOrDefault(index),
                        templates?.GetValueOrDefault(card.TemplateId),
                        cardDataService?.FindCard(card.Id)
                    )
            ),
        ];
        Hand = [.. State.Hand.Select(card => Cards[card])];

        // Looked up by the player's index, so the opponent's model gets the player's initial
        // choice as well.
        var initialChoice = state.InputRequired?.InitialPayloads?.GetValueOrDefault(playerIndex)?.ChooseAction;
        // A missing initial choice fails the pattern just as a forced one does, so neither allows
        // undo.
        var undoAllowed = IsPlayer && !actionsLocked && initialChoice is { Forced: false };
        if (IsPlayer)
            MarkActions(state.CurrentActions);
        PlaceCardsInSlots(undoAllowed);
        PlaceMovingCards(undoAllowed);

        if (state.InputRequired is { } required && inputState is not null)
            MarkInput(required, initialChoice, inputState);
    }

    public GameModel Game { get; }
    public int TeamIndex { get; }
    public bool IsPlayer { get; }
    public TeamState State { get; }
    public TeamState? LastState { get; }

    /// <summary>By card index.</summary>
    public CharacterModel[] Cards { get; }
    public CharacterModel[] Hand { get; }

    /// <summary>The opponent's cards that the dragged card would fight if it were dropped now.</summary>
    public List<int> ConflictingOpponentCards { get; } = [];
    public bool HasInitiative { get; }

    void MarkActions(IReadOnlyList<SingleAction>? actions)
    {
        // Only the final action counts: if it places no card, no card is marked as last, even when
        // an earlier action placed one.
        if (actions is [.., { PlaceCardIndex: { } last }])
            Cards[last].WasLastPlacedThisTurn = true;

        foreach (var card in Cards)
            card.WasPlacedThisTurn = actions.Places(card.CardIndex);
    }

    void PlaceCardsInSlots(bool undoAllowed)
    {
        foreach (var (slotId, index) in State.ActiveCards)
        {
            // An empty slot holds -1, which cannot index the cards. A slot id that the board lacks
            // is skipped too.
            if (index < 0 || !slots.TryGetValue(slotId, out var slot))
                continue;

            Place(Cards[index], slotId, undoAllowed);
            slot.Cards.Add(new(slot, TeamIndex, index));
        }
    }

    void PlaceMovingCards(bool undoAllowed)
    {
        foreach (var (index, move) in State.TransitioningCards)
        {
            if (index < 0)
                continue;

            var card = Cards[index];
            // Arrival is tested first, so a card going from one slot to another is pending at its
            // destination and is not marked as leaving.
            if (move.ToLocation == CardLocation.Active)
            {
                Place(card, move.ToSlot, undoAllowed);
                card.PendingPlacement = true;
                if (Slot(move.ToSlot) is { } slot)
                    slot.PendingCards.Add(new(slot, TeamIndex, index));
            }
            else if (move.FromLocation == CardLocation.Active)
            {
                // Sets the slot without Place, so leaving the board grants no undo or move.
                card.SlotID = move.FromSlot;
                card.LeavingPlacement = true;
                if (Slot(move.FromSlot) is { } slot)
                    slot.LeavingCards.Add(new(slot, TeamIndex, index));
            }
        }
    }

    static void Place(CharacterModel card, string? slotId, bool undoAllowed)
    {
        card.SlotID = slotId;
        // Undo is for the last placed card, moving for any card placed this turn: after placing
        // card 3 and then card 5, both can move but only 5 can be undone.
        card.CanUndoPlacement = undoAllowed && card.WasLastPlacedThisTurn;
        card.CanMovePlacement = undoAllowed && card.WasPlacedThisTurn;
    }

    /// <summary>
    /// The null check is needed because a dictionary lookup throws on a null key.
    /// </summary>
    SlotModel? Slot(string? slotId) => slotId is null ? null : slots.GetValueOrDefault(slotId);

    /// <summary>
    /// OfType drops the nulls that unknown ids give, so callers need no check. The sequence is lazy
    /// and looks the slots up again each time it is enumerated.
    /// </summary>
    IEnumerable<SlotModel> SlotsOf(IEnumerable<string> slotIds) => slotIds.Select(Slot).OfType<SlotModel>();

    IEnumerable<SlotModel> SlotsOf(List<DeploymentOption> options) => SlotsOf(options.Select(option => option.SlotId));
}
