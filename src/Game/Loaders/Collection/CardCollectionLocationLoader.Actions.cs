/*
 * Runs the deck actions of the collection screen: export, copy, clone, import, delete and convert,
 * with their dialogs and short notices. One value, deckActionState, holds which dialog is open, so
 * opening one replaces another, and CloseDeckDialogs sets it back to None. An import starts in
 * ImportDeckPressed, which either opens a new deck or hands the decoded one to ImportInto. That
 * may park it in pendingDeckImport until ConfirmImport writes it or CloseDeckDialogs drops it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    public ConfirmDialogSettings? deleteDeckSettings;
    public ConfirmDialogSettings? discardChangesSettings;
    public ConfirmDialogSettings? confirmOverwriteSettings;

    /// <summary>Each of these three is on the notice that it fades, and shows it for as long as it plays.</summary>
    public BaseTween? noDeckCodePopup;
    public BaseTween? deckFullPopup;
    public BaseTween? deckCodeCopiedPopup;

    readonly ReactiveProperty<DeckActionState> deckActionState = new();
    readonly LatestRun popupRun = new();

    /// <summary>A decoded deck that waits for the player to agree to the overwrite.</summary>
    DeckInfo? pendingDeckImport;
    readonly PressGuard deletion = new();

    /// <summary>Which dialog or panel is open.</summary>
    public enum DeckActionState
    {
        None,
        Import,
        Export,
        Delete,
        DiscardChanges,
        Filter,
        ConfirmImport,
        Sort,
    }

    /// <summary>
    /// Returns a handler: the state changes when the returned action runs, not when Opening is
    /// called.
    /// </summary>
    Action Opening(DeckActionState state) => () => deckActionState.Value = state;

    void CloseDeckDialogs()
    {
        // Cleared before the state changes, so whatever reacts to None finds no import waiting.
        pendingDeckImport = null;
        deckActionState.Value = DeckActionState.None;
        showDecksDrawer.Value = false;
    }

    /// <summary>
    /// Only the cancel path closes the dialog here. The confirm action is passed on as it is and
    /// has to close it itself, as ConfirmImport does.
    /// </summary>
    ConfirmDialogModel Question(ConfirmDialogSettings? settings, Action confirm) =>
        new()
        {
            ConfirmDialogSettings = settings,
            OnConfirm = confirm,
            OnCancel = CloseDeckDialogs,
        };

    ExportDeckCodeModel CreateExportModel(EditorState editor) =>
        new()
        {
            Code = editor.Deck?.Deck.Encode(),
            DeckName = editor.DeckName,
            OnCopyPressed = () => CopyDeckCode(editor.Deck),
            OnClosed = CloseDeckDialogs,
        };

    void CopyDeckCode(DeckInfo? deck)
    {
        deck?.Deck.Encode().CopyToClipboard();
        DisplayPopup(deckCodeCopiedPopup);
    }

    /// <summary>
    /// Copies by way of the deck code, with the same InitialiseNewDeck call that an import uses.
    /// </summary>
    void CloneDeck(DeckInfo deck) =>
        SaveWithEdits(deckService.InitialiseNewDeck(deck.Deck.Encode(), cardCollectionService.GetGameModeString()))
            .Forget();

    void ImportDeckPressed()
    {
        var (code, gameMode) = (Application.Current.Platform.Clipboard, cardCollectionService.GetGameModeString());
        try
        {
            // Both branches decode inside the try, so a bad code ends in the same notice whether
            // or not a deck is open.
            if (editingDeck.Value is { } edited)
                ImportInto(edited, deckService.GetDeckInfoFromCode(code, gameMode));
            else
                OpenImported(deckService.InitialiseNewDeck(code, gameMode));
        }
        catch (InvalidDeckCodeException)
        {
            DisplayPopup(noDeckCodePopup);
            CloseDeckDialogs();
        }
    }

    void OpenImported(string deckId)
    {
        Save(deckId, edited: false).Forget();
        NavigationService.PushState(Routes.DeckEdit + deckId);
    }

    void ImportInto(string deckId, DeckInfo imported)
    {
        // A deck without cards has nothing to lose and is overwritten at once; one with a single
        // card already asks first, and so does an id that finds no deck. The tuple assigns from
        // left to right, so the import is stored before the dialog's state goes out.
        if (deckService.GetDeckByKey(deckId) is { Cards: [] })
            deckService.UpdateDeck(deckId, imported);
        else
            (pendingDeckImport, deckActionState.Value) = (imported, DeckActionState.ConfirmImport);
    }

    void ConfirmImport()
    {
        if (editingDeck.Value is { } id && pendingDeckImport is { } imported)
        {
            deckService.UpdateDeck(id, imported);
            Save(id, edited: false).Forget();
        }

        // Closing also empties pendingDeckImport, so a second confirm writes nothing.
        CloseDeckDialogs();
    }

    Task DeleteDeck(string? deckId) =>
        deletion.Run(async () =>
        {
            try
            {
                await deckService.DeleteDeck(deckId).ConvertExceptions();
                // The screen may have gone during the await. A failed deletion skips this and
                // leaves the editor open.
                if (!IsDestroyed)
                    LeaveEditor();
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                Report(exception);
            }
        });

    /// <summary>Moves the edited deck to the other game mode, and follows it there.</summary>
    void ConvertDeck(bool isChronicleView)
    {
        if (editingDeck.Value is not { } id)
            return;

        deckService.ConvertDeck(id, cardCollectionService.GetConversionGameModeString());
        // Flipped last, so the target mode above is asked for while the old view still holds.
        cardCollectionService.SetChronicleUpgradeView(!isChronicleView);
    }

    /// <summary>A notice takes the place of the one before it.</summary>
    void DisplayPopup(BaseTween? popup)
    {
        if (popup is not null)
            Show(popupRun.Begin()).Forget();

        async Task Show(CancellationToken token)
        {
            popup.SetActive(true);
            await popup.Play(true).WaitAsync(token).SuppressCancellation();
            // Reached after a cancelled wait too, so a replaced notice is hidden; by then it may
            // have been destroyed.
            popup.OrNull()?.SetActive(false);
        }
    }
}
