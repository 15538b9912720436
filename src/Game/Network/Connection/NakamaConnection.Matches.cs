/*
 * Joins and leaves matches over the socket, sends match data and publishes the current match, its
 * players and the user's state. Both ways of joining end in Join, which publishes the match;
 * OnMatchChanged then rebuilds the player list from it. That step depends on WatchMatch having
 * subscribed. Presence events that arrive while a join is pending are kept and replayed onto the
 * new list, under presenceLock, so that none is lost between the two.
 */
using System.Text;
using Nakama;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    readonly BehaviorSubject<IMatch?> match = new(null);
    readonly BehaviorSubject<UserMatchStates> userMatchState = new(UserMatchStates.NotInMatch);
    readonly BehaviorSubject<IMatchState?> receivedMatchState = new(null);
    readonly BehaviorSubject<IReadOnlyList<IUserPresence>> matchPresences = new([]);
    /// <summary>
    /// Guards the buffer below and the read-then-write of matchPresences, which would otherwise
    /// lose one of two changes made at the same time.
    /// </summary>
    readonly Lock presenceLock = new();

    // Who came and went since a join was sent: the socket's thread hears of them before the joiner has its answer.
    List<IMatchPresenceEvent>? presenceEventsDuringJoin;

    public event Action<string?>? BeforeMatchJoin;

    public IObservable<IMatch?> Match => match;
    public IObservable<UserMatchStates> UserMatchState => userMatchState;
    public IObservable<IMatchState?> MatchState => receivedMatchState;
    public IObservable<IReadOnlyList<IUserPresence>> MatchPresences => matchPresences;
    /// <summary>
    /// Set by JoinMatch; joining by id leaves it unchanged. Leaving a match clears it.
    /// </summary>
    public string ReconnectMatchId { get; private set; } = "";

    public UserMatchStates GetUserMatchState() => userMatchState.Value;

    public async Task JoinMatch(IMatchmakerMatched matchmakerMatchedResponse)
    {
        var joined = await Join(
            matchmakerMatchedResponse.MatchId,
            open => open.JoinMatchAsync(matchmakerMatchedResponse)
        );
        ReconnectMatchId = joined?.Id ?? "";
    }

    public Task JoinMatchWithId(string matchId)
    {
        GameLogger.Info("Attempting to join match with id " + matchId);
        return Join(matchId, open => open.JoinMatchAsync(matchId));
    }

    public async Task LeaveMatch()
    {
        if (match.Value is not { } current)
        {
            // Also ends a FindingMatch state, since the user state is reset although there was no
            // match.
            ForgetMatch();
            return;
        }

        ReconnectMatchId = "";
        // The server cannot be told without a socket, so the match is dropped locally and the game
        // restarted.
        if (socket.Value is not { } open)
        {
            ForgetMatch();
            GameUtils.RestartGame("leave_match_no_socket");
            return;
        }

        try
        {
            await open.LeaveMatchAsync(current).Answered();
        }
        catch (Exception e)
        {
            Report(
                new ClientException("failed_leave_match", $"failed to leave the match with exception {e}"),
                () => GameUtils.RestartGame("failed_leave_match")
            );
        }
        // Reached after a failed request as well, so the match is forgotten locally either way.
        ForgetMatch();
    }

    public Task SendMatchState(long opCode, byte[] data) => SendMatchState(opCode, data, "byte");

    public Task SendMatchState(long opCode, string data) =>
        SendMatchState(opCode, Encoding.UTF8.GetBytes(data), "string");

    async Task SendMatchState(long opCode, byte[] data, string kind)
    {
        var open = RequireSocket("failed_match_state_send", $"failed to send match state {kind} data no socket");
        // Without a current match the data is dropped silently; a missing socket is handled first,
        // by RequireSocket.
        if (match.Value is { } current)
            await open.SendMatchStateAsync(current.Id, opCode, data).Answered();
    }

    async Task<IMatch?> Join(string? matchId, Func<ISocket, Task<IMatch>> join)
    {
        var open = RequireSocket("failed_match_join", "failed to join match no socket");
        BeforeMatchJoin?.Invoke(matchId);
        // Opened before the request goes out. Opened later, it could miss players who come or go
        // before the answer is processed.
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
            Abandon(open);
            throw;
        }

        // Subscribers run inside this call, so the player list is already rebuilt when InMatch is
        // announced below.
        match.OnNext(joined);
        if (joined is not null)
            userMatchState.OnNext(UserMatchStates.InMatch);
        return joined;
    }

    void ForgetMatch()
    {
        match.OnNext(null);
        userMatchState.OnNext(UserMatchStates.NotInMatch);
    }

    void WatchMatch() => match.Subscribe(OnMatchChanged).AddTo(disposables);

    void OnMatchChanged(IMatch? current)
    {
        CrashReportUtils.SetMetadata("match_id", current?.Id ?? "");
        lock (presenceLock)
        {
            // Events for other matches are filtered out. If the answer lists A, and the buffer
            // holds B joining and then A leaving, the published list is B alone. A null match
            // gives an empty list.
            var missed = presenceEventsDuringJoin?.Where(change => change.MatchId == current?.Id) ?? [];
            // Ends the buffering under the same lock, so an event waiting for the lock is applied
            // to the new list and not to a discarded buffer.
            presenceEventsDuringJoin = null;
            matchPresences.OnNext([.. missed.Aggregate(current?.Presences ?? [], After)]);
        }
    }

    void OnReceivedMatchPresence(IMatchPresenceEvent change)
    {
        lock (presenceLock)
        {
            // Kept for replay only while a join is pending; the current list is updated in both
            // cases.
            presenceEventsDuringJoin?.Add(change);
            matchPresences.OnNext([.. After(matchPresences.Value, change)]);
        }
    }

    /// <summary>
    /// Leaves are applied after joins, so a player named in both is out. A and B, with C joining
    /// and A leaving, gives B and C. Except also drops duplicates, so a player found in both the
    /// match and a join event appears once if the two presences compare equal.
    /// </summary>
    static IEnumerable<IUserPresence> After(IEnumerable<IUserPresence> presences, IMatchPresenceEvent change) =>
        presences.Concat(change.Joins).Except(change.Leaves);
}
