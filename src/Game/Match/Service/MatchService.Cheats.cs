using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    [CheatGUI("Match")]
    static void CheatGUI(MatchService service)
    {
        if (service.curMatchId is { } matchId && Gui.Button("Copy Match ID"))
            StringUtils.CopyToClipboard(matchId);
        service.fakeEndTurnFailure = Gui.Toggle(service.fakeEndTurnFailure, "Fake End Turn Unresponsive");
        service.fakeEndTurnInvalid = Gui.Toggle(service.fakeEndTurnInvalid, "Fake End Turn Invalid Moves");
        service.ignoreDiffs = Gui.Toggle(service.ignoreDiffs, "Ignore Diffs");
    }

    [CheatGUI("Connection")]
    static void TrafficCheatGUI(MatchService service) =>
        Gui.Label(
            $"Match Data Received: {StringUtils.ToStorageSizeString(service.debugBytesReceived)} ({service.debugStatesReceived})"
        );
}
