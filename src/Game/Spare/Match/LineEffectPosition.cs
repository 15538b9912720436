namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One side of a slot, as the end of a line.</summary>
public sealed record LineEffectPosition(string? SlotID, bool IsPlayer);
