namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The shapes of one slot, and the lines that lead from its lower and upper edge, by the slot they lead to.</summary>
public sealed record SlotMeshList(
    Mesh OwnershipOverlay,
    Mesh SlotHighlight,
    Mesh FtueCardHighlight,
    Mesh FtueSlotHighlight,
    Mesh SlotCollision,
    IReadOnlyDictionary<string, Mesh> SupportBottom,
    IReadOnlyDictionary<string, Mesh> SupportTop
);
