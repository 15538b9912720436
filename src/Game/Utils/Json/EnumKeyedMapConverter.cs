/*
 * Reads the map with text keys first, then converts each key as a JSON string through the
 * serializer, which applies the enumeration's converter. Writing is left to the serializer's
 * default.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Reads a map's keys through their enumeration's own converter, so that an unknown name does not fail the read.</summary>
public sealed class EnumKeyedMapConverter<TKey, TValue> : JsonConverter<Dictionary<TKey, TValue>>
    where TKey : struct, Enum
{
    public override bool CanWrite => false;

    public override Dictionary<TKey, TValue>? ReadJson(
        JsonReader reader,
        Type objectType,
        Dictionary<TKey, TValue>? existingValue,
        bool hasExistingValue,
        JsonSerializer serializer
    )
    {
        // A JSON null keeps the value that was already there.
        if (serializer.Deserialize<Dictionary<string, TValue>>(reader) is not { } byName)
            return existingValue;

        var map = new Dictionary<TKey, TValue>();
        foreach (var (name, value) in byName)
            map[new JValue(name).ToObject<TKey>(serializer)] = value;
        return map;
    }

    public override void WriteJson(JsonWriter writer, Dictionary<TKey, TValue>? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
