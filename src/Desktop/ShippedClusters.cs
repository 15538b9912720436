using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The clusters that the configuration beside the program lists.</summary>
static class ShippedClusters
{
    /// <summary>Refuses a name that is not listed, with which the game would wait for a connection for ever.</summary>
    public static void Require(string name)
    {
        var names = ReadNames(Path.Combine(AppContext.BaseDirectory, "config.json"));
        if (!names.Contains(name))
            throw new StartupException(
                $"config.json has no cluster '{name}'; it lists: {string.Join(", ", names)}",
                StartupException.BadUsage
            );
    }

    static List<string> ReadNames(string path)
    {
        try
        {
            return JObject.Parse(File.ReadAllText(path))["clusters"] is JObject clusters
                ? [.. clusters.Properties().Select(cluster => cluster.Name)]
                : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new StartupException($"cannot read {path}: {error.Message}");
        }
    }
}
