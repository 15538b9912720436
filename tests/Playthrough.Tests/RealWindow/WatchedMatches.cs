/*
 * Passes a client's match calls on to the wrapped host, and on the way Receive queues a decoded
 * copy of each input message, so that a test can read in Answers what the client sent.
 */
using System.Collections.Concurrent;
using System.Text;
using QuillmoorGames.Velk.LocalServer;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;
using QuillmoorGames.Velk.LocalServer.Protocol;
using QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>Stands before the server's matches, and notes what a client in another process asks of them.</summary>
sealed class WatchedMatches(IMatchHost host) : IMatchHost
{
    /// <summary>
    /// The queue is a concurrent one, so a test can read it while calls to Receive add to it.
    /// Answers stand in the order of arrival.
    /// </summary>
    public ConcurrentQueue<InputMessage> Answers { get; } = new();

    public string AddTicket(Connection connection, MatchmakerRequest request) => host.AddTicket(connection, request);

    public JoinedMatch Join(Connection connection, string matchId) => host.Join(connection, matchId);

    public void Receive(Connection connection, string matchId, long opCode, byte[] data)
    {
        // Messages with other op codes go to the host unnoted. An input is queued before the host
        // sees it, so whatever the host does in response, the answer is already there.
        if ((ClientOp)opCode == ClientOp.Input)
            Answers.Enqueue(Json.Read<InputMessage>(Encoding.UTF8.GetString(data)));
        host.Receive(connection, matchId, opCode, data);
    }

    public void RemoveTicket(Connection connection, string ticket) => host.RemoveTicket(connection, ticket);

    public void Leave(Connection connection, string matchId) => host.Leave(connection, matchId);

    public JoinedMatch? FindOngoing(string userId) => host.FindOngoing(userId);

    public void Disconnected(Connection connection) => host.Disconnected(connection);

    public void Dispose() => host.Dispose();
}
