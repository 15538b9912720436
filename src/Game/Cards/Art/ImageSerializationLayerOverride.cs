using MessagePack;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Which layers of a stack an override changes.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), InsertionType.Replace)]
public enum InsertionType
{
    Replace,
    InsertIfMissing,
    ApplyToAll,
    ApplyToAllWithMaterial,
    ApplyToAllWithPrefix,
    ApplyToAllWithoutPrefix,
    ApplyToAllWithPrefixAndMaterial,
}

/// <summary>The rule by which an override enters a stack of layers.</summary>
[MessagePackObject]
public struct ImageLayerInsertion
{
    [Key(0)]
    public InsertionType Type { get; set; }

    [Key(1)]
    public bool PrependInstead { get; set; }

    /// <summary>The layer that an inserted one goes next to; without it, the end of the stack.</summary>
    [Key(2)]
    public string? RelativeLayer { get; set; }

    /// <summary>The material that a layer must have, for the rules that test one.</summary>
    [Key(3)]
    public string? MaterialId { get; set; }

    public readonly ImageLayerInsertion Clone() => this;
}

/// <summary>A change to a stack of layers: the values, and the rule that says where they go.</summary>
[MessagePackObject]
public struct ImageSerializationLayerOverride
{
    public ImageSerializationLayerOverride(ImageSerialization layer) =>
        ImageSerialization = layer with { MaterialId = layer.MaterialId is "" ? null : layer.MaterialId };

    [Key(0)]
    public ImageSerialization ImageSerialization { get; set; }

    [Key(1)]
    public ImageLayerInsertion InsertionConfig { get; set; }

    [IgnoreMember, JsonIgnore]
    public string? Name
    {
        readonly get => ImageSerialization.Name;
        set => ImageSerialization = ImageSerialization with { Name = value };
    }

    [IgnoreMember, JsonIgnore]
    public string? MaterialId
    {
        readonly get => ImageSerialization.MaterialId;
        set => ImageSerialization = ImageSerialization with { MaterialId = value };
    }

    [IgnoreMember, JsonIgnore]
    public MaterialPropertySerialization[]? MaterialSettings
    {
        readonly get => ImageSerialization.MaterialSettings;
        set => ImageSerialization = ImageSerialization with { MaterialSettings = value };
    }

    /// <summary>A new stack: the given layers with each override applied in turn.</summary>
    public static ImageSerialization[] Apply(
        IEnumerable<ImageSerialization>? layers,
        IEnumerable<ImageSerializationLayerOverride> overrides
    )
    {
        List<ImageSerialization> result = [.. layers ?? []];
        foreach (var change in overrides)
            change.InsertIntoList(result);
        return [.. result];
    }

    public readonly ImageSerializationLayerOverride Clone() =>
        this with
        {
            ImageSerialization = ImageSerialization.Clone(),
        };

    /// <summary>Applies this override to the list in place, and returns the list.</summary>
    public readonly List<ImageSerialization> InsertIntoList(List<ImageSerialization> layers)
    {
        if (InsertionConfig.Type is >= InsertionType.ApplyToAll and <= InsertionType.ApplyToAllWithPrefixAndMaterial)
            MergeIntoSelected(layers);
        else if (IndexOf(layers, Name) is var index and >= 0)
            layers[index] = layers[index].WithOverride(this);
        else if (InsertionConfig.Type == InsertionType.InsertIfMissing)
            layers.Insert(InsertionIndex(layers), ImageSerialization);

        return layers;
    }

    static int IndexOf(List<ImageSerialization> layers, string? name) => layers.FindIndex(layer => layer.Name == name);

    readonly void MergeIntoSelected(List<ImageSerialization> layers)
    {
        for (var i = 0; i < layers.Count; i++)
        {
            if (Selects(layers[i]))
                layers[i] = layers[i].WithOverride(this);
        }
    }

    readonly bool Selects(ImageSerialization layer)
    {
        var hasMaterial = layer.MaterialId == InsertionConfig.MaterialId;
        var hasPrefix = Name is { } prefix && (layer.Name ?? "").StartsWith(prefix, StringComparison.Ordinal);
        return InsertionConfig.Type switch
        {
            InsertionType.ApplyToAllWithMaterial => hasMaterial,
            InsertionType.ApplyToAllWithPrefix => hasPrefix,
            InsertionType.ApplyToAllWithoutPrefix => Name is not null && !hasPrefix,
            InsertionType.ApplyToAllWithPrefixAndMaterial => hasPrefix && hasMaterial,
            _ => true,
        };
    }

    readonly int InsertionIndex(List<ImageSerialization> layers)
    {
        var neighbour = string.IsNullOrEmpty(InsertionConfig.RelativeLayer)
            ? -1
            : IndexOf(layers, InsertionConfig.RelativeLayer);
        if (neighbour < 0)
            return InsertionConfig.PrependInstead ? 0 : layers.Count;

        return InsertionConfig.PrependInstead ? neighbour : neighbour + 1;
    }
}
