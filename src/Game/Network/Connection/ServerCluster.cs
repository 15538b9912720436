using Games.Quillmoor.Config;
using Nakama;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The selected cluster: where its services are, and how its game server is called.</summary>
sealed class ServerCluster : IDisposable
{
    [Inject]
    IConfigService configService = null!;

    [Inject]
    IFirebaseService firebaseService = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    IDisposable? selection;
    NakamaConnection.ServerSettings? settings;

    public bool IsSelected => settings is not null;

    public NakamaConnection.ServerSettings Settings =>
        settings ?? throw new ServerConnectionFailed("No server cluster has been selected");

    /// <summary>
    /// A client of the game server. Only the game renews its sessions: by its clock, to reconnect, and when the server refuses
    /// one.
    /// </summary>
    /// <param name="replaceToken">Gives the session token to go on with in place of one that the server has refused.</param>
    public IClient CreateClient(Func<string, Task<string>> replaceToken) =>
        new Client(
            Settings.Scheme,
            Settings.Host,
            Settings.Port,
            Settings.ServerKey,
            new NakamaHttpAdapter(replaceToken),
            autoRefreshSession: false
        )
        {
            GlobalRetryConfiguration = Retries(4),
        };

    // Left to itself, the library reports a call that has used up its retries as cancelled, and nobody would hear of it.
    public static RetryConfiguration Retries(int count) =>
        new(
            baseDelayMs: 500,
            count,
            listener: null,
            RetryJitter.FullJitter,
            maxTotalTimeoutMs: 60_000,
            (_, failure) => throw failure
        );

    public void Dispose() => selection?.Dispose();

    [Inject]
    void Initialise() =>
        selection = localGameDataService
            .GetCluster()
            .CombineLatest(ClustersConfiguration.FromConfigService(configService))
            .Subscribe(latest => Select(latest.First, latest.Second));

    // Storing the default name runs the selection again.
    void Select(string? name, ClustersConfiguration configuration)
    {
        if (configuration.Clusters is not { Count: > 0 } clusters)
        {
            GameLogger.Error("No clusters can be found! Check game config");
        }
        else if (!string.IsNullOrEmpty(name) && clusters.TryGetValue(name, out var cluster))
        {
            CrashReportUtils.SetMetadata("cluster", name);
            firebaseService.SetUserProperty("cluster", name);
            settings = NakamaConnection.ServerSettings.From(cluster);
            Reachability.ServerIsLocal = WebRequests.IsLoopback(cluster.Host);
        }
        else if (configuration.Default is not { } fallback || !clusters.ContainsKey(fallback))
        {
            GameLogger.Error("Default cluster could not be found! Check game config");
        }
        else
        {
            // Every player's first start finds none.
            if (string.IsNullOrEmpty(name))
                GameLogger.Info($"No cluster in local data! Setting default: '{fallback}'");
            else
                GameLogger.Warning($"Cluster not found! Setting default: '{fallback}'");
            localGameDataService.SetCluster(fallback);
        }
    }
}
