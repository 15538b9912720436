using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Config;
using QuillmoorGames.Velk.Game.Entry;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Tries the configuration beside the program before a window opens, so that a mistake in it is one clear line.</summary>
static class ConfigCheck
{
    /// <summary>Refuses a cluster that is not listed, with which the game would wait for a connection for ever. Null is the default one.</summary>
    public static void Require(string? cluster)
    {
        var configuration = Read();
        var names = configuration.Clusters?.Keys.ToList() ?? [];
        cluster ??= configuration.Default ?? "";
        if (!names.Contains(cluster))
            throw new StartupException(
                $"{ShippedConfig.FileName} has no cluster '{cluster}'; it lists: {string.Join(", ", names)}",
                StartupException.BadUsage
            );
    }

    static ClustersConfiguration Read()
    {
        try
        {
            return ShippedConfig.Read(AppContext.BaseDirectory).ToObject<ClustersConfiguration>()!;
        }
        catch (ConfigurationException error)
        {
            throw new StartupException(error.Message);
        }
        catch (JsonException error)
        {
            throw new StartupException($"{ShippedConfig.FileName} has an unreadable cluster list: {error.Message}");
        }
    }
}
