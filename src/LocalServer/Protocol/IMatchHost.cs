namespace QuillmoorGames.Velk.LocalServer.Protocol;

/// <summary>The matchmaker and the running matches, as the protocol sees them.</summary>
/// <remarks>Every call comes inside <see cref="Database.Transact(Action)"/>, and refuses by throwing a <see cref="Refusal"/>.</remarks>
public interface IMatchHost : IDisposable
{
    /// <summary>Starts a search, and gives its ticket.</summary>
    string AddTicket(Connection connection, MatchmakerRequest request);

    void RemoveTicket(Connection connection, string ticket);

    /// <summary>Seats the player. Whatever is sent during the call reaches them after the answer to the join.</summary>
    JoinedMatch Join(Connection connection, string matchId);

    void Leave(Connection connection, string matchId);

    void Receive(Connection connection, string matchId, long opCode, byte[] data);

    /// <summary>The unfinished match, outside the tutorial, that the player could rejoin.</summary>
    JoinedMatch? FindOngoing(string userId);

    /// <summary>The player is in a match whose outcome they still await.</summary>
    bool IsPlaying(string userId);

    void Disconnected(Connection connection);
}

/// <summary>What a search for an opponent asks for.</summary>
public sealed record MatchmakerRequest(
    string? Query = null,
    Dictionary<string, string>? StringProperties = null,
    Dictionary<string, double>? NumericProperties = null
);

/// <summary>One of the players that the matchmaker brought together.</summary>
public sealed record MatchedUser(
    Presence Presence,
    Dictionary<string, string>? StringProperties = null,
    Dictionary<string, double>? NumericProperties = null
);

/// <summary>A match with its JSON label and the players connected to it.</summary>
public sealed record JoinedMatch(string MatchId, string Label, IReadOnlyList<Presence> Presences)
{
    public bool Authoritative { get; } = true;

    public int Size => Presences.Count;

    public Presence? Self { get; init; }
}

/// <summary>One socket of one player.</summary>
public sealed record Presence(string UserId, string SessionId, string Username);
