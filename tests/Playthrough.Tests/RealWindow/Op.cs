using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>The subjects under which a relay knows the messages of a match.</summary>
static class Op
{
    public static readonly string Input = $"op {ClientOp.Input:D}";
    public static readonly string Backup = $"op {ClientOp.Backup:D}";
    public static readonly string Ack = $"op {ServerOp.InputAck:D}";
    public static readonly string Patch = $"op {ServerOp.StatePatch:D}";
}
