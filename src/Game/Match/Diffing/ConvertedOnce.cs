using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>
/// For a large member that seldom changes: each state made from a document shares the last one's record, until a delta
/// reaches into that part of the document. Nobody may change such a record.
/// </summary>
sealed class ConvertedOnce : JsonConverter
{
    public override bool CanWrite => false;

    /// <summary>To be called for every node whose children change.</summary>
    public static void Forget(JContainer node)
    {
        for (JContainer? part = node; part is not null; part = part.Parent)
            part.RemoveAnnotations<Converted>();
    }

    public override bool CanConvert(Type objectType) => true;

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        if (reader is not JTokenReader { CurrentToken: JContainer node })
            return serializer.Deserialize(reader, objectType);

        if (node.Annotation<Converted>() is { } earlier)
        {
            reader.Skip();
            return earlier.Record;
        }

        var record = serializer.Deserialize(reader, objectType);
        node.AddAnnotation(new Converted(record));
        return record;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException();

    sealed record Converted(object? Record);
}
