/*
 * Turns a flat YAML mapping into one of four kinds of asset path. ReadYaml first collects the
 * whole mapping as text, then looks for identifying members in a fixed order, and the first one
 * present decides the kind. The requested type does not affect the choice.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;
using YamlDotNet.Serialization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Reads an asset path from YAML, telling its kind by the names of its members.</summary>
public sealed class AssetPathConverter : IYamlTypeConverter
{
    public bool Accepts(Type type) => type.IsAssignableTo(typeof(IAssetPath));

    public object ReadYaml(IParser parser, Type type, ObjectDeserializer rootDeserializer)
    {
        var members = ReadMapping(parser);
        if (members.TryGetValue("ShopBackgroundID", out var shopBackground))
            return new ShopBackgroundTexturePath(shopBackground, members["TextureID"]);
        if (members.TryGetValue("BackgroundID", out var background))
            return new BackgroundTexturePath(background, members["TextureID"]);
        // The identifying member commits to a kind: a mapping with CardID but no VariantID fails
        // with a KeyNotFoundException instead of trying the next kind.
        if (members.TryGetValue("CardID", out var card))
            return new CardTexturePath(card, members["VariantID"], members["TextureID"]);
        if (members.TryGetValue("PackID", out var pack))
            return new PackTexturePath(pack);

        throw new ArgumentOutOfRangeException(null, $"Unknown asset path type: {type}");
    }

    public void WriteYaml(IEmitter emitter, object? value, Type type, ObjectSerializer serializer) =>
        throw new NotSupportedException("Asset paths are only read from YAML.");

    /// <summary>
    /// Consumes the closing event as well, which leaves the parser at whatever follows the mapping.
    /// </summary>
    static Dictionary<string, string> ReadMapping(IParser parser)
    {
        if (!parser.TryConsume<MappingStart>(out _))
            throw new YamlException("Expected a mapping start.");

        var members = new Dictionary<string, string>();
        // The index is evaluated before the assigned value, so the key is consumed first. A
        // repeated key keeps its last value, and a nested mapping or sequence makes Consume throw.
        while (!parser.TryConsume<MappingEnd>(out _))
            members[parser.Consume<Scalar>().Value] = parser.Consume<Scalar>().Value;
        return members;
    }
}
