/*
 * Draws a developer panel that toggles hidden cards and asks the server to add experience, either
 * to the selected card or to all owned ones. The panel is redrawn from static fields, which carry
 * the typed amount, the progress of a running grant and the last error from one draw to the next.
 * Both grants go through AddXp and then reload the inventory, since the call itself changes
 * nothing in the local collection.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The developer panel that grants card experience.</summary>
static class CardCollectionCheats
{
    const int MaxXp = 999999;

    static int amount;
    /// <summary>
    /// The finished share of a running grant, from 0 to 1; null when none is running.
    /// </summary>
    static float? progress;
    static string? lastError;

    [CheatGUI("Card Collection")]
    static void CheatGUI(
        CardCollectionService collection,
        INakamaConnection connection,
        IErrorService errorService,
        IMiscAccountDataService accountData
    )
    {
        accountData.ShowHiddenCards = Gui.Toggle(accountData.ShowHiddenCards, "Show Hidden Cards");
        SpecificCardGUI(collection, connection, errorService);

        Gui.Label("All Cards");
        // During a run, a plain button whose press is ignored takes the place of the task button,
        // so a second run cannot be started from here.
        if (progress is { } done)
            Gui.Button($"Max Out XP {MathF.Round(done * 100)}%");
        else
            CheatControls.TaskButton(
                "Max Out XP",
                () => MaxOutXp(collection, connection),
                failure => lastError = failure.Message
            );

        CheatControls.ErrorLabel(lastError);
    }

    static void SpecificCardGUI(
        CardCollectionService collection,
        INakamaConnection connection,
        IErrorService errorService
    )
    {
        // The pattern turns away both an id that finds no entry and an entry that is not owned.
        if (collection.GetCardFromCardInstanceId(collection.SelectedInstanceId) is not { Owned: true } card)
        {
            Gui.Label(
                collection.SelectedInstanceId is null
                    ? "Select a card in the fullscreen view"
                    : "Selected card is invalid"
            );
            return;
        }

        CopyableRow("Card ID: ", card.Id);
        CopyableRow("Card Instance ID: ", card.CardInstanceId);

        using var row = Gui.Row();
        Gui.Label("Gain XP:");
        amount = CheatControls.NumberField(amount);
        CheatControls.TaskButton("Gain", GainXp, failure => errorService.ReportException(failure));

        async Task GainXp()
        {
            // Uses the catalogue id, not the instance id: experience is asked for by card.
            await AddXp(connection, card.Id, amount);
            await collection.UpdateCardInventory();
        }
    }

    static void CopyableRow(string label, string id)
    {
        using var row = Gui.Row();
        Gui.Label(label + id);
        if (Gui.Button("Copy"))
            id.CopyToClipboard();
    }

    static Task AddXp(INakamaConnection connection, string cardId, int xp) =>
        connection.Call("increase_card_xp", new { card_id = cardId, amount = xp });

    static async Task MaxOutXp(ICardCollectionService collection, INakamaConnection connection)
    {
        var cardIds = collection.GetOwnedCards().Keys;
        try
        {
            foreach (var (finished, cardId) in cardIds.Index())
            {
                // Counts the cards already done: with 50 of 200 finished it is 0.25, shown as 25%.
                progress = (float)finished / cardIds.Count;
                await AddXp(connection, cardId, MaxXp);
            }
        }
        finally
        {
            // Cleared on failure too, or the panel would go on showing a percentage instead of the
            // button.
            progress = null;
        }

        await collection.UpdateCardInventory();
    }
}
