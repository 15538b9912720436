using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>What the program that hosts the game lays over the shipped configuration.</summary>
public sealed record LaunchOptions
{
    /// <summary>The cluster of "config.json" that points at the local server.</summary>
    public const string LocalCluster = "local";

    bool clusterIsChosen;

    /// <summary>Turns the developer features on.</summary>
    public bool Debug { get; init; }

    /// <summary>Asks the server to start a new player in the hub, without the tutorial.</summary>
    public bool SkipTutorial { get; init; }

    /// <summary>A developer's scene to open in place of the game.</summary>
    public string? Scene { get; init; }

    /// <summary>The port that the local server listens on, where it is not the configured one.</summary>
    public int? LocalPort { get; init; }

    /// <summary>The cluster to play on, in place of the saved one.</summary>
    public string? Cluster { get; init; }

    /// <summary>Further JSON documents, merged last.</summary>
    public IReadOnlyList<string> ConfigOverrides { get; init; } = [];

    /// <summary>Gives <see cref="Cluster"/> to the first start only: a restart keeps what has been chosen since.</summary>
    public string? ChooseCluster()
    {
        var chosen = clusterIsChosen ? null : Cluster;
        clusterIsChosen = true;
        return chosen;
    }

    /// <summary>These options as JSON documents to merge over the configuration.</summary>
    public IEnumerable<string> ToOverrides()
    {
        if (Debug)
            yield return JsonConvert.SerializeObject(new { debug = true });
        if (SkipTutorial)
            yield return JsonConvert.SerializeObject(new { skipTutorial = true });
        if (Cluster is not null)
            yield return JsonConvert.SerializeObject(new { @default = Cluster });
        if (LocalPort is { } port)
        {
            var local = new
            {
                port,
                satoriPort = port,
                updatesUrl = $"http://127.0.0.1:{port}",
            };
            yield return JsonConvert.SerializeObject(
                new { clusters = new Dictionary<string, object> { [LocalCluster] = local } }
            );
        }

        foreach (var document in ConfigOverrides)
            yield return document;
    }
}
