/*
 * Draws three developer buttons that act on the rating service directly and skip trigger matching,
 * though the popup still opens only if the service's own checks on past answers and elapsed hours
 * pass.
 */
namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>The developer panel of the prompt to rate the game.</summary>
static class RateGameCheats
{
    [CheatGUI("RateGame")]
    static void CheatGUI(IRateGameService service)
    {
        if (Gui.Button("Reset review progress"))
            service.ResetPlayerRateGameStats();

        if (Gui.Button("Trigger review process"))
            service.DisplayRateGamePopup();

        if (Gui.Button("Trigger last review process"))
        {
            service.PlayerRateGameStats.SeenRateGameCount = service.RateGameConfig.MaxTimesSeen + 1;
            service.DisplayRateGamePopup();
        }
    }
}
