using System.Text.Json;
using System.Text.Json.Serialization;

namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>Reads the authored files of Content/Data and Art/Parts, which are embedded in the assembly.</summary>
public static class ContentFile
{
    /// <summary>Strict, as a misspelt member would otherwise be left out without a word.</summary>
    static readonly JsonSerializerOptions Options = new(Json.Options)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <exception cref="InvalidDataException">The file does not fit its type.</exception>
    public static T Read<T>(string name) => Parse<T>(name, ReadText(name));

    public static T Parse<T>(string name, string text)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException("The file holds null.");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{name}: {e.Message}", e);
        }
    }

    public static string ReadText(string name)
    {
        using var stream =
            typeof(ContentFile).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException("No such content file.", name);
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
