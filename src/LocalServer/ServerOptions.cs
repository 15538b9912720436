namespace QuillmoorGames.Velk.LocalServer;

/// <summary>Where and how a local server runs.</summary>
public sealed record ServerOptions
{
    public const int DefaultPort = 7350;

    /// <summary>Holds the SQLite file; made when it is missing. If this is empty, nothing is kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The loopback port, or 0 for any free one.</summary>
    public int Port { get; init; } = DefaultPort;

    /// <summary>The key that a client presents to sign in to the game server.</summary>
    public string ServerKey { get; init; } = "defaultkey";

    /// <summary>The key that a client presents to sign in to live operations.</summary>
    public string LiveOperationsKey { get; init; } = "velk-local-liveops";

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>
    /// After how long without an answer a client counts as gone, by the machine's own clock. Without this, the player of a
    /// line that has stalled seems to be there for ever.
    /// </summary>
    public TimeSpan ClientTimeout { get; init; } = Timeout.InfiniteTimeSpan;

    /// <summary>How long a session lasts until it has to be refreshed. A public server's default is the same.</summary>
    public TimeSpan SessionLifetime { get; init; } = TimeSpan.FromMinutes(1);

    /// <summary>For how long after the sign-in a session can be refreshed.</summary>
    public TimeSpan RefreshLifetime { get; init; } = TimeSpan.FromHours(1);

    /// <summary>Whether new accounts start in the tutorial.</summary>
    public bool Tutorial { get; init; }

    /// <summary>When set, every training match is dealt from this seed, so that it can be played again.</summary>
    public int? TrainingSeed { get; init; }

    /// <summary>When set, starting clients are told that the server is closed, and why.</summary>
    public string? MaintenanceReason { get; init; }

    /// <summary>When set, older clients fail their version check.</summary>
    public Version? MinimumClientVersion { get; init; }

    /// <summary>The codes of the languages that clients may select. With only one, they offer no choice.</summary>
    public IReadOnlyList<string> Languages { get; init; } = ["en"];

    /// <summary>
    /// Given a platform's name and a client's proof, the id of that platform's user, or null for a false proof.
    /// Only a platform's own service could tell, and this server talks to nobody, so by default it believes none.
    /// </summary>
    public Func<string, string, string?> VerifyPlatformProof { get; init; } = (_, _) => null;

    /// <summary>Live-operations flags, as JSON texts by name, that replace or add to the authored ones.</summary>
    public IReadOnlyDictionary<string, string> Flags { get; init; } = new Dictionary<string, string>();

    /// <summary>Hears of faults in the server itself; a refused request is not one.</summary>
    public Action<Exception> ReportFault { get; init; } = Console.Error.WriteLine;
}
