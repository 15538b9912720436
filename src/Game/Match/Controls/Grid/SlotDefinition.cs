using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Who holds a slot uncontested.</summary>
public enum SlotController
{
    None,
    Player,
    Opponent,
}

/// <summary>A slot's control, support and back-up, from the player's seat. The lists hold display ids.</summary>
public record SlotDefinition
{
    public string DisplayID { get; init; } = "";
    public SlotType SlotType { get; init; }
    public SlotController SlotController { get; init; }
    public bool SlotOccupied { get; init; }
    public bool HasPlayerCard { get; init; }
    public bool HasOpponentCard { get; init; }
    public bool DisplayScoring { get; init; }

    /// <summary>A stand-off keeps the card that holds the slot from giving support.</summary>
    public bool SupportBlocked { get; init; }

    /// <summary>The board's edge supports this slot.</summary>
    public bool PlayerBaseSupport { get; init; }
    public bool OpponentBaseSupport { get; init; }

    /// <summary>The slots to which lines lead from here.</summary>
    public string[] PlayerSupportingSlots { get; init; } = [];
    public string[] OpponentSupportingSlots { get; init; } = [];

    /// <summary>The slots from which lines lead here.</summary>
    public string[] PlayerSupportedSlots { get; init; } = [];
    public string[] OpponentSupportedSlots { get; init; } = [];

    /// <summary>The slots that this one supports, occupied or not.</summary>
    public string[] PlayerCanSupportSlots { get; init; } = [];
    public string[] OpponentCanSupportSlots { get; init; } = [];

    /// <summary>The contested slots that this one backs up.</summary>
    public string[] PlayerCanBackupSlots { get; init; } = [];
    public string[] OpponentCanBackupSlots { get; init; } = [];

    /// <summary>The slots that back this one up while it is contested.</summary>
    public string[] PlayerCanBeBackedUpSlots { get; init; } = [];
    public string[] OpponentCanBeBackedUpSlots { get; init; } = [];
}

/// <summary>What a slot is worth. The Prince's seat has no fixed amount.</summary>
public readonly record struct SlotScoring(int Amount, bool IsPrince)
{
    public SlotScoring(SlotType slotType, int lieutenantScore)
        : this(slotType == SlotType.Knight ? lieutenantScore : 0, slotType == SlotType.Prince) { }
}
