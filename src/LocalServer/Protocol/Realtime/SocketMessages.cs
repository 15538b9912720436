/*
 * Reads each text message of a socket, does the one thing it asks for inside a database
 * transaction, and answers it. Handle parses and catches, while Answer queues the reply and picks
 * the handler. A reply leaves only after the commit, ahead of what the handler sent; an exception
 * rolls everything back, drops those queued messages and sends an error instead.
 */
namespace QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

/// <summary>Answers the messages of one socket, each as one transaction.</summary>
sealed class SocketMessages(Backend backend, Connection connection)
{
    IMatchHost Matches => backend.Matches;

    public void Handle(string text)
    {
        // Declared outside the try so that the error can carry it. It stays null when the text
        // cannot be parsed.
        string? cid = null;
        try
        {
            var message = Json.ReadRequest<Incoming>(text);
            cid = message.Cid;
            backend.Database.Transact(() => Answer(message));
        }
        catch (Exception e)
        {
            var refusal = backend.RefusalFor(e);
            // Sent directly, as no transaction is left to wait for. Unlike a reply, an error goes
            // out even when the message had no cid.
            connection.SendNow(new { cid, Error = new { Code = (int)refusal.Code, refusal.Message } });
        }
    }

    void Answer(Incoming message)
    {
        // Queued first, so that the reply goes ahead of whatever the handler sends: a client drops data of a match it has not joined.
        var reply = new Reply(message.Cid);
        // The reply is still empty here. It is turned into JSON only when this action runs, by
        // which time the switch has filled it in.
        if (message.Cid is not null)
            backend.Database.AfterCommit(() => connection.SendNow(reply));

        // The first case that fits wins: a message with both Rpc and MatchJoin set only makes the
        // call.
        switch (message)
        {
            case { Rpc: { } call }:
                reply.Rpc = backend.Procedures.Call(connection.UserId, connection.Session, call);
                break;
            case { MatchmakerAdd: { } search }:
                reply.MatchmakerTicket = new(Matches.AddTicket(connection, search));
                break;
            // Fits whenever MatchmakerRemove is present, whatever its ticket holds.
            case { MatchmakerRemove.Ticket: var ticket }:
                Matches.RemoveTicket(connection, ticket);
                break;
            case { MatchJoin.MatchId: var matchId }:
                reply.Match = Matches.Join(connection, matchId) with { Self = connection.Presence };
                break;
            case { MatchLeave.MatchId: var matchId }:
                Matches.Leave(connection, matchId);
                break;
            case { MatchDataSend: { } sent }:
                Matches.Receive(connection, sent.MatchId, sent.OpCode, sent.Data ?? []);
                break;
            default:
                throw Refusal.Invalid("Unrecognised message.");
        }
    }

    sealed record Incoming(
        string? Cid = null,
        ProcedureMessage? Rpc = null,
        MatchmakerRequest? MatchmakerAdd = null,
        TicketMessage? MatchmakerRemove = null,
        MatchMessage? MatchJoin = null,
        MatchMessage? MatchLeave = null,
        MatchMessage? MatchDataSend = null
    );

    sealed record TicketMessage(string Ticket);

    sealed record MatchMessage(string MatchId = "", long OpCode = 0, byte[]? Data = null);

    sealed record Reply(string? Cid)
    {
        public ProcedureMessage? Rpc { get; set; }
        public TicketMessage? MatchmakerTicket { get; set; }
        public JoinedMatch? Match { get; set; }
    }
}
