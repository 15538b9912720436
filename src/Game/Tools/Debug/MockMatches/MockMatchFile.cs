using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using YamlDotNet.Serialization;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Reads a mock match's configuration from a YAML or JSON file, as the compact JSON that the server takes.</summary>
public static class MockMatchFile
{
    public static bool IsConfig(string path) => ConverterFor(path) is not null;

    public static async Task<string> GetDataFromFile(string path)
    {
        var convert =
            ConverterFor(path)
            ?? throw new NotSupportedException($"{Path.GetFileName(path)} is neither a .yaml nor a .json file");
        return convert(await File.ReadAllTextAsync(path).Tracked());
    }

    public static string FromYaml(string yaml) =>
        JsonConvert.SerializeObject(
            new Deserializer().Deserialize(yaml) ?? throw Empty(),
            new ParseNumbersJsonConverter()
        );

    /// <summary>The same document in another layout. Texts that look like times are left as they are.</summary>
    public static string Reformat(string json, Formatting formatting) =>
        JsonConvert
            .DeserializeObject<JToken>(json, new JsonSerializerSettings { DateParseHandling = DateParseHandling.None })
            ?.ToString(formatting)
        ?? throw Empty();

    static Func<string, string>? ConverterFor(string path) =>
        Path.GetExtension(path).ToLowerInvariant() switch
        {
            ".yaml" => FromYaml,
            ".json" => json => Reformat(json, Formatting.None),
            _ => null,
        };

    static InvalidDataException Empty() => new("The configuration is empty");

    /// <summary>YAML gives every scalar as text. This writes those that read as a number or a boolean as one.</summary>
    sealed class ParseNumbersJsonConverter : JsonConverter
    {
        public override bool CanRead => false;

        public override bool CanConvert(Type objectType) => objectType == typeof(string);

        public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer) =>
            throw new NotSupportedException();

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
        {
            var (text, culture) = ((string?)value, CultureInfo.InvariantCulture);
            if (long.TryParse(text, NumberStyles.Integer, culture, out var whole))
                writer.WriteValue(whole);
            else if (float.TryParse(text, NumberStyles.Float, culture, out var number) && float.IsFinite(number))
                writer.WriteValue(number);
            else if (bool.TryParse(text, out var flag))
                writer.WriteValue(flag);
            else
                writer.WriteValue(text);
        }
    }
}
