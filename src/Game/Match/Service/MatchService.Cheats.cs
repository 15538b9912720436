/*
 * Draws the debug panels for a running match: one copies the match id and flips test switches that
 * live in the turn sender and in this class, the other shows the traffic counted as messages
 * arrive.
 */
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    [CheatGUI("Match")]
    static void CheatGUI(MatchService service)
    {
        if (service.curMatchId is { } matchId && Gui.Button("Copy Match ID"))
            StringUtils.CopyToClipboard(matchId);
        service.turns.FakesSilence = Gui.Toggle(service.turns.FakesSilence, "Fake End Turn Unresponsive");
        service.turns.FakesRefusal = Gui.Toggle(service.turns.FakesRefusal, "Fake End Turn Invalid Moves");
        // While this is on, incoming state patches are dropped with a warning, so the match stands
        // still as if none had come.
        service.ignoreDiffs = Gui.Toggle(service.ignoreDiffs, "Ignore Diffs");
    }

    [CheatGUI("Connection")]
    static void TrafficCheatGUI(MatchService service) =>
        Gui.Label(
            $"Match Data Received: {StringUtils.ToStorageSizeString(service.debugBytesReceived)} ({service.debugStatesReceived})"
        );
}
