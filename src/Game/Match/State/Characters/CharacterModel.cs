using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One card within a <see cref="GameModel"/>. Its team model fills in the slot and the flags.</summary>
public sealed class CharacterModel
{
    public CharacterModel(
        TeamModel team,
        int cardIndex,
        bool isPlayer,
        CharacterState state,
        CharacterState? lastState,
        CharacterTemplate? template,
        CardData? data
    )
    {
        Team = team;
        CardIndex = cardIndex;
        IsPlayer = isPlayer;
        State = state;
        LastState = lastState;
        Template = template;
        Data = data;
        CharacterRef = new(team.TeamIndex, cardIndex);

        foreach (var conflict in Game.State.ConflictStates)
        {
            IsConflicting |= conflict.Characters.Contains(CharacterRef);
            IsProvidingBackup |= conflict.BackUpCharacters.Contains(CharacterRef);
        }

        foreach (var reduction in team.State.CardCostReductions.Values)
            CardCostReduction += reduction.AmountFor(team.TeamIndex, cardIndex);
    }

    public TeamModel Team { get; }
    public int CardIndex { get; }
    public CharacterRef CharacterRef { get; }
    public bool IsPlayer { get; }
    public int CardCostReduction { get; }
    public CharacterState State { get; }

    /// <summary>The same card in the state shown before; none when it is new.</summary>
    public CharacterState? LastState { get; }
    public CharacterTemplate? Template { get; }
    public CardData? Data { get; }

    /// <summary>The slot that the card is in, is entering or is leaving.</summary>
    public string? SlotID { get; set; }
    public string? PreviewSlotID { get; set; }
    public bool CanPlace { get; set; }

    /// <summary>The card is being dragged out of the hand.</summary>
    public bool Placing { get; set; }
    public string? HoveringSlot { get; set; }
    public bool HoveringValidSlot { get; set; }
    public bool HoveringInvalidSlot { get; set; }
    public bool CanMovePlacement { get; set; }
    public bool CanUndoPlacement { get; set; }

    /// <summary>The card is being dragged off its slot.</summary>
    public bool Moving { get; set; }
    public bool CanDiscard { get; set; }
    public bool Discarding { get; set; }

    /// <summary>Some playable card could replace this one.</summary>
    public bool ValidReplace { get; set; }

    /// <summary>The dragged card would replace this one if it were dropped now.</summary>
    public bool Removing { get; set; }
    public bool CanBeSelected { get; set; }
    public bool IsSelected { get; set; }
    public bool PendingPlacement { get; set; }
    public bool LeavingPlacement { get; set; }
    public bool WasLastPlacedThisTurn { get; set; }
    public bool WasPlacedThisTurn { get; set; }
    public bool IsConflicting { get; }
    public bool IsProvidingBackup { get; }

    /// <summary>The slots that placing the card could affect.</summary>
    public IReadOnlyList<string> PreVisSlots { get; set; } = [];

    /// <summary>The slots for which the card has a preview.</summary>
    public IReadOnlyList<string> PreVisValidSlots { get; set; } = [];

    /// <summary>The cards that placing the card could affect.</summary>
    public IReadOnlyList<CharacterRef> PreVisCharacters { get; set; } = [];

    public GameModel Game => Team.Game;
    public int BannedCount => State.Banned;
    public bool IsBanned => BannedCount > 0;
    public bool IsObscured => State.IsObscured is { Value: true };
    public bool IsSeduced => State.Flags.Contains("seduced");
}
