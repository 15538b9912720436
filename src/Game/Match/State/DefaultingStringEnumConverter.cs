using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Reads an enumeration by its wire strings, and anything unreadable as a default member.</summary>
public sealed class DefaultingStringEnumConverter(object defaultValue) : StringEnumConverter
{
    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        try
        {
            return base.ReadJson(reader, objectType, existingValue, serializer) ?? defaultValue;
        }
        catch (JsonException)
        {
            // An object or an array must be passed over, or the surrounding record would read its insides.
            reader.Skip();
            return defaultValue;
        }
    }
}
