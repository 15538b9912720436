using System.Text;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>A person's place in a match, which stays theirs while they are away.</summary>
sealed class Seat(string matchId, string userId, int team, PatchLog log)
{
    public string UserId { get; } = userId;

    /// <summary>The team whose result is this person's.</summary>
    public int OwnTeam { get; } = team;

    /// <summary>The team that they move for, which a developer can switch.</summary>
    public int Team { get; set; } = team;

    /// <summary>The match as they may see it.</summary>
    public PatchLog Log { get; set; } = log;
    public Connection? Connection { get; set; }
    public bool HasJoined { get; set; }
    public bool IsMuting { get; set; }

    /// <summary>They doubled the stake before their rival had come.</summary>
    public bool RaisesAtStart { get; set; }

    /// <summary>The turn as last planned for the open request, played if time runs out.</summary>
    public Turn? Backup { get; set; }

    /// <summary>Given again when the client repeats an input because it missed the answer.</summary>
    public InputAck? LastAck { get; set; }

    /// <summary>What the match earned them, as changes to the end state that nobody else sees.</summary>
    public List<Delta> Rewards { get; } = [];

    public void Send(ServerOp op, object message) => SendJson(op, Json.Write(message));

    public void SendJson(ServerOp op, string json) =>
        Connection?.SendMatchData(matchId, (long)op, Encoding.UTF8.GetBytes(json));
}
