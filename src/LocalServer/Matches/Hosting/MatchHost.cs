using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>Holds the running matches and the matchmaker.</summary>
public sealed class MatchHost : IMatchHost
{
    static readonly TimeSpan TickInterval = TimeSpan.FromSeconds(0.5);

    /// <summary>How long the matches stand still before they try again to store what happens in them.</summary>
    static readonly TimeSpan Standstill = TimeSpan.FromSeconds(3);

    readonly Backend backend;
    readonly RunningMatches running;
    readonly Dictionary<string, MatchRoom> rooms = [];
    readonly Matchmaker matchmaker;
    readonly ITimer ticker;

    /// <summary>The players' messages that came while the matches stood still.</summary>
    readonly Queue<Action> delayed = [];
    DateTimeOffset standstillEnds;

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
        foreach (var room in rooms.Values.Where(room => room.IsFor(person.UserId)))
            Careful(room).Forfeit(person.UserId);

        backend.Database.AfterLoss(_ => rooms.Remove(terms.Id));
        running.Add(terms);
        rooms[terms.Id] = new(backend, running, terms);
        return terms.Id;
    }

    /// <summary>
    /// Opens a match for one player, and gives its terms. A client may ask twice after a lost connection, so the match that
    /// the player got for the same request, with the same deck, is still the answer until its first round.
    /// </summary>
    public MatchTerms OpenOnce(MatchTerms terms)
    {
        var player = Json.Write(terms.Contestants[0]);
        var earlier = rooms.Values.FirstOrDefault(room =>
            room is { HasEnded: false, HasBegun: false }
            && room.Terms.Request == terms.Request
            && Json.Write(room.Terms.Contestants[0]) == player
        );
        if (earlier is not null)
            return earlier.Terms;

        Open(terms);
        return terms;
    }

    /// <summary>The match of a tutorial's step that its player was torn from, ready to go on where it stood.</summary>
    public string? FindLesson(string userId, string? stepId)
    {
        var lesson = rooms.Values.FirstOrDefault(room =>
            stepId is not null && room.Terms.TutorialStepId == stepId && room.IsFor(userId) && room.CanStartAnew
        );
        if (lesson is null)
            return null;

        Careful(lesson).StartAnew();
        return lesson.Terms.Id;
    }

    public string AddTicket(Connection connection, MatchmakerRequest request) => matchmaker.Add(connection, request);

    public void RemoveTicket(Connection connection, string ticket) => matchmaker.Remove(connection, ticket);

    public JoinedMatch Join(Connection connection, string matchId) =>
        rooms.TryGetValue(matchId, out var room)
            ? Careful(room).Join(connection)
            : throw Refusal.NotFound("Match not found");

    public void Leave(Connection connection, string matchId) => rooms.GetValueOrDefault(matchId)?.Leave(connection);

    public void Receive(Connection connection, string matchId, long opCode, byte[] data)
    {
        if (!rooms.TryGetValue(matchId, out var room))
            return;

        void ReceiveLater() => delayed.Enqueue(() => Receive(connection, matchId, opCode, data));
        if (StandsStill)
        {
            ReceiveLater();
            return;
        }

        backend.Database.AfterLoss(failure =>
        {
            if (failure is NotStoredException)
                ReceiveLater();
        });
        Careful(room).Receive(connection, (ClientOp)opCode, data);
    }

    public JoinedMatch? FindOngoing(string userId) =>
        rooms
            .Values.FirstOrDefault(room =>
                room is { HasEnded: false, WasCalledOff: false, Terms.TutorialStepId: null } && room.IsFor(userId)
            )
            ?.Listing;

    public bool IsPlaying(string userId) => rooms.Values.Any(room => !room.IsSettled && room.IsAttendedBy(userId));

    public void Disconnected(Connection connection)
    {
        matchmaker.Disconnected(connection);
        foreach (var room in rooms.Values)
            room.Leave(connection);
    }

    public void Dispose() => ticker.Dispose();

    /// <summary>Never for longer, even if the clock is put back meanwhile.</summary>
    bool StandsStill =>
        standstillEnds - backend.Clock.GetUtcNow() is var rest && rest > TimeSpan.Zero && rest <= Standstill;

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

    /// <summary>Has a room stand as it did before if what is about to happen in it fails, or cannot be stored.</summary>
    MatchRoom Careful(MatchRoom room)
    {
        if (!room.HasEnded)
            backend.Database.AfterLoss(failure => Restore(room, failure));
        return room;
    }

    void Restore(MatchRoom room, Exception failure)
    {
        // What is refused has changed nothing.
        if (failure is Refusal)
            return;

        if (failure is NotStoredException)
            standstillEnds = backend.Clock.GetUtcNow() + Standstill;
        if (rooms.GetValueOrDefault(room.Terms.Id) == room)
            rooms[room.Terms.Id] = room.Before(running.Read(room.Terms.Id).Events);
    }

    void Tick()
    {
        Action[] due = [];
        Attempt(() =>
        {
            if (StandsStill)
                return;

            due = [.. delayed, .. rooms.Keys.Select(id => (Action)(() => TickRoom(id)))];
            delayed.Clear();
        });

        // Each by itself, so that a failure in one match undoes nothing in another.
        foreach (var work in due)
            Attempt(work);
    }

    void TickRoom(string id)
    {
        if (StandsStill || !rooms.TryGetValue(id, out var room))
            return;

        Careful(room).Tick();
        if (room is { HasEnded: true, IsDeserted: true })
            rooms.Remove(id);
    }

    void Attempt(Action work)
    {
        try
        {
            backend.Database.Transact(work);
        }
        catch (Exception e)
        {
            // A failure on a timer's thread would otherwise take the whole game down with it.
            backend.Options.ReportFault(e);
        }
    }
}
