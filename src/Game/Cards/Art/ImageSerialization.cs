/*
 * Holds one layer as a struct whose inputs sit in an array, so a plain copy shares that array and
 * Clone is needed for an independent one. WithOverride builds a changed layer and is what
 * ImageSerializationLayerOverride calls for the layers it alters. GetAssets gathers the textures
 * of a whole stack.
 */
using MessagePack;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>One layer of a picture: a named material and its inputs.</summary>
[MessagePackObject]
public struct ImageSerialization : IEquatable<ImageSerialization>
{
    [Key(0)]
    public string? Name { get; set; }

    [Key(1)]
    public string? MaterialId { get; set; }

    [Key(2)]
    public MaterialPropertySerialization[]? MaterialSettings { get; set; }

    public static bool operator ==(ImageSerialization left, ImageSerialization right) => left.Equals(right);

    public static bool operator !=(ImageSerialization left, ImageSerialization right) => !left.Equals(right);

    public readonly ImageSerialization Clone() =>
        this with
        {
            MaterialSettings = MaterialSettings?.Select(property => property.Clone()).ToArray(),
        };

    public readonly ImageSerialization WithOverride(ImageSerializationLayerOverride changes) =>
        WithOverride(changes.ImageSerialization);

    /// <summary>A copy with the other layer's material, if it names one, and its inputs laid over ours.</summary>
    public readonly ImageSerialization WithOverride(ImageSerialization changes)
    {
        // Starting from a clone leaves this layer's own array untouched; null settings become an
        // empty list.
        List<MaterialPropertySerialization> settings = [.. Clone().MaterialSettings ?? []];
        foreach (var property in changes.MaterialSettings ?? [])
        {
            // Inputs are matched by name: A=1, B=2 changed by B=3, C=4 gives A=1, B=3, C=4, with B
            // keeping its place and C added at the end.
            var index = settings.FindIndex(existing => existing.Name == property.Name);
            if (index >= 0)
                settings[index] = property;
            else
                settings.Add(property);
        }

        return this with
        {
            MaterialId = string.IsNullOrEmpty(changes.MaterialId) ? MaterialId : changes.MaterialId,
            MaterialSettings = [.. settings],
        };
    }

    /// <summary>
    /// Inputs are compared in order, and a null array equals an empty one because both give an
    /// empty span.
    /// </summary>
    public readonly bool Equals(ImageSerialization other) =>
        Name == other.Name
        && MaterialId == other.MaterialId
        && MaterialSettings.AsSpan().SequenceEqual(other.MaterialSettings);

    public override readonly bool Equals(object? obj) => obj is ImageSerialization other && Equals(other);

    /// <summary>
    /// The inputs are left out because equal layers may hold slightly different colours or vectors,
    /// and equal layers must have equal hashes.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(Name, MaterialId);
}

/// <summary>Queries over a stack of layers.</summary>
public static class ImageSerializationExtensions
{
    /// <summary>The textures that the layers use, each once.</summary>
    public static List<IAssetPath> GetAssets(this IEnumerable<ImageSerialization>? layers)
    {
        List<IAssetPath> assets = [];
        foreach (var property in (layers ?? []).SelectMany(layer => layer.MaterialSettings ?? []))
        {
            // The linear search keeps the textures in order of first use.
            if (
                property is { Type: MaterialPropertyType.Texture, TexturePath: { } path }
                && !assets.Exists(path.Equals)
            )
                assets.Add(path);
        }

        return assets;
    }
}
