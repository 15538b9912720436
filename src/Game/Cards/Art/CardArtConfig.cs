using MessagePack;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The art of one card variant: a picture for each visual level, level 1 first.</summary>
[MessagePackObject]
public struct CardArtConfig
{
    [Key(0)]
    public CardArtLevelConfig[]? Levels { get; set; }

    /// <summary>The picture at an index (the visual level less one), or the nearest there is.</summary>
    public readonly CardArtLevelConfig? GetLevelClamped(int index)
    {
        if (Levels is not { Length: > 0 } levels)
            return null;

        if (CardDataService.ForceCardLevelEnabled)
            index = CardDataService.ForcedCardLevel - 1;

        return levels[Math.Clamp(index, 0, levels.Length - 1)];
    }

    public readonly CardArtConfig Clone() => new() { Levels = [.. (Levels ?? []).Select(level => level.Clone())] };

    public readonly CardArtConfig WithOverride(CardArtConfigOverride changes)
    {
        var overrides = changes.Levels ?? [];
        return new()
        {
            Levels =
            [
                .. (Levels ?? []).Select(
                    (level, i) => i < overrides.Length ? level.WithOverride(overrides[i]) : level.Clone()
                ),
            ],
        };
    }

    /// <summary>Turns every level stored as changes to the one before it into a full picture, in place.</summary>
    public readonly void ResolveLevels()
    {
        for (var i = 1; i < Levels?.Length; i++)
            Levels[i].ApplyOverrides(Levels[i - 1].Layers);
    }
}

/// <summary>The picture of one art level.</summary>
[MessagePackObject]
public struct CardArtLevelConfig
{
    [Key(0)]
    public ImageSerialization[]? Layers { get; set; }

    [Key(1)]
    public bool HideCardName { get; set; }

    /// <summary>Present while the level is still expressed as changes to the previous one.</summary>
    [Key(2)]
    public ImageSerializationLayerOverride[]? LayerOverrides { get; set; }

    public readonly CardArtLevelConfig Clone() =>
        this with
        {
            Layers = Layers?.Select(layer => layer.Clone()).ToArray(),
            LayerOverrides = LayerOverrides?.Select(change => change.Clone()).ToArray(),
        };

    public readonly CardArtLevelConfig WithOverride(CardArtLevelConfigOverride changes)
    {
        var result = Clone();
        result.HideCardName |= changes.HideCardName;
        if (changes.Layers is not null)
            result.Layers = ImageSerializationLayerOverride.Apply(result.Layers, changes.Layers);
        return result;
    }

    /// <summary>Replaces this level's layers with the previous level's, changed by its overrides.</summary>
    public void ApplyOverrides(ImageSerialization[]? previousLayers)
    {
        if (LayerOverrides is null)
            return;

        if (previousLayers is null)
        {
            GameLogger.Warning("Previous layers are null, cannot apply overrides");
            return;
        }

        Layers = ImageSerializationLayerOverride.Apply(previousLayers, LayerOverrides);
        LayerOverrides = null;
    }
}
