using Games.Quillmoor.Config;
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>Finds the cluster that the player is on.</summary>
public static class ClusterUtils
{
    /// <summary>The cluster whose name is saved; null while that name is empty or unknown.</summary>
    public static IObservable<Cluster?> GetCluster(IConfigService configService, ILocalGameDataService localGameData) =>
        localGameData.GetCluster().CombineLatest(ClustersConfiguration.FromConfigService(configService), Find);

    /// <summary>That cluster's address, or an empty text.</summary>
    public static IObservable<string> GetClusterHttpAddress(
        IConfigService configService,
        ILocalGameDataService localGameData
    ) => GetCluster(configService, localGameData).Select(cluster => cluster?.ToString() ?? "");

    static Cluster? Find(string? name, ClustersConfiguration configuration) =>
        !string.IsNullOrEmpty(name)
        && configuration.Clusters is { } clusters
        && clusters.TryGetValue(name, out var cluster)
            ? cluster
            : null;
}
