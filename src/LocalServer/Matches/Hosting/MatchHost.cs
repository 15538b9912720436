using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>Holds the running matches and the matchmaker.</summary>
public sealed class MatchHost : IMatchHost
{
    static readonly TimeSpan TickInterval = TimeSpan.FromSeconds(0.5);

    readonly Backend backend;
    readonly RunningMatches running;
    readonly Dictionary<string, MatchRoom> rooms = [];
    readonly Matchmaker matchmaker;
    readonly ITimer ticker;

    public MatchHost(Backend backend)
    {
        this.backend = backend;
        matchmaker = new(backend, Open);
        new MatchProcedures(backend, this, matchmaker).Register();
        Replays.Register(backend);
        running = new(backend.Database);
        backend.Database.Transact(() => running.List().ForEach(Resume));
        ticker = backend.Clock.CreateTimer(_ => Tick(), null, TickInterval, TickInterval);
    }

    /// <summary>Makes a match ready to be joined, and gives its id. Nobody plays two at once, so an earlier one is forfeited.</summary>
    public string Open(MatchTerms terms)
    {
        foreach (var person in terms.Contestants.Where(contestant => contestant.Computer is null))
        {
            foreach (var room in rooms.Values.Where(room => room.IsFor(person.UserId)))
                room.Forfeit(person.UserId);
        }

        running.Add(terms);
        rooms[terms.Id] = new(backend, running, terms);
        return terms.Id;
    }

    public string AddTicket(Connection connection, MatchmakerRequest request) => matchmaker.Add(connection, request);

    public void RemoveTicket(Connection connection, string ticket) => matchmaker.Remove(connection, ticket);

    public JoinedMatch Join(Connection connection, string matchId) =>
        rooms.GetValueOrDefault(matchId)?.Join(connection) ?? throw Refusal.NotFound("Match not found");

    public void Leave(Connection connection, string matchId) => rooms.GetValueOrDefault(matchId)?.Leave(connection);

    public void Receive(Connection connection, string matchId, long opCode, byte[] data) =>
        rooms.GetValueOrDefault(matchId)?.Receive(connection, (ClientOp)opCode, data);

    public JoinedMatch? FindOngoing(string userId) =>
        rooms
            .Values.FirstOrDefault(room =>
                room is { HasEnded: false, Terms.TutorialMatchId: null } && room.IsFor(userId)
            )
            ?.Listing;

    public void Disconnected(Connection connection)
    {
        matchmaker.Remove(connection);
        foreach (var room in rooms.Values)
            room.Leave(connection);
    }

    public void Dispose() => ticker.Dispose();

    void Resume(string matchId)
    {
        try
        {
            var (terms, events) = running.Read(matchId);
            var room = new MatchRoom(backend, running, terms);
            room.Resume(events);
            rooms[matchId] = room;
        }
        catch (Exception e)
        {
            // One match that cannot be rebuilt must not keep the server from ever starting again.
            running.Remove(matchId);
            backend.Options.ReportFault(e);
        }
    }

    void Tick()
    {
        try
        {
            backend.Database.Transact(() =>
            {
                foreach (var (id, room) in rooms)
                {
                    room.Tick();
                    if (room is { HasEnded: true, IsDeserted: true })
                        rooms.Remove(id);
                }
            });
        }
        catch (Exception e)
        {
            // A failure on a timer's thread would otherwise take the whole game down with it.
            backend.Options.ReportFault(e);
        }
    }
}
