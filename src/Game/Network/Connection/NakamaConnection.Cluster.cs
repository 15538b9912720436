/*
 * Chooses the server cluster for the connection and watches whether the device has a network. The
 * stored cluster name and the configured clusters are combined, and a match becomes the
 * ServerSettings that Client is built from on first use. Until a cluster has been selected,
 * reading Server throws, so the selection has to run before anything touches Client. Separately,
 * reachability is polled every second, and a change to a reachable state fetches the settings
 * config from the cluster's HTTP address and passes it to settingsService.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    /// <summary>Where the selected cluster's two services are.</summary>
    public sealed record ServerSettings
    {
        public string Scheme { get; init; } = "http";
        public string Host { get; init; } = "localhost";
        public int Port { get; init; } = 7350;
        public string ServerKey { get; init; } = "";
        public string SatoriScheme { get; init; } = "https";
        public bool SatoriEnabled { get; init; }
        public string SatoriHost { get; init; } = "";
        public int SatoriPort { get; init; } = 443;
        public string SatoriAPIKey { get; init; } = "";

        /// <summary>
        /// Null strings in the configuration become empty ones, so the record holds no nulls.
        /// Satori gets plain http only if the cluster is not secure and its Satori host is
        /// loopback; an insecure cluster with a remote Satori host still gets https.
        /// </summary>
        public static ServerSettings From(Cluster cluster) =>
            new()
            {
                Scheme = cluster.Secure ? "https" : "http",
                Host = cluster.Host ?? "",
                Port = cluster.Port,
                ServerKey = cluster.ServerKey ?? "",
                SatoriScheme = !cluster.Secure && WebRequests.IsLoopback(cluster.SatoriHost) ? "http" : "https",
                SatoriEnabled = cluster.SatoriEnabled,
                SatoriHost = cluster.SatoriHost ?? "",
                SatoriPort = cluster.SatoriPort,
                SatoriAPIKey = cluster.SatoriAPIKey ?? "",
            };

        /// <summary>
        /// Replaces the text a record generates, which would print every public property, the two
        /// keys included.
        /// </summary>
        public override string ToString() => $"{Scheme}://{Host}:{Port}";
    }

    readonly ReactiveProperty<NetworkReachability> internetAvailability = new(NetworkReachability.NotReachable);
    /// <summary>
    /// Null until SelectCluster finds a cluster. A later selection replaces it, but a Client that
    /// has already been built does not follow.
    /// </summary>
    ServerSettings? serverSettings;

    // A client keeps the endpoints it was made with: changing cluster takes a restart.
    public IClient Client =>
        field ??= new Client(Server.Scheme, Server.Host, Server.Port, Server.ServerKey, new NakamaHttpAdapter())
        {
            GlobalRetryConfiguration = Retries(4),
        };

    ServerSettings Server => serverSettings ?? throw new ServerConnectionFailed("No server cluster has been selected");

    // Left to itself, the library reports a call that has used up its retries as cancelled, and nobody would hear of it.
    static RetryConfiguration Retries(int count) =>
        new(
            baseDelayMs: 500,
            count,
            listener: null,
            RetryJitter.FullJitter,
            maxTotalTimeoutMs: 60_000,
            (_, failure) => throw failure
        );

    /// <summary>
    /// CombineLatest waits until both the name and the configuration have arrived, then runs the
    /// selection again whenever either changes.
    /// </summary>
    void WatchCluster() =>
        localGameDataService
            .GetCluster()
            .CombineLatest(ClustersConfiguration.FromConfigService(configService))
            .Subscribe(latest => SelectCluster(latest.First, latest.Second))
            .AddTo(disposables);

    // Storing the default name runs the selection again.
    void SelectCluster(string? name, ClustersConfiguration configuration)
    {
        // A null or empty cluster list leaves the settings chosen earlier, if any, in place.
        if (configuration.Clusters is not { Count: > 0 } clusters)
        {
            GameLogger.Error("No clusters can be found! Check game config");
        }
        else if (!string.IsNullOrEmpty(name) && clusters.TryGetValue(name, out var cluster))
        {
            CrashReportUtils.SetMetadata("cluster", name);
            firebaseService.SetUserProperty("cluster", name);
            // Set before the loopback flag below, and from the same cluster, so the two describe
            // one server.
            serverSettings = ServerSettings.From(cluster);
            Reachability.ServerIsLocal = WebRequests.IsLoopback(cluster.Host);
        }
        else if (configuration.Default is not { } fallback || !clusters.ContainsKey(fallback))
        {
            GameLogger.Error("Default cluster could not be found! Check game config");
        }
        else
        {
            // With the stored name "b", clusters "a" and "c" and the default "a", this logs
            // "Cluster not found! Setting default: 'a'". The settings are not touched in this
            // pass; they are set in the next one, when "a" is found.
            var problem = string.IsNullOrEmpty(name) ? "No cluster in local data!" : "Cluster not found!";
            GameLogger.Warning($"{problem} Setting default: '{fallback}'");
            localGameDataService.SetCluster(fallback);
        }
    }

    void WatchReachability()
    {
        // Measured before the subscription below, so that the subscriber starts from the real
        // state and not from the NotReachable the property was created with.
        UpdateInternetReachability();
        Streams.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => UpdateInternetReachability()).AddTo(disposables);
        // The poll writes a value every second; this lets through the first one and then those
        // that differ from the one before.
        internetAvailability
            .DistinctUntilChanged()
            .Do(reachability => OnReachabilityChanged(reachability).Forget())
            .UseErrorService(errorService, retry: true)
            .Subscribe()
            .AddTo(disposables);
    }

    void UpdateInternetReachability() => internetAvailability.Value = Reachability.Current;

    async Task OnReachabilityChanged(NetworkReachability reachability)
    {
        CrashReportUtils.SetMetadata("internet_reachability", reachability.ToString());
        // Without a network the task ends here with the exception, after the crash metadata has
        // been set and before any request is made.
        if (reachability == NetworkReachability.NotReachable)
            throw new NoConnectionException();

        var token = lifetime.Token;
        // The network can be up before the configuration has arrived, so this waits for the first
        // non-empty address. Ending the connection's lifetime cancels the wait.
        var address = await ClusterUtils
            .GetClusterHttpAddress(configService, localGameDataService)
            .Where(address => !string.IsNullOrEmpty(address))
            .FirstValue(token);
        try
        {
            // A body that deserializes to null leaves the current settings config as it is.
            var text = await WebRequests.GetText(address + "/settings_config", token);
            if (JsonConvert.DeserializeObject<SettingsConfig>(text) is { } config)
                settingsService.UpdateSettingsConfig(config);
        }
        catch (Exception e) when (!token.IsCancellationRequested)
        {
            // A failed fetch is logged and not repeated here; the next change to a reachable state
            // tries again. Once the lifetime has been cancelled, the filter lets the exception
            // through instead.
            GameLogger.Exception(Utils.ConvertException(e));
        }
    }
}
