using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Config;

/// <summary>Reads "config.json", the base layer of the configuration.</summary>
public static class ShippedConfig
{
    public const string FileName = "config.json";

    /// <exception cref="ConfigurationException">The file is missing, unreadable or not a JSON object.</exception>
    public static JObject Read(string folder)
    {
        var path = Path.Combine(folder, FileName);
        try
        {
            return JObject.Parse(File.ReadAllText(path));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new ConfigurationException($"Error loading config '{path}': {exception.Message}", exception);
        }
    }
}

/// <summary>The game cannot start, because its configuration file cannot be used.</summary>
public sealed class ConfigurationException(string message, Exception inner) : Exception(message, inner);
