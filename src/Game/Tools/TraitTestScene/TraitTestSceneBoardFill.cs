namespace QuillmoorGames.Velk.Game.TraitTestScene;

/// <summary>Who starts with a card in one slot.</summary>
public readonly record struct TraitTestSceneBoardFillSlot(
    string SlotId,
    bool HasPlayerCard = false,
    bool HasOpponentCard = false,
    bool IsConflicting = false
);

/// <summary>The slots that start occupied. Of several entries for one slot, the first holds.</summary>
public sealed record TraitTestSceneBoardFill(params TraitTestSceneBoardFillSlot[] Slots)
{
    /// <summary>The cards of all entries, for both teams.</summary>
    public int Count => Slots.Count(slot => slot.HasPlayerCard) + Slots.Count(slot => slot.HasOpponentCard);

    public bool HasCard(string slotId, bool player) =>
        player ? Find(slotId).HasPlayerCard : Find(slotId).HasOpponentCard;

    public bool IsConflicting(string slotId) => Find(slotId).IsConflicting;

    TraitTestSceneBoardFillSlot Find(string slotId) => Array.Find(Slots, slot => slot.SlotId == slotId);
}
