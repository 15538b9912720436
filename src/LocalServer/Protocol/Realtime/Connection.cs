using System.Globalization;
using System.Threading.Channels;

namespace QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

/// <summary>A player's open socket. Messages leave in order, once the transaction that sent them has committed.</summary>
public sealed class Connection
{
    /// <summary>Some of the messages are hundreds of kilobytes long.</summary>
    const int MaxWaiting = 128;

    readonly Database database;
    readonly Channel<string> outbox;
    readonly CancellationTokenSource overrun = new();

    public Connection(Presence presence, Database database)
    {
        (Presence, this.database) = (presence, database);
        outbox = Channel.CreateBounded<string>(
            new BoundedChannelOptions(MaxWaiting) { FullMode = BoundedChannelFullMode.DropWrite, SingleReader = true },
            itemDropped: _ => overrun.CancelAsync()
        );
    }

    public Presence Presence { get; }

    public string UserId => Presence.UserId;

    internal ChannelReader<string> Outgoing => outbox.Reader;

    /// <summary>Set once the client has left too many messages unread.</summary>
    internal CancellationToken Overrun => overrun.Token;

    public void SendMatchData(string matchId, long opCode, byte[] data, Presence? sender = null) =>
        Send(
            new
            {
                MatchData = new
                {
                    matchId,
                    OpCode = opCode.ToString(CultureInfo.InvariantCulture),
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

    public void SendMatched(string ticket, string matchId, IReadOnlyList<MatchedUser> users) =>
        Send(
            new
            {
                MatchmakerMatched = new
                {
                    ticket,
                    matchId,
                    users,
                    Self = users.First(user => user.Presence == Presence),
                },
            }
        );

    public void SendNotification(Notification notification) =>
        Send(new { Notifications = new { Notifications = new[] { notification } } });

    public void Close() => outbox.Writer.TryComplete();

    internal void SendNow(object envelope) => outbox.Writer.TryWrite(Json.Write(envelope));

    void Send(object envelope) => database.AfterCommit(() => SendNow(envelope));
}
