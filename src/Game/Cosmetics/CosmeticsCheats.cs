/*
 * Gives developers a button that has the server unlock the cosmetics, then refreshes the client.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Cosmetics;

/// <summary>The developer panel of the cosmetics.</summary>
static class CosmeticsCheats
{
    [CheatGUI("Cosmetics")]
    static void CheatGUI(INakamaConnection connection, ICosmeticsService cosmetics) =>
        CheatControls.TaskButton(
            "Unlock all cosmetics",
            async () =>
            {
                await connection.Call("unlock_all_cosmetics");
                // The procedure's reply is ignored, so the new inventory arrives only through this
                // reread.
                await cosmetics.UpdateCosmetics();
            }
        );
}
