/*
 * Passes JSON through one shared serialiser, using in-memory streams on both sides.
 */
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Files;

/// <summary>Compact UTF-8 JSON with the library's default settings.</summary>
public sealed class JSONService : IJSONService
{
    readonly JsonSerializer serialiser = new();

    public object? Deserialise(Type type, byte[] json)
    {
        using var reader = new StreamReader(new MemoryStream(json));
        return serialiser.Deserialize(reader, type);
    }

    public byte[] Serialise(object? source)
    {
        using var bytes = new MemoryStream();
        // The writer buffers text, so it must be disposed before the bytes are taken. ToArray
        // still works on the closed stream.
        using (var writer = new StreamWriter(bytes))
            serialiser.Serialize(writer, source);
        return bytes.ToArray();
    }
}
