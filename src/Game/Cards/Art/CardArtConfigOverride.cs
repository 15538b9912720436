namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>What a card base changes in the art of every card shown on it, level by level.</summary>
public struct CardArtConfigOverride
{
    public CardArtLevelConfigOverride[]? Levels { get; set; }

    public readonly CardArtLevelConfigOverride? GetLevelClamped(int index) =>
        Levels is { Length: > 0 } levels ? levels[Math.Clamp(index, 0, levels.Length - 1)] : null;

    public readonly CardArtConfigOverride Clone() =>
        new() { Levels = [.. (Levels ?? []).Select(level => level.Clone())] };
}

/// <summary>What a card base changes at one art level.</summary>
public struct CardArtLevelConfigOverride
{
    public ImageSerializationLayerOverride[]? Layers { get; set; }
    public bool HideCardName { get; set; }

    public readonly CardArtLevelConfigOverride Clone() =>
        this with
        {
            Layers = Layers?.Select(change => change.Clone()).ToArray(),
        };
}
