using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>One running match: it carries the players' messages to the rules, and the states that come of them back.</summary>
sealed partial class MatchRoom
{
    readonly Backend backend;
    readonly RunningMatches running;
    readonly List<Seat> seats;
    readonly IComputerPlayer? computer;

    /// <summary>The match with every card open, which nobody sees before it is over.</summary>
    readonly PatchLog recording;

    /// <summary>The states of the opening, held back until everyone has come.</summary>
    IReadOnlyList<MatchState> opening;
    MatchState state;
    bool computerIsOff;

    /// <summary>The round whose lessons are the first that the player has yet to see.</summary>
    int firstLesson;

    public MatchRoom(Backend backend, RunningMatches running, MatchTerms terms)
    {
        (this.backend, this.running) = (backend, running);
        Terms = terms;
        var staticState = StaticDocument.Of(terms);
        recording = new(staticState);
        seats =
        [
            .. terms
                .Contestants.Index()
                .Where(side => side.Item.Computer is null)
                .Select(side => new Seat(terms.Id, side.Item.UserId, side.Index, new(staticState))),
        ];
        computer = terms.Computer is { } skill
            ? new ScriptedPlayer(terms.Script?.OpponentTurns ?? [], new Tactician(skill.Seed, skill.Carelessness))
            : null;
        lastDeparture = lastTick = Now;

        var states = MatchRules.Start(terms.Setup);
        (state, opening) = (states[0], [.. states.Skip(1)]);
        Record(state);
    }

    public MatchTerms Terms { get; }
    public bool HasBegun => state.Round >= 0;
    public bool HasEnded => state.Ending is not null;

    /// <summary>The players have what the match earned them.</summary>
    public bool IsSettled { get; private set; }

    /// <summary>
    /// Its player has not come to the computer that stands in for an opponent, and may have called the search off. A
    /// chronicle's level waits for them.
    /// </summary>
    public bool WasCalledOff =>
        Terms is { IsAgainstComputer: true, IsChronicle: false } && !seats.Exists(seat => seat.HasJoined);
    public bool IsDeserted => seats.TrueForAll(seat => seat.Connection is null);
    public bool CanStartAnew => state is { Prompt: TurnPrompt, Round: > 0 };
    public JoinedMatch Listing =>
        new(Terms.Id, Terms.Label, [.. seats.Select(seat => seat.Connection?.Presence).OfType<Presence>()]);

    DateTimeOffset Now => backend.Clock.GetUtcNow();

    public bool IsFor(string userId) => seats.Exists(seat => seat.UserId == userId);

    public bool IsAttendedBy(string userId) =>
        seats.Exists(seat => seat.UserId == userId && seat.Connection is not null);

    /// <summary>Brings a new room to where its match was when the server stopped.</summary>
    public void Resume(IEnumerable<MatchEvent> events)
    {
        foreach (var moved in events)
            Follow(moved);
        Take(new Restart(Now, time));
    }

    /// <summary>This room again, with the same players present, as it was when only these events had happened.</summary>
    public MatchRoom Before(IEnumerable<MatchEvent> events)
    {
        var room = new MatchRoom(backend, running, Terms) { lostTime = true, lastTick = lastTick };
        foreach (var moved in events)
            room.Follow(moved);
        foreach (var (seat, present) in room.seats.Zip(seats))
            seat.Connection = present.Connection;
        return room;
    }

    public void StartAnew() => Take(new NewStart(Now));

    public JoinedMatch Join(Connection connection)
    {
        var seat =
            seats.Find(seat => seat.UserId == connection.UserId)
            ?? throw new Refusal(GrpcCode.PermissionDenied, "Match join rejected");
        if (seat.Connection != connection)
        {
            // Everybody there is told, also the player's earlier device, which is then taken out without another word.
            foreach (var present in seats.Select(other => other.Connection).Append(connection))
                present?.SendPresences(Terms.Id, [connection.Presence], []);
            if (seat.Connection is { } earlier)
                Leave(earlier);
            seat.Connection = connection;
        }

        // A client that comes back may have forgotten it. One that has not hides the rival's emotes by itself.
        seat.IsMuting = false;
        DeclareTeams(seat);
        SendPatches(seat, from: 0);
        if (!seat.HasJoined)
            Take(new Arrival(Now, seat.UserId));

        return Listing;
    }

    public void Leave(Connection connection)
    {
        if (SeatOf(connection) is not { } seat)
            return;

        seat.Connection = null;
        lastDeparture = Now;
        foreach (var other in seats)
            other.Connection?.SendPresences(Terms.Id, [], [connection.Presence]);
    }

    /// <summary>Ends the match as a loss for someone who has walked away from it.</summary>
    public void Forfeit(string userId) =>
        Advance(
            MatchRules.End(state, new(1 - seats.First(seat => seat.UserId == userId).OwnTeam, WinReason.Terminated))
        );

    Seat? SeatOf(Connection connection) => seats.Find(seat => seat.Connection == connection);

    void Take(MatchEvent moved)
    {
        if (!HasEnded)
            running.Add(Terms.Id, moved);
        Follow(moved);
    }

    /// <summary>Does what an event leads to, which depends on nothing but the events before it.</summary>
    void Follow(MatchEvent moved)
    {
        time = moved.Time;
        switch (moved)
        {
            case Arrival arrival:
                Admit(SeatFor(arrival.UserId));
                break;
            case Attendance attendance:
                absence = attendance.Absence;
                Republish();
                break;
            case Message message:
                Handle(SeatFor(message.UserId), message.Op, message.Data);
                break;
            case TimeUp:
                TimeOut();
                break;
            case Restart restart:
                RestartClock(restart.StoodSince);
                break;
            case NewStart:
                firstLesson = state.Round;
                seats.ForEach(seat => seat.Log = new(StaticDocument.Of(Terms)));
                Republish();
                break;
        }

        Seat SeatFor(string userId) => seats.First(seat => seat.UserId == userId);
    }

    void Admit(Seat seat)
    {
        seat.HasJoined = true;
        if (opening is not [_, ..] states || HasEnded || !seats.TrueForAll(other => other.HasJoined))
            return;

        opening = [];
        Advance(states);
        foreach (var hasty in seats.FindAll(other => other.RaisesAtStart))
            Advance(MatchRules.RaiseStake(state, hasty.Team));
    }

    void DeclareTeams(Seat seat)
    {
        var isSwitched = seat.Team != seat.OwnTeam;
        seat.Send(
            ServerOp.TeamDeclaration,
            Team.Both.ToDictionary(team => Terms.Contestants[team].UserId, team => isSwitched ? 1 - team : team)
        );
    }

    void SendPatches(Seat seat, int from) =>
        seat.SendJson(ServerOp.StatePatch, seat.Log.MessageFrom(from, [.. seat.Rewards, .. PlanOf(seat)]));

    /// <summary>The turn that will be played, for a client that has started anew and knows nothing of it.</summary>
    IEnumerable<Delta> PlanOf(Seat seat) =>
        state.Prompt is TurnPrompt prompt && (state.Teams[seat.Team].Answer as Turn ?? seat.Backup) is { } turn
            ? [Delta.Add($"/teams/{seat.Team}/planned_turn", PlannedTurn.Of(StateDocument.IdOf(prompt), turn))]
            : [];

    /// <summary>Takes the states that a move led to, lets the computer reply, and tells everyone.</summary>
    void Advance(IReadOnlyList<MatchState> moved)
    {
        if (moved.Count == 0)
            return;

        List<MatchState> states = [.. moved];
        while (ComputerMove(states[^1]) is [_, ..] reply)
            states.AddRange(reply);
        Publish(states);
    }

    /// <summary>The computer moves last, so that it never plans for a position that then changes.</summary>
    IReadOnlyList<MatchState> ComputerMove(MatchState now)
    {
        var team = 1 - seats[0].Team;
        if (computerIsOff || computer is null || !now.WaitsFor(team))
            return [];

        if (!now.WaitsFor(1 - team))
            return MatchRules.Answer(now, team, computer.Answer(now, team));

        var isNewTurn = now.Prompt is TurnPrompt && now.Prompt != state.Prompt;
        return isNewTurn && computer.WantsToRaise(now, team) ? MatchRules.RaiseStake(now, team) : [];
    }

    void Publish(List<MatchState> states)
    {
        var before = state;
        state = states[^1];
        if (state.Prompt != before.Prompt)
            OpenPrompt(statesToWatch: states.Count);

        states.ForEach(Record);
        if (HasEnded && before.Ending is null)
            Settle();
        foreach (var seat in seats)
            SendPatches(seat, seat.Log.Count - states.Count);
    }

    /// <summary>Publishes the state again, for a change that is the host's and not the rules'.</summary>
    void Republish() => Publish([state]);

    void Record(MatchState shown)
    {
        var host = new HostState(shown.Prompt == state.Prompt ? clock : null, computerIsOff, firstLesson, absence);
        recording.Append(StateDocument.Of(Terms, shown, host));
        foreach (var seat in seats)
            seat.Log.Append(StateDocument.Of(Terms, shown, host, viewer: seat.Team));
    }

    void Settle()
    {
        running.Remove(Terms.Id);

        // Whoever did not come went elsewhere before they heard of it.
        var present = seats.FindAll(seat => seat.HasJoined);
        foreach (var seat in present)
            seat.Rewards.AddRange(MatchRewards.Pay(backend, Terms, state, seat.OwnTeam, seat.Team));
        if (present.Count > 0)
            Replays.Save(backend, Terms, recording);

        IsSettled = true;
    }
}
