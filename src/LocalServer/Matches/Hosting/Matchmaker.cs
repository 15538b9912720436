using System.Security.Cryptography;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>Pairs players who search for the same kind of game, or who hold the same lobby code.</summary>
sealed class Matchmaker(Backend backend, Func<MatchTerms, string> open)
{
    /// <summary>The local server keeps no rating, so every player has the same.</summary>
    public const int Mmr = 1000;

    // Without the characters that are easily mistaken for one another.
    const string LobbyCodeCharacters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    const int LobbyCodeLength = 4;

    const string DeckProperty = "deck";

    readonly List<Ticket> waiting = [];

    /// <summary>Who hosts which lobby, by its code, until a duel has come of it: a friend may wait there.</summary>
    readonly Dictionary<string, string> hosts = [];

    public string Add(Connection connection, MatchmakerRequest request)
    {
        var properties = request.StringProperties ?? [];
        var lobby =
            properties.GetValueOrDefault("private_game") == "T"
                ? properties.GetValueOrDefault("lobby_code", "").ToUpperInvariant()
                : null;
        if (lobby is "")
            throw Refusal.Invalid("A private search needs a lobby code.");

        var entrant = backend.MatchParticipation.Enter(connection.UserId, properties.GetValueOrDefault(DeckProperty));
        var ticket = new Ticket(Guid.NewGuid().ToString(), connection, entrant, properties, lobby);

        EndSearchesOf(connection.UserId);
        waiting.RemoveAll(other => backend.Accounts.Find(other.Connection.UserId) is null);
        if (waiting.Find(other => other.Mode == ticket.Mode && other.Lobby == lobby) is { } partner)
            Pair(partner, ticket);
        else
            waiting.Add(ticket);
        return ticket.Id;
    }

    /// <summary>Ends a search, which its player may have begun over a connection that has died since.</summary>
    public void Remove(string userId, string ticketId)
    {
        if (waiting.RemoveAll(ticket => ticket.Id == ticketId && ticket.Connection.UserId == userId) == 0)
            throw Refusal.Invalid("Matchmaker ticket not found");
    }

    public void EndSearchesOf(string userId) => waiting.RemoveAll(ticket => ticket.Connection.UserId == userId);

    public void Disconnected(Connection connection) => waiting.RemoveAll(ticket => ticket.Connection == connection);

    public string LobbyCodeOf(string userId)
    {
        if (hosts.FirstOrDefault(lobby => lobby.Value == userId).Key is { } earlier)
            return earlier;

        while (true)
        {
            var code = RandomNumberGenerator.GetString(LobbyCodeCharacters, LobbyCodeLength);
            if (!waiting.Exists(ticket => ticket.Lobby == code) && hosts.TryAdd(code, userId))
                return code;
        }
    }

    void Pair(Ticket first, Ticket second)
    {
        waiting.Remove(first);
        backend.Database.AfterLoss(_ => waiting.Add(first));
        var matchId = open(
            Fixtures.Duel(first.Entrant, second.Entrant, isRanked: first.Lobby is null, backend.Clock.GetUtcNow())
        );
        if (first.Lobby is { } lobby)
            backend.Database.AfterCommit(() => hosts.Remove(lobby));
        MatchedUser[] users = [Describe(first), Describe(second)];
        first.Connection.SendMatched(first.Id, matchId, users);
        second.Connection.SendMatched(second.Id, matchId, users);
    }

    MatchedUser Describe(Ticket ticket) =>
        new(
            ticket.Connection.Presence,
            ticket.Properties.Where(property => property.Key != DeckProperty).ToDictionary(),
            new()
            {
                ["mmr"] = Mmr,
                ["cl"] = backend.Players.Read(ticket.Entrant.UserId).CollectionScore,
                ["rank"] = ticket.Entrant.Rank,
            }
        );

    sealed record Ticket(
        string Id,
        Connection Connection,
        Entrant Entrant,
        Dictionary<string, string> Properties,
        string? Lobby
    )
    {
        public string? Mode => Properties.GetValueOrDefault("mode");
    }
}
