using System.Collections;
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace QuillmoorGames.Velk.LocalServer.Protocol;

/// <summary>The JSON dialect of the wire, the content files and the database: snake case, with nulls left out.</summary>
public static class Json
{
    public static JsonSerializerOptions Options { get; } =
        new()
        {
            PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
            DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
            RespectNullableAnnotations = true,
            RespectRequiredConstructorParameters = true,
            TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { AllowMissingNulls } },
            NumberHandling = JsonNumberHandling.AllowReadingFromString,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            Converters =
            {
                new JsonStringEnumConverter(JsonNamingPolicy.SnakeCaseLower, allowIntegerValues: false),
                new TimeConverter(),
                new TextConverter(),
            },
        };

    static readonly JsonSerializerOptions Answers = new(Options)
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { Abridge } },
    };

    public static string Write(object? value) => JsonSerializer.Serialize(value, Options);

    /// <summary>
    /// Writes what a client is sent. Whatever is 0, false or empty is left out, and a long number is a text. JSON inside a
    /// string, such as a payload or a stored value, stays whole.
    /// </summary>
    public static string WriteAnswer(object answer) => JsonSerializer.Serialize(answer, Answers);

    /// <summary>Reads text that the server wrote itself.</summary>
    public static T Read<T>(string text) =>
        JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException("The value is null.");

    /// <summary>Reads text that a client sent, and refuses the request when it has another shape.</summary>
    public static T ReadRequest<T>(string text)
    {
        try
        {
            return Read<T>(text);
        }
        catch (JsonException e)
        {
            throw Refusal.Invalid($"Malformed request at {e.Path ?? "$"}.");
        }
    }

    /// <summary>A null is left out, so whatever may be null can be missing.</summary>
    static void AllowMissingNulls(JsonTypeInfo type)
    {
        foreach (var member in type.Properties.Where(member => member.AssociatedParameter is { IsNullable: true }))
            member.IsRequired = false;
    }

    static void Abridge(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
        {
            if (member.PropertyType == typeof(long))
                member.NumberHandling = JsonNumberHandling.WriteAsString;
            else if (member.PropertyType.IsAssignableTo(typeof(IEnumerable)))
                member.ShouldSerialize = (_, value) => value is IEnumerable items && items.Cast<object>().Any();
        }
    }

    /// <summary>Writes times in UTC at a fixed width, because the client sorts them as text.</summary>
    sealed class TimeConverter : JsonConverter<DateTimeOffset>
    {
        public override DateTimeOffset Read(
            ref Utf8JsonReader reader,
            Type typeToConvert,
            JsonSerializerOptions options
        ) => reader.GetDateTimeOffset();

        public override void Write(Utf8JsonWriter writer, DateTimeOffset value, JsonSerializerOptions options) =>
            writer.WriteStringValue(
                value.UtcDateTime.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture)
            );
    }

    /// <summary>
    /// Writes long texts, most of which are JSON themselves, in pieces. To escape one at once, the writer sets aside six
    /// times its length, and keeps that for every thread that ever did so.
    /// </summary>
    sealed class TextConverter : JsonConverter<string>
    {
        const int PieceLength = 512;

        public override string? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.GetString();

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options)
        {
            var rest = value.AsSpan();
            for (; rest.Length > PieceLength; rest = rest[PieceLength..])
                writer.WriteStringValueSegment(rest[..PieceLength], isFinalSegment: false);
            writer.WriteStringValueSegment(rest, isFinalSegment: true);
        }
    }
}
