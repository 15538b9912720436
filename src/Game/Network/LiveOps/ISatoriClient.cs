namespace QuillmoorGames.Velk.Game.Network.LiveOps;

/// <summary>The live-operations service: feature flags and live events. It refuses with a <see cref="SatoriApiException"/>.</summary>
public interface ISatoriClient
{
    Task<SatoriSession> Authenticate(string identityId, IReadOnlyDictionary<string, string> defaultProperties);
    Task<SatoriSession> RefreshSession(SatoriSession session);
    Task LogOut(SatoriSession session);
    Task UpdateProperties(SatoriSession session, IReadOnlyDictionary<string, string> defaultProperties, bool recompute);

    /// <summary>A flag that is not defined carries <paramref name="defaultValue"/>; without one, the read fails.</summary>
    Task<Flag> GetFlag(SatoriSession session, string name, string? defaultValue = null);

    /// <summary>The live events of these names, or all of them.</summary>
    Task<IReadOnlyList<LiveEvent>> GetLiveEvents(SatoriSession session, IEnumerable<string>? names = null);
}

/// <summary>A named value, usually JSON, that designers change without a release.</summary>
public sealed record Flag(string Name, string? Value);

/// <summary>Something that is running now, such as a news article, with its details as JSON.</summary>
public sealed record LiveEvent(string Name, string? Value);

/// <summary>A refusal by the live-operations service.</summary>
public sealed class SatoriApiException(string message, int grpcStatusCode) : Exception(message)
{
    public int GrpcStatusCode { get; } = grpcStatusCode;
}
