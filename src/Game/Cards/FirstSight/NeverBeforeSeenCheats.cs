/*
 * Draws developer controls that override, reset and trigger the first-sight screen.
 */
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The developer panel of the first-sight screen.</summary>
static class NeverBeforeSeenCheats
{
    static string cardId = "Card_00011";

    [CheatGUI("FTUE")]
    static void CheatGUI(NeverBeforeSeenService service, IMiscAccountDataService accountData)
    {
        Gui.Label("Never Before Seen");
        var current = NeverBeforeSeenService.ForceShow;
        // Unticking stores -1. Ticking it from -1 starts at 1, because the inner toggle is handed
        // current != 0, which is true for -1.
        if (Gui.Toggle(current >= 0, "Force Visibility"))
            NeverBeforeSeenService.ForceShow = Gui.Toggle(current != 0, "On/Off") ? 1 : 0;
        else
            NeverBeforeSeenService.ForceShow = -1;

        if (Gui.Button("Clear All"))
            accountData.ClearSeenCards();

        using var row = Gui.Row();
        cardId = Gui.TextField(cardId);
        // Present skips the checks of RequestNewCard, so a seen card shows too.
        if (Gui.Button("Show"))
            service.Present(cardId);
    }
}
