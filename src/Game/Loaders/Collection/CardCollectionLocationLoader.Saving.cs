using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

// A save reloads every deck from storage, which drops whatever else is unsaved. So no deck is opened or created
// before the last one has been stored.
public sealed partial class CardCollectionLocationLoader
{
    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    /// <summary>The id of the deck being edited; null in the plain collection.</summary>
    readonly ReactiveProperty<string?> editingDeck = new();

    Task lastSave = Task.CompletedTask;

    /// <summary>Whether the next save counts as an edit for analytics.</summary>
    bool editedDeck;
    readonly PressGuard creation = new();

    void EditDeck(string deckId)
    {
        showDecksDrawer.Value = false;
        if (!sceneNavigator.IsBusy)
            NavigationService.PushState(Routes.DeckEdit + deckId);
    }

    Task NewDeckPressed() =>
        creation.Run(async () =>
        {
            await ChangeEditedDeck(null);
            await lastSave;
            if (IsDestroyed)
                return;

            editingDeck.Value = deckService.InitialiseNewDeck(cardCollectionService.GetGameModeString());
            NavigationService.PushState(Routes.DeckEdit + editingDeck.Value);
        });

    async Task ChangeEditedDeck(string? deckId)
    {
        if (deckId == editingDeck.Value)
            return;

        if (editingDeck.Value is { } previous)
            Save(previous, edited: false, GameLogger.Exception).Forget();
        await lastSave.WithCounter(loadingSpinnerOverlay.Counter);

        // The history may lead back to a deck that has been deleted, or was left empty.
        var deck = deckService.GetDeckByKey(deckId);
        if (deck is not null)
            cardCollectionService.SetChronicleUpgradeView(deck.GameMode == GameMode.Chronicle);
        editingDeck.Value = deck is null ? null : deckId;
    }

    void ReturnToCollection()
    {
        SaveEditedDeck().Forget();
        LeaveEditor();
    }

    void DiscardChanges()
    {
        deckService.UndoAll();
        editedDeck = false;
        ReturnToCollection();
    }

    void LeaveEditor()
    {
        editingDeck.Value = null;
        CloseDeckDialogs();
        RecordCollectionRoute();
    }

    Task SaveEditedDeck() => editingDeck.Value is { } id ? SaveWithEdits(id) : Task.CompletedTask;

    Task SaveWithEdits(string deckId)
    {
        var edited = editedDeck;
        editedDeck = false;
        return Save(deckId, edited);
    }

    /// <summary>Never fails: a failure is shown to the player, unless something else is to be done with it.</summary>
    Task Save(string deckId, bool edited, Action<Exception>? onFailure = null)
    {
        return lastSave = Run();

        async Task Run()
        {
            try
            {
                if (deckService.GetDeckByKey(deckId) is not null)
                    await deckService.SaveDeck(deckId, edited);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                (onFailure ?? Report)(SaveDeckFailed.Explain(exception));
            }
        }
    }

    void Report(Exception exception) => _ = ErrorService.ReportException(exception);
}
