namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>A rise in score that the player has yet to see; the default means none.</summary>
public readonly record struct CollectionLevelIncrease(int Start, int End);
