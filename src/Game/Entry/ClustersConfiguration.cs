using Games.Quillmoor.Config;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>The clusters that the configuration lists, and the name of the default one.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Ignore)]
public sealed class ClustersConfiguration
{
    public const string CustomClusterName = "custom";

    /// <summary>The developer's own cluster. It outlives restarts, since switching to it causes one.</summary>
    public static ReactiveProperty<Cluster> CustomClusterSubject { get; } =
        new(new Cluster { Host = "localhost", Port = 7350 });

    [JsonProperty("clusters")]
    public Dictionary<string, Cluster>? Clusters { get; set; }

    [JsonProperty("default")]
    public string? Default { get; set; }

    /// <summary>The server key and asset address that the custom cluster has until a developer edits them.</summary>
    [JsonProperty("customCluster")]
    public Cluster CustomClusterDefaults { get; set; }

    /// <summary>The configured clusters with the custom one added, now and after every change.</summary>
    public static IObservable<ClustersConfiguration> FromConfigService(IConfigService configService) =>
        configService
            .GetConfig<ClustersConfiguration>("/")
            .CombineLatest(CustomClusterSubject, (configuration, custom) => configuration.Including(custom));

    /// <summary>Fills in what a developer has not set on the custom cluster.</summary>
    public Cluster WithCustomDefaults(Cluster custom) =>
        custom with
        {
            ServerKey = custom.ServerKey ?? CustomClusterDefaults.ServerKey ?? "",
            UpdatesUrl = custom.UpdatesUrl ?? CustomClusterDefaults.UpdatesUrl ?? "",
        };

    ClustersConfiguration Including(Cluster custom)
    {
        if (!string.IsNullOrEmpty(custom.Host))
            Clusters?[CustomClusterName] = WithCustomDefaults(custom);
        return this;
    }
}
