/*
 * Turns a Cluster into the addresses and keys of its two services, with null hosts and keys
 * replaced by empty strings. From sets each property, so the defaults count only for a record made
 * without it.
 */
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Network.Transport;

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
        /// Satori gets plain http only when the cluster is not secure and the Satori host is a
        /// loopback address. An insecure cluster with a remote Satori host still gets https.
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
        /// The ToString that a record gets by itself would print the keys as well.
        /// </summary>
        public override string ToString() => $"{Scheme}://{Host}:{Port}";
    }
}
