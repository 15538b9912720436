using System.Runtime.CompilerServices;
using System.Threading.Channels;

namespace QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

/// <summary>A player's open socket. Messages leave in order, once the transaction that sent them has committed.</summary>
public sealed class Connection(Presence presence, string session, Database database)
{
    const int MaxCharactersUnread = 8 << 20;

    readonly Channel<string> outbox = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    readonly CancellationTokenSource overrun = new();
    int charactersUnread;

    public Presence Presence { get; } = presence;

    public string UserId => Presence.UserId;

    /// <summary>The session that it was opened in, which also makes the device's other requests.</summary>
    public string Session { get; } = session;

    /// <summary>Set once the client has left too much unread.</summary>
    internal CancellationToken Overrun => overrun.Token;

    public void SendMatchData(string matchId, long opCode, byte[] data, Presence? sender = null) =>
        Send(
            new
            {
                MatchData = new
                {
                    matchId,
                    opCode,
                    data,
                    Presence = sender,
                },
            }
        );

    public void SendPresences(string matchId, IReadOnlyList<Presence> joins, IReadOnlyList<Presence> leaves) =>
        Send(
            new
            {
                MatchPresenceEvent = new
                {
                    matchId,
                    joins,
                    leaves,
                },
            }
        );

    /// <param name="ticket">The receiver's.</param>
    /// <param name="matchId">Null if no match was made. A token for a match without rules then takes its place.</param>
    /// <param name="users">Whom the matchmaker has paired.</param>
    public void SendMatched(string ticket, string? matchId, IReadOnlyList<MatchedUser> users) =>
        Send(
            new
            {
                MatchmakerMatched = new
                {
                    ticket,
                    matchId,
                    Token = matchId is null ? Guid.NewGuid().ToString() : null,
                    users,
                    Self = users.First(user => user.Presence == Presence),
                },
            }
        );

    public void SendNotification(Notification notification) =>
        Send(new { Notifications = new { Notifications = new[] { notification } } });

    public void Close() => outbox.Writer.TryComplete();

    internal void SendNow(object envelope)
    {
        var text = Json.WriteAnswer(envelope);
        if (Interlocked.Add(ref charactersUnread, text.Length) <= MaxCharactersUnread)
            outbox.Writer.TryWrite(text);
        else
            overrun.CancelAsync();
    }

    /// <summary>The messages to send, each counted as read once the next is asked for.</summary>
    internal async IAsyncEnumerable<string> Outgoing([EnumeratorCancellation] CancellationToken token)
    {
        await foreach (var text in outbox.Reader.ReadAllAsync(token))
        {
            yield return text;
            Interlocked.Add(ref charactersUnread, -text.Length);
        }
    }

    void Send(object envelope) => database.AfterCommit(() => SendNow(envelope));
}
