using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What the drag effect knows of the place under a dragged card.</summary>
public readonly record struct HoveringState(
    bool IsHovering,
    bool IsPositive,
    bool IsNegative,
    IReadOnlyList<string>? Slots,
    IReadOnlyList<string>? ValidSlots,
    IReadOnlyList<CharacterRef>? Characters,
    string? SlotID
);
