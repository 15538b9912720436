/*
 * Gives developers a button that has the server change item availability, then reads the shop's
 * contents again, because the call's own answer is not used here.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>The developer panel of the shop.</summary>
static class ShopCheats
{
    [CheatGUI("Shop")]
    static void CheatGUI(INakamaConnection connection, IShopService shop) =>
        CheatControls.TaskButton(
            "Set all bundles available",
            async () =>
            {
                await connection.Call("debug_set_shop_item_availability");
                await shop.GetShopContents();
            }
        );
}
