/*
 * Takes the place of the server's match host so that a test can script what the client hears. Join
 * remembers the connection as the player, and Send and SendPatches push messages over it, so a
 * join has to succeed before either is used. Client messages go the other way: Receive queues them
 * and Received reads them back by operation code.
 */
using System.Collections.Concurrent;
using System.Text;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.LocalServer.Protocol;
using QuillmoorGames.Velk.LocalServer.Protocol.Realtime;

namespace QuillmoorGames.Velk.Game.Tests.Network;

/// <summary>A match on the real server that says only what the test tells it to, however wrong.</summary>
sealed class ScriptedMatch : IMatchHost
{
    public const string Id = "scripted.nakama";
    public const int PlayerTeam = 1;

    readonly ConcurrentQueue<(long OpCode, string Body)> received = [];
    Connection? player;

    public int Joins { get; private set; }

    /// <summary>Why joins are refused, if they are.</summary>
    public string? JoinRefusal { get; set; }

    /// <summary>Answers whoever asks for the player's running match.</summary>
    public Func<JoinedMatch?> Ongoing { get; set; } = () => null;

    public List<string> Tickets { get; } = [];

    public string[] Received(long opCode) =>
        [.. received.Where(message => message.OpCode == opCode).Select(message => message.Body)];

    /// <summary>
    /// A byte array goes out untouched and a string as its UTF-8 text, which lets a test send
    /// malformed messages. Other bodies are serialised to JSON first.
    /// </summary>
    public void Send(long opCode, object body, string matchId = Id) =>
        player!.SendMatchData(
            matchId,
            opCode,
            body as byte[] ?? Encoding.UTF8.GetBytes(body as string ?? JsonConvert.SerializeObject(body))
        );

    public static object Patch(int index, params object[] deltas) => new { update_index = index, patch = deltas };

    public static object Add(string path, object value) =>
        new
        {
            op = "add",
            path,
            value,
        };

    public void SendPatches(params object[] patches) => Send(MatchStateOpCodes.StatePatch, new { patches });

    public JoinedMatch Join(Connection connection, string matchId)
    {
        // Counted before the refusal check, so refused attempts show in Joins too.
        Joins++;
        if (JoinRefusal is not null)
            throw Refusal.Invalid(JoinRefusal);

        player = connection;
        // The empty GUID stands for a second user on team 0, opposite the player. Declaration and
        // presences are both sent before the JoinedMatch is returned.
        var teams = new Dictionary<string, int> { [connection.UserId] = PlayerTeam, [Guid.Empty.ToString()] = 0 };
        Send(MatchStateOpCodes.TeamDeclaration, teams, matchId);
        connection.SendPresences(matchId, [connection.Presence], []);
        return new JoinedMatch(matchId, "{}", []);
    }

    public string AddTicket(Connection connection, MatchmakerRequest request)
    {
        Tickets.Add(Guid.NewGuid().ToString());
        return Tickets[^1];
    }

    public void RemoveTicket(Connection connection, string ticket)
    {
        // A ticket can be removed once; an unknown or already removed one is refused.
        if (!Tickets.Remove(ticket))
            throw Refusal.Invalid("Matchmaker ticket not found");
    }

    public void Receive(Connection connection, string matchId, long opCode, byte[] data) =>
        received.Enqueue((opCode, Encoding.UTF8.GetString(data)));

    public JoinedMatch? FindOngoing(string userId) => Ongoing();

    public bool IsPlaying(string userId) => false;

    public void Leave(Connection connection, string matchId) { }

    public void Disconnected(Connection connection) { }

    public void Dispose() { }
}
