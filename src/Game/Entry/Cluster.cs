using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>The addresses and keys of one deployment of the game's servers.</summary>
public readonly record struct Cluster
{
    [JsonProperty("host")]
    public string? Host { get; init; }

    [JsonProperty("serverKey")]
    public string? ServerKey { get; init; }

    [JsonProperty("port")]
    public int Port { get; init; }

    [JsonProperty("secure")]
    public bool Secure { get; init; }

    /// <summary>The base address of the downloadable assets.</summary>
    [JsonProperty("updatesUrl")]
    public string? UpdatesUrl { get; init; }

    [JsonProperty("satoriEnabled")]
    public bool SatoriEnabled { get; init; }

    [JsonProperty("satoriHost")]
    public string? SatoriHost { get; init; }

    [JsonProperty("satoriPort")]
    public int SatoriPort { get; init; }

    [JsonProperty("satoriAPIKey")]
    public string? SatoriAPIKey { get; init; }

    /// <summary>The game server's address. The keys are left out, so that logging a cluster is safe.</summary>
    public override string ToString() => $"{(Secure ? "https" : "http")}://{Host}:{Port}";
}
