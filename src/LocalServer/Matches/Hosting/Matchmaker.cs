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

        waiting.RemoveAll(other => backend.Accounts.Find(other.Connection.UserId) is null);
        if (waiting.Find(other => CanMeet(other, ticket)) is { } partner)
            Pair(partner, ticket);
        else
            waiting.Add(ticket);
        return ticket.Id;
    }

    /// <summary>Ends a search. Only the socket that it was begun on can do so.</summary>
    public void Remove(Connection connection, string ticketId)
    {
        if (waiting.RemoveAll(ticket => ticket.Id == ticketId && ticket.Connection == connection) == 0)
            throw Refusal.Invalid("Matchmaker ticket not found");
    }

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

    /// <summary>A search that was forgotten on another device must not take its player out of a match.</summary>
    bool CanMeet(Ticket earlier, Ticket ticket) =>
        earlier.Mode == ticket.Mode
        && earlier.Lobby == ticket.Lobby
        && earlier.Connection != ticket.Connection
        && !backend.Matches.IsPlaying(earlier.Connection.UserId);

    void Pair(Ticket first, Ticket second)
    {
        waiting.Remove(first);
        backend.Database.AfterLoss(_ => waiting.Add(first));

        // Two sockets of one player are paired like any others, but there is no match to be made of that.
        var matchId = first.Connection.UserId == second.Connection.UserId ? null : OpenDuel(first, second);
        MatchedUser[] users = [Describe(first), Describe(second)];
        first.Connection.SendMatched(first.Id, matchId, users);
        second.Connection.SendMatched(second.Id, matchId, users);
    }

    string OpenDuel(Ticket first, Ticket second)
    {
        if (first.Lobby is { } lobby)
            backend.Database.AfterCommit(() => hosts.Remove(lobby));
        return open(
            Fixtures.Duel(first.Entrant, second.Entrant, isRanked: first.Lobby is null, backend.Clock.GetUtcNow())
        );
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
