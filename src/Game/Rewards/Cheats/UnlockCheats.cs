/*
 * Gives developers buttons that ask the server to unlock or max out cards and bundles. The card
 * actions end in CallAndRefresh, which makes the call and then updates the collection, while
 * unlocking all bundles is a bare call without that refresh.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>The developer panel that unlocks cards and bundles.</summary>
static class UnlockCheats
{
    /// <summary>
    /// Static, so that the typed text outlives a single draw of the panel.
    /// </summary>
    static string cardId = "";
    static int series;

    [CheatGUI("Bundles")]
    static void CheatGUI(
        INakamaConnection connection,
        ICardCollectionService collection,
        IMiscAccountDataService accountData
    )
    {
        CheatControls.TaskButton("Unlock all cards", () => CallAndRefresh("unlock_all_cards"));
        if (Gui.Button("Unlock hidden cards"))
        {
            // The unlock isn't awaited: ShowHiddenCards is set without waiting for the server's
            // answer, and stays set if the call fails.
            UnlockWhere(entry => entry.CardData.Hidden).Forget();
            accountData.ShowHiddenCards = true;
        }

        CheatControls.TaskButton("Unlock all bundles", () => connection.Call("unlock_all_bundles"));
        CheatControls.TaskButton(
            "Max all cards",
            () => CallAndRefresh("debug_max_all_cards", new MaxAllCardsRequest(false))
        );
        CheatControls.TaskButton(
            "Max all cards and editions",
            () => CallAndRefresh("debug_max_all_cards", new MaxAllCardsRequest(true))
        );

        using (Gui.Row())
        {
            cardId = Gui.TextField(cardId);
            if (Gui.Button("Unlock Card") && cardId != "")
                Unlock([cardId]).Forget();
        }

        using (Gui.Row())
        {
            series = CheatControls.NumberField(series);
            // Cards that the player already owns are left out of the request.
            CheatControls.TaskButton(
                "Unlock Series",
                () => UnlockWhere(entry => entry.CardData.Series == series && !entry.Owned)
            );
        }

        // Waits until the collection has a value before filtering. Distinct sends an id once even
        // if several entries share it; when nothing matches, the request still goes out with an
        // empty list.
        async Task UnlockWhere(Func<CardCollectionCardData, bool> wanted) =>
            await Unlock([
                .. (await collection.CollectionData.FirstValue()).Where(wanted).Select(entry => entry.Id).Distinct(),
            ]);

        Task Unlock(string[] ids) => CallAndRefresh("unlock_cards", new UnlockCardRequest(ids));

        async Task CallAndRefresh(string procedure, object? payload = null)
        {
            // The update has to follow the finished call, or it could read the holdings from
            // before the unlock. A failed call skips it.
            await connection.Call(procedure, payload);
            await Wait.All(collection.UpdateCardInventory(), collection.GetLoreContent());
        }
    }

    sealed record UnlockCardRequest([property: JsonProperty("full_card_ids")] string[] FullCardIds);

    sealed record MaxAllCardsRequest([property: JsonProperty("award_editions")] bool AwardEditions);
}
