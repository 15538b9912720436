using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What the drag effect knows of the place under a dragged card.</summary>
public readonly record struct HoveringState(
    bool IsHovering,
    bool IsPositive,
    bool IsNegative,
    List<string>? Slots,
    List<string>? ValidSlots,
    List<CharacterRef>? Characters,
    string? SlotID
);
