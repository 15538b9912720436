namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What the dressing of one slot shows: the slot's definition, what it scores, and how to animate.</summary>
public sealed record BoardSlotModel : SlotDefinition
{
    public BoardSlotModel(string slotId, SlotDefinition definition, SlotScoring scoring = default)
        : base(definition) => (SlotID, ScoringAmount, IsPrince) = (slotId, scoring.Amount, scoring.IsPrince);

    public string SlotID { get; }
    public int ScoringAmount { get; }
    public bool IsPrince { get; }
    public Colour OwnerColour { get; init; }

    /// <summary>The stages that preview this slot's support, each with the slots that it leaves out.</summary>
    public FtueStagesModel? FtueStagesModel { get; init; }
    public bool SnapAnimations { get; init; }
    public bool PlayerIsDraggingCard { get; init; }

    public bool IsPlayers => SlotController == SlotController.Player;
    public bool IsOpponents => SlotController == SlotController.Opponent;
    public bool IsControlled => SlotController != SlotController.None;
    public bool IsKnight => ScoringAmount > 0 && !IsPrince;
    public bool HasBaseSupport => PlayerBaseSupport || OpponentBaseSupport;

    /// <summary>Whoever controls the slot also supports it.</summary>
    public bool IsSupportedByOwner =>
        (IsPlayers && PlayerSupportedSlots.Length > 0) || (IsOpponents && OpponentSupportedSlots.Length > 0);
}
