using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One card that is on the board, entering it or leaving it.</summary>
public sealed class BoardCardModel : BaseCardModel, IDisposable
{
    public BoardCardModel() { }

    /// <param name="card">Null for a card that the state no longer lists.</param>
    /// <param name="nextLocation">Where the card is going, if not where the state has it.</param>
    /// <param name="replaced">Another card has pushed it off its slot.</param>
    public BoardCardModel(CharacterModel? card, CardLocation? nextLocation = null, bool replaced = false)
        : base(card)
    {
        NextLocation = nextLocation ?? CardLocation;
        if (card is null)
            return;

        var (game, state) = (card.Game, card.State);
        TemplateId = state.TemplateId;
        ActiveAbility = game.State.GetCurrentActiveAbility();
        CardModel = new(card);
        CardWeight = card.Template?.Blood ?? 0;
        Phase = game.State.Phase;
        FtueStages = game.State.FtueStage;
        IsFtue = game.IsFtue;

        Replaced = replaced;
        SlotID = replaced ? null : card.SlotID;
        PreviewSlotID = card.PreviewSlotID;
        TransitionState = state.TransitionState;
        CanBeReplaced = card.ValidReplace;
        WasLastPlacedThisTurn = card.WasLastPlacedThisTurn;
        WasPlacedThisTurn = card.WasPlacedThisTurn;
        PendingPlacement = card.PendingPlacement;
        LeavingPlacement = card.LeavingPlacement;
        (PreviousLocation, PlacementIndex) = OriginOf(card);

        var dragged = game.InputState?.CardToDrag;
        Interacting = card.Moving;
        InteractingSomewhereElse = dragged is not null && !Interacting;
        OtherCardBeingDragged = dragged is not null && (dragged != CardIndex || !IsPlayerCard);
        CanMove =
            WasLastPlacedThisTurn
            && (game.State.EndState is not null || Phase == GamePhase.Turns)
            && card.CanMovePlacement;
        CanUndoPlacement = card.CanUndoPlacement && !IsFtue;
        CanBeSelected = card.CanBeSelected;
        IsSelected = card.IsSelected;
        HoveringValidSlot = card.HoveringValidSlot;
        HoveringInvalidSlot = card.HoveringInvalidSlot;

        CharacterModel? other = null;
        var slot = game.FindSlot(SlotID);
        IsSupported = slot?.State.HasSupport(TeamIndex) == true;
        IsSharingSpace =
            SlotID is not null && GameStateUtils.CardIsSharingSpace(game, TeamIndex, CardIndex, SlotID, out other);
        PreVisModel = new(Interacting ? game.FindSlot(game.InputState?.PlacingSlotID) : slot, card);
        ShowPendingOverlay =
            WasPlacedThisTurn
            || !state.Revealed
            || (!Interacting && IsSharingSpace && other?.WasPlacedThisTurn == true);

        if (game.State.EndState is { Dismissed: true, WinningTeam: var winner })
            IsLit = winner < 0 || winner == TeamIndex;
        IsGuarded = state.Influence.Protections is [_, ..];
        UsedSupport = state.UsedSupport;
        IsInConflict = card.IsConflicting;
        IsProvidingBackup = card.IsProvidingBackup;
        IsAttacking = state.Attacker;
        WillDie = state.IsDead;
        IsDefeated = state.IsDefeated || card.Removing;
        Removing = card.Removing;

        IsFaceUp = state.Revealed || (IsPlayerCard && !PendingPlacement && Phase != GamePhase.Resolution);
        RevealedEarly = state.RevealedEarly;
        if (state.Revealed && card.LastState is { } last)
            NoteReveal(card, last, other);
    }

    public override string? CardId => CardModel?.FullCardModel?.CardId;
    public ActiveCardModel? CardModel { get; init; }

    /// <summary>The card's printed cost, which chooses how hard it lands.</summary>
    public int CardWeight { get; init; }

    public GamePhase Phase { get; init; }
    public IReadOnlyList<FtueStage> FtueStages { get; init; } = [];
    public bool IsFtue { get; init; }

    public string? SlotID { get; init; }
    public string? PreviewSlotID { get; init; }
    public CardLocation PreviousLocation { get; init; }
    public CardLocation NextLocation { get; set; }
    public CardTransitionState? TransitionState { get; init; }
    public bool CanBeReplaced { get; init; }
    public bool Replaced { get; init; }
    public bool WasLastPlacedThisTurn { get; init; }
    public bool WasPlacedThisTurn { get; init; }
    public bool PendingPlacement { get; init; }
    public bool LeavingPlacement { get; init; }

    /// <summary>The order in which the opponent placed this card.</summary>
    public int PlacementIndex { get; init; }

    /// <summary>The card was not on the board in the previous state.</summary>
    public bool JustPlaced { get; set; }

    /// <summary>The card's view was taken from the pool for this state.</summary>
    public bool JustSpawned { get; set; }

    public bool? IsFaceUp { get; init; }
    public bool RevealedThisState { get; set; }
    public bool RevealedEarly { get; init; }
    public float? RevealOrderPercent { get; private set; }
    public bool PlacedBeforeOtherCard { get; private set; }

    public bool IsSharingSpace { get; init; }
    public bool IsInConflict { get; init; }
    public bool IsProvidingBackup { get; init; }
    public bool IsSupported { get; init; }
    public bool UsedSupport { get; init; }
    public bool IsAttacking { get; init; }

    /// <summary>The card cannot be weakened, transformed or destroyed.</summary>
    public bool IsGuarded { get; init; }
    public bool WillDie { get; set; }
    public bool IsDefeated { get; init; }
    public bool ShowPendingOverlay { get; init; }

    /// <summary>After the match, whether the card's side has won or drawn. Null until then.</summary>
    public bool? IsLit { get; init; }

    /// <summary>The dragged card would replace this one if it were dropped now.</summary>
    public bool Removing { get; init; }

    /// <summary>The player is dragging this card.</summary>
    public bool Interacting { get; init; }
    public bool InteractingSomewhereElse { get; init; }
    public bool OtherCardBeingDragged { get; init; }
    public bool HoveringValidSlot { get; init; }
    public bool HoveringInvalidSlot { get; init; }
    public bool CanMove { get; init; }
    public bool CanUndoPlacement { get; init; }
    public bool CanBeSelected { get; init; }
    public bool IsSelected { get; init; }

    /// <summary>A hand card is being placed, so the pointer must reach the slot beneath.</summary>
    public bool DisableRaycast { get; init; }

    public Action? Selected { get; set; }
    public Action? ShowDetail { get; set; }

    /// <summary>The player has tried to drag the card, which must stay where it is.</summary>
    public Action? DragRefused { get; set; }

    public void Dispose() => Selected = ShowDetail = DragRefused = null;

    static (CardLocation Location, int PlacementIndex) OriginOf(CharacterModel card)
    {
        if (card.LastState is null)
            return default;

        var team = card.Team.State;
        return !card.IsPlayer && team.TransitioningCards.TryGetValue(card.CardIndex, out var transition)
            ? (transition.FromLocation, Math.Max(team.PlacementOrder.IndexOf(card.CardIndex), 0))
            : (card.Game.LastState.GetCardLocation(card.CharacterRef), 0);
    }

    void NoteReveal(CharacterModel card, CharacterState last, CharacterModel? other)
    {
        RevealedThisState = !last.Revealed && card.Game.LastState?.GetActiveCardPosition(card.CharacterRef) is not null;

        var order = card.Game.State.RevealOrder;
        var index = order.IndexOf(card.CharacterRef);
        if (index < 0)
            return;

        RevealOrderPercent = (float)index / order.Count;
        PlacedBeforeOtherCard = other is not null && index < order.IndexOf(other.CharacterRef);
    }
}
