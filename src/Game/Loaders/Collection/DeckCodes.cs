/*
 * Moves decks in and out through the clipboard. ImportDeckPressed makes a new deck when none is
 * being edited; otherwise ImportInto fills an empty deck at once, or parks the decoded deck in
 * pendingDeckImport and asks first. ConfirmImport and CancelImport answer that question, and both
 * end with nothing pending and the dialog closed.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Utils;
using static QuillmoorGames.Velk.Game.Loaders.CardCollectionLocationLoader;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Puts decks on the clipboard as codes, and makes decks of the codes that lie there.</summary>
sealed class DeckCodes(
    EditedDeck editedDeck,
    DeckSaver saver,
    CollectionDialogs dialogs,
    IDeckService deckService,
    ICardCollectionService cardCollectionService,
    INavigationService navigationService
)
{
    /// <summary>A decoded deck that waits for the player to agree to the overwrite.</summary>
    DeckInfo? pendingDeckImport;

    public void Copy(DeckInfo? deck)
    {
        deck?.Deck.Encode().CopyToClipboard();
        dialogs.DisplayDeckCodeCopiedPopup();
    }

    public void Clone(DeckInfo deck)
    {
        // An empty deck has no code.
        if (!deck.HasCards)
            return;

        // The copy is made by way of the code, so it carries the cards but not the name, and it
        // gets the game mode of the current view.
        var id = deckService.InitialiseNewDeck(deck.Deck.Encode(), cardCollectionService.GetGameModeString());
        saver.SaveAndReportEdits(id).Forget();
    }

    public void ImportDeckPressed()
    {
        var (code, gameMode) = (Application.Current.Platform.Clipboard, cardCollectionService.GetGameModeString());
        // Covers both branches, so an unreadable code gives the same notice whether or not a deck
        // is being edited.
        try
        {
            if (editedDeck.Id.Value is { } edited)
                ImportInto(edited, deckService.GetDeckInfoFromCode(code, gameMode));
            else
                OpenImported(deckService.InitialiseNewDeck(code, gameMode));
        }
        catch (InvalidDeckCodeException)
        {
            dialogs.DisplayNoDeckCodePopup();
            dialogs.Close();
        }
    }

    public void ConfirmImport()
    {
        if (editedDeck.Id.Value is { } id && pendingDeckImport is { } imported)
        {
            // The deck is updated before the save starts, because the save is given only its id.
            deckService.UpdateDeck(id, imported);
            saver.Save(id).Forget();
        }

        CancelImport();
    }

    public void CancelImport()
    {
        pendingDeckImport = null;
        dialogs.Close();
    }

    /// <summary>
    /// The save is started but not awaited, so the editor opens without waiting for storage.
    /// </summary>
    void OpenImported(string deckId)
    {
        saver.Save(deckId).Forget();
        navigationService.PushState(Routes.DeckEdit + deckId);
    }

    void ImportInto(string deckId, DeckInfo imported)
    {
        // A code holds cards alone.
        var edited = deckService.GetDeckByKey(deckId);
        // Without this the edited deck would lose its name to the import.
        imported.ChangeName(edited?.Name);
        // An empty deck has nothing to lose, so no question is asked. A deck that is not found
        // does not match this pattern and goes on to the question.
        if (edited is { Cards: [] })
        {
            deckService.UpdateDeck(deckId, imported);
            return;
        }

        // Stored before the dialog opens, so that ConfirmImport finds it; a second import replaces
        // the one that waits.
        pendingDeckImport = imported;
        dialogs.DeckActionState.Value = DeckActionState.ConfirmImport;
    }
}
