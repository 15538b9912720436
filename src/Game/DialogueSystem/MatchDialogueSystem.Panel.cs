/*
 * Draws a cheat panel that posts a test line to the first match dialogue system in the scenes. The
 * choices live in static fields, so they last from one draw to the next.
 */
namespace QuillmoorGames.Velk.Game.DialogueSystem;

public sealed partial class MatchDialogueSystem
{
    const string SampleLine = "FTUE_V2_MATCH_1_SPEECH_0";

    static string debugSpeakText = SampleLine;
    static string? debugSpeakerId;
    static bool debugAutoDismiss = true;
    static int debugId;

    [CheatGUI("Match")]
    public static void CheatGUI(CheatMenu cheatMenu)
    {
        if (Application.Current.Scenes.FindAll<MatchDialogueSystem>() is not [var system, ..])
            return;

        Gui.Label("Match Dialogue System");
        foreach (var pair in system.Speakers.Select(speaker => speaker.SpeakerId).Chunk(2))
        {
            using var row = Gui.Row();
            // Works as a radio group: switching the chosen speaker off returns the same id, so a
            // choice can be changed but not cleared.
            foreach (var id in pair)
                debugSpeakerId = Gui.Toggle(id == debugSpeakerId, id ?? "") ? id : debugSpeakerId;
        }

        Gui.Label("Loc String");
        debugSpeakText = Gui.TextField(debugSpeakText);
        if (Gui.Button("Auto Loc String"))
            debugSpeakText = SampleLine;
        debugAutoDismiss = Gui.Toggle(debugAutoDismiss, "Auto Dismiss");
        if (!Gui.Button("Post Line") || system.DialogueScript is not DynamicDialogueScript script)
            return;

        var line = new DialogueLine
        {
            Id = $"{debugId++}",
            ContentLocString = debugSpeakText,
            SpeakerId = debugSpeakerId,
            AutoDismiss = debugAutoDismiss,
            SpeechAudio = new(),
        };
        // If a line is being spoken, the test line waits for it to end.
        script.PostNewLine(line, clearQueue: true, goNextIfCompleted: true);
        // Closes the menu on the next frame tick rather than in the middle of this draw.
        Streams.EveryFrame().Take(1).Subscribe(_ => cheatMenu.Enabled = false);
    }
}
