using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Reads the server's JSON. Its times are UTC, however they are written.</summary>
public static class WireJson
{
    static readonly JsonSerializerSettings Settings = new() { DateTimeZoneHandling = DateTimeZoneHandling.Utc };

    /// <summary>Null for an empty text and for "null".</summary>
    public static T? Read<T>(string? json) =>
        string.IsNullOrEmpty(json) ? default : JsonConvert.DeserializeObject<T>(json, Settings);

    /// <summary>As <see cref="Read"/>, where nothing is not an answer.</summary>
    public static T Require<T>(string? json) =>
        Read<T>(json)
        ?? throw new JsonSerializationException($"Expected a {typeof(T).Name}, but the text holds nothing");

    /// <summary>Reads what people write by hand. Empty entries of its lists are logged and skipped.</summary>
    public static T WithoutGaps<T>(string json)
    {
        var document = Require<JContainer>(json);
        foreach (
            var gap in document
                .DescendantsAndSelf()
                .Where(token => token is { Type: JTokenType.Null, Parent: JArray })
                .ToList()
        )
        {
            GameLogger.Error($"Skipped an empty entry of a {typeof(T).Name}: {gap.Path}");
            gap.Remove();
        }

        return document.ToObject<T>(JsonSerializer.Create(Settings))!;
    }
}
