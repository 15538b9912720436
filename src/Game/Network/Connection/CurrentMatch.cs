using Nakama;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The match that the player is in, and who else is there. It outlives a lost socket.</summary>
sealed class CurrentMatch(RealtimeSocket socket) : IDisposable
{
    [Inject]
    IErrorService errorService = null!;

    readonly BehaviorSubject<IMatch?> match = new(null);
    readonly BehaviorSubject<IReadOnlyList<IUserPresence>> presences = new([]);
    readonly BehaviorSubject<bool> isElsewhere = new(false);
    readonly CompositeDisposable disposables = [];
    readonly Lock presenceLock = new();

    // Who came and went since a join was sent: the socket's thread hears of them before the joiner has its answer.
    List<IMatchPresenceEvent>? presenceEventsDuringJoin;

    public event Action<string?>? BeforeJoin;

    public IObservable<IMatch?> Changes => match;
    public IMatch? Value => match.Value;
    public IObservable<IReadOnlyList<IUserPresence>> Presences => presences;

    /// <summary>Whether the player has gone on with the match on another device.</summary>
    public IObservable<bool> IsElsewhere => isElsewhere;
    public BehaviorSubject<UserMatchStates> UserState { get; } = new(UserMatchStates.NotInMatch);

    /// <summary>The match last joined through the matchmaker, or empty.</summary>
    public string ReconnectId { get; set; } = "";

    public async Task Join(IMatchmakerMatched matched, CancellationToken visit)
    {
        var joined = await Join(matched.MatchId, open => open.JoinMatchAsync(matched), visit);
        ReconnectId = joined?.Id ?? "";
    }

    public Task Join(string matchId, CancellationToken visit)
    {
        GameLogger.Info("Attempting to join match with id " + matchId);
        return Join(matchId, open => open.JoinMatchAsync(matchId), visit);
    }

    public async Task Leave()
    {
        // The player is out of it at once, whatever the line does, and may soon be in another.
        var left = Value;
        LetGo();
        if (left is null)
            return;

        if (socket.Current is not { } open)
        {
            GameUtils.RestartGame("leave_match_no_socket");
            return;
        }

        try
        {
            await open.LeaveMatchAsync(left).Answered();
        }
        catch (NoAnswer)
        {
            // The server takes a player who has lost the socket out of its match.
            socket.Abandon(open);
        }
        catch (Exception) when (socket.Current != open)
        {
            GameLogger.Debug("The socket was lost as the match was left");
        }
        catch (Exception e)
        {
            errorService
                .ReportException(
                    new ClientException("failed_leave_match", $"failed to leave the match with exception {e}")
                )
                .Take(1)
                .Subscribe(_ => GameUtils.RestartGame("failed_leave_match"))
                .AddTo(disposables);
        }
    }

    /// <inheritdoc cref="INakamaConnection.LetGoOfMatch"/>
    public void LetGo(UserMatchStates standing = UserMatchStates.NotInMatch)
    {
        ReconnectId = "";
        match.OnNext(null);
        UserState.OnNext(standing);
    }

    /// <inheritdoc cref="INakamaConnection.NoteStanding"/>
    public void NoteStanding(UserMatchStates standing)
    {
        if (Value is null && UserState.Value != standing)
            LetGo(standing);
    }

    /// <param name="kind">How a failure names the data.</param>
    public async Task Send(long opCode, byte[] data, string kind)
    {
        var open = socket.Require("failed_match_state_send", $"failed to send match state {kind} data no socket");
        if (Value is { } current)
            await open.SendMatchStateAsync(current.Id, opCode, data).Answered();
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise()
    {
        match.Subscribe(OnChanged).AddTo(disposables);
        socket.MatchPresences.Subscribe(OnPresenceChanged).AddTo(disposables);
    }

    async Task<IMatch?> Join(string? matchId, Func<ISocket, Task<IMatch>> join, CancellationToken visit)
    {
        StayOutAfter(visit);
        var open = socket.Require("failed_match_join", "failed to join match no socket");
        BeforeJoin?.Invoke(matchId);
        isElsewhere.OnNext(false);
        lock (presenceLock)
            presenceEventsDuringJoin = [];

        IMatch? joined;
        try
        {
            joined = await join(open).Answered();
        }
        catch (NoAnswer)
        {
            // Nobody knows whether the player is in the match now. The next socket starts from what the server holds.
            socket.Abandon(open);
            throw;
        }

        // Another join may have brought the player into the same match, where they now are.
        if (visit.IsCancellationRequested && joined is not null && joined.Id != Value?.Id)
            await open.LeaveMatchAsync(joined).Answered().WarnOnFailure();
        StayOutAfter(visit);

        match.OnNext(joined);
        if (joined is not null)
            UserState.OnNext(UserMatchStates.InMatch);
        return joined;
    }

    /// <summary>Whoever has gone elsewhere meanwhile can return to the match.</summary>
    void StayOutAfter(CancellationToken visit)
    {
        if (visit.IsCancellationRequested)
            NoteStanding(UserMatchStates.DisconnectedFromMatch);
        visit.ThrowIfCancellationRequested();
    }

    void OnChanged(IMatch? current)
    {
        CrashReportUtils.SetMetadata("match_id", current?.Id ?? "");
        lock (presenceLock)
        {
            var missed = presenceEventsDuringJoin?.Where(change => change.MatchId == current?.Id) ?? [];
            presenceEventsDuringJoin = null;
            presences.OnNext([.. missed.Aggregate(current?.Presences ?? [], After)]);
            isElsewhere.OnNext(missed.Any(change => IsTakenBy(change, current)));
        }
    }

    void OnPresenceChanged(IMatchPresenceEvent change)
    {
        lock (presenceLock)
        {
            presences.OnNext([.. After(presences.Value, change)]);

            // Until the join is answered, nobody knows whether it is this device that has come.
            if (presenceEventsDuringJoin is { } sinceJoin)
                sinceJoin.Add(change);
            else if (IsTakenBy(change, Value))
                isElsewhere.OnNext(true);
        }
    }

    /// <summary>
    /// Whether the player has joined the match on another device. The last to come takes the others' place, and the server
    /// tells them of its coming, but not of their own leaving.
    /// </summary>
    static bool IsTakenBy(IMatchPresenceEvent change, IMatch? match) =>
        match is not null
        && change.MatchId == match.Id
        && change.Joins.Any(joined => joined.UserId == match.Self.UserId && joined.SessionId != match.Self.SessionId);

    static IEnumerable<IUserPresence> After(IEnumerable<IUserPresence> presences, IMatchPresenceEvent change) =>
        presences.Concat(change.Joins).Except(change.Leaves);
}
