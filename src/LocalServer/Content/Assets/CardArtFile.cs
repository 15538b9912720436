/*
 * Turns the characters into a tree of dictionaries and arrays, then encodes that tree as
 * MessagePack. Config, FirstLevel, LaterLevel, Layer and Setting build the tree with Record and
 * List, and the private Write walks it recursively. Fields carry no names, so their order and
 * number in each Record call are the file format. DataFiles calls the public Write for the full
 * file and for an empty one.
 */
using System.Buffers;
using MessagePack;

namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>Writes the MessagePack file of card art: card id, then variant id, then the levels. Each record is an array of its fields.</summary>
static class CardArtFile
{
    /// <summary>
    /// The shimmer is 0 up to level 3, 0.2 at level 4, 0.4 at level 5, and so on.
    /// </summary>
    const int FirstShimmeringLevel = 4;
    const float ShimmerPerLevel = 0.2f;
    const int ApplyToAll = 2;
    const int CardTexturePath = 0;

    /// <summary>
    /// The file holds a type's index here, such as 3 for Float, so the order must stay. A name that
    /// is not listed would be written as -1.
    /// </summary>
    static readonly string[] SettingTypes = ["None", "Color", "Vector", "Float", "Texture"];

    /// <summary>A split card is one level past the top.</summary>
    public static IEnumerable<int> Levels => Enumerable.Range(1, Catalogue.CardLevels.MaxLevel + 1);

    public static byte[] Write(IEnumerable<Character> cards)
    {
        var buffer = new ArrayBufferWriter<byte>();
        var writer = new MessagePackWriter(buffer);
        // The lambda declares object as its result so that this becomes a Dictionary of string to
        // object, the only map type that the private Write recognises. No cards give an empty map.
        Write(
            ref writer,
            cards.ToDictionary(
                card => card.Id,
                object (card) => card.Variants().ToDictionary(variant => variant.VariantId, Config)
            )
        );
        // Hands the writer's pending bytes to the buffer. Without it, WrittenSpan could miss them.
        writer.Flush();
        return buffer.WrittenSpan.ToArray();
    }

    static object Config(CardVariant card) =>
        Record(List(Levels.Select(level => level == 1 ? FirstLevel(card) : LaterLevel(level))));

    static object FirstLevel(CardVariant card) =>
        Record(
            List([
                Layer(ArtLayer.OfCard(card, ArtLayer.Sky, -1)),
                Layer(ArtLayer.OfCard(card, ArtLayer.Figure, 0)),
                Layer(ArtLayer.OfCard(card, ArtLayer.Foreground, 1)),
            ]),
            false,
            null
        );

    /// <summary>Later levels are written as changes to the level before.</summary>
    static object LaterLevel(int level)
    {
        var shimmer = MaterialSetting.Number(
            "_Shimmer",
            Math.Max(0, level - FirstShimmeringLevel + 1) * ShimmerPerLevel
        );
        // The layers field is null and the third field holds the change, the reverse of
        // FirstLevel. The layer's name is empty because the change applies to all.
        return Record(null, false, List([Record(Layer(new("", [shimmer])), Record(ApplyToAll, false, null, null))]));
    }

    static object Layer(ArtLayer layer) => Record(layer.Name, layer.MaterialId, List(layer.Settings.Select(Setting)));

    static object Setting(MaterialSetting setting)
    {
        // Every value has its slot whatever the type: an unset colour or vector becomes zeros, and
        // an unset path null.
        var (r, g, b, a) = setting.Colour.GetValueOrDefault();
        var (x, y, z, w) = setting.Vector.GetValueOrDefault();
        // Only the values are written, so the order in which ArtLayer adds the path's keys
        // matters: card, variant, texture.
        var path = setting.TexturePath is { } parts ? Record(CardTexturePath, List(parts.Values)) : null;
        return Record(
            setting.Name,
            SettingTypes.IndexOf(setting.Type),
            Record(r, g, b, a),
            Record(x, y, z, w),
            setting.Float,
            path
        );
    }

    static object Record(params object?[] fields) => fields;

    /// <summary>
    /// Returns object, not an array type: Record takes params, and would otherwise spread a lone
    /// list into its own fields instead of nesting it.
    /// </summary>
    static object List(IEnumerable<object> items) => items.ToArray();

    /// <summary>
    /// The writer is a struct, so it goes by reference to keep its position through the recursion.
    /// Null reaches the default case and is written as nil; a type without a case, such as double,
    /// fails on the cast to string.
    /// </summary>
    static void Write(ref MessagePackWriter writer, object? value)
    {
        switch (value)
        {
            case Dictionary<string, object> map:
                writer.WriteMapHeader(map.Count);
                foreach (var (key, item) in map)
                {
                    writer.Write(key);
                    Write(ref writer, item);
                }
                break;
            case object?[] items:
                writer.WriteArrayHeader(items.Length);
                foreach (var item in items)
                    Write(ref writer, item);
                break;
            case bool flag:
                writer.Write(flag);
                break;
            case int number:
                writer.Write(number);
                break;
            case float number:
                writer.Write(number);
                break;
            default:
                writer.Write((string?)value);
                break;
        }
    }
}
