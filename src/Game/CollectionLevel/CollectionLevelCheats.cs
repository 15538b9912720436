/*
 * Draws a developer panel that sends a typed amount to the server's "increase_collection_level"
 * procedure, and can clear the record of the seen score.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>The developer panel of the collection level.</summary>
static class CollectionLevelCheats
{
    /// <summary>
    /// Static, so the typed number survives from one drawing to the next. The anonymous payload
    /// takes its property name from this field.
    /// </summary>
    static int amount;

    [CheatGUI("Collection Level")]
    static void CheatGUI(CollectionLevelService service, ILocalGameDataService localData)
    {
        using (Gui.Row())
        {
            amount = CheatControls.NumberField(amount);
            CheatControls.TaskButton(
                "Change",
                () => service.CallAndDispatch("increase_collection_level", new { amount })
            );
        }

        var hasSeenScore = localData.HasSeenCollectionLevel(service.UserId, int.MinValue, false);
        if (hasSeenScore && Gui.Button("Remove Seen"))
            localData.ClearCollectionLevelSeen(service.UserId);
    }
}
