/*
 * Draws developer panels that switch the season transition on or off in the local data and award
 * season experience through the server. The static fields keep the entered values from one draw to
 * the next.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>The developer panels of the season.</summary>
static class SeasonCheats
{
    static string? seasonId;
    static int amount;

    [CheatGUI("Season Transition")]
    static void TransitionGUI(ILocalGameDataService localData)
    {
        if (Gui.Button(localData.SeasonTransitionEnabled ? "Disable Season Transition" : "Enable Season Transition"))
            localData.SeasonTransitionEnabled = !localData.SeasonTransitionEnabled;
    }

    [CheatGUI("Season")]
    static void AwardGUI(SeasonService service, INakamaConnection connection)
    {
        using var row = Gui.Row();
        // The running season's id is only the first suggestion: once drawn, the field's own text
        // is kept, even if the season changes.
        seasonId = Gui.TextField(seasonId ?? service.Season?.Id ?? "SEASON_1");
        amount = CheatControls.NumberField(amount);
        CheatControls.TaskButton(
            "Award",
            async () =>
            {
                await connection.Call("debug_award_season_xp", new { season_id = seasonId, amount });
                // The award is made on the server, so the season is read again to publish the new
                // experience.
                await service.GetCurrentSeason();
            }
        );
    }
}
