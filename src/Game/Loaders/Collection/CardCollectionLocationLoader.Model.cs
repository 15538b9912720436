/*
 * Builds the stream of models that the collection screen draws. CreateModel joins the card data,
 * the deck being edited and the open dialog into one tuple, and CreateScreenModel turns each tuple
 * into a whole new model, so nothing is patched in place. The callbacks in a model lead back to
 * helpers such as filter, dialogs and editedDeck; where a callback changes an observed source, a
 * new model follows. Building a model can also have a side effect, because OpenStartingCard may
 * show a card large.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    /// <summary>
    /// Sets the width of the grid and also turns a card's index into its row, so both uses have to
    /// share this value.
    /// </summary>
    const int CardsPerRow = 4;

    public ConfirmDialogSettings? deleteDeckSettings;
    /// <summary>
    /// Takes the place of deleteDeckSettings while editedDeck.IsDeleting is true, so an open delete
    /// dialog changes its text without being closed.
    /// </summary>
    public ConfirmDialogSettings? deletingDeckSettings;
    public ConfirmDialogSettings? discardChangesSettings;
    public ConfirmDialogSettings? confirmOverwriteSettings;

    /// <summary>
    /// CombineLatest gives nothing until each source has given a value, so one silent source holds
    /// back the first model. The one-frame debounce folds a burst of changes into a single model
    /// built from the last tuple.
    /// </summary>
    protected override Task<IObservable<CardCollectionScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<CardCollectionScreenModel>?>(
            Observable
                .CombineLatest(
                    ObserveCards(),
                    ObserveEditor(),
                    dialogs.DeckActionState,
                    dialogs.ShowDecksDrawer,
                    editedDeck.IsDeleting,
                    (cards, editor, action, showDecks, isDeleting) => (cards, editor, action, showDecks, isDeleting)
                )
                .DebounceFrames(1)
                .Select(now => CreateScreenModel(now.cards, now.editor, now.action, now.showDecks, now.isDeleting))
        );

    /// <summary>
    /// Switch drops the list made for the former filter as soon as a new filter arrives, so a late
    /// result cannot replace a newer one.
    /// </summary>
    IObservable<CardsState> ObserveCards() =>
        Observable.CombineLatest(
            cardCollectionService.CollectionData,
            filter.CardFilter.Select(cardCollectionService.CreateFilteredCardList).Switch(),
            walletService.Wallet,
            cardCollectionService.ChronicleUpgradeView,
            cardCollectionService.PlayLoadingTweens,
            (all, shown, wallet, chronicle, tweens) => new CardsState(all, shown, wallet, chronicle, tweens)
        );

    /// <summary>
    /// The edited id feeds three of these sources, so one change of deck can pass through mixed
    /// states, such as the new id with the old name. The debounce in CreateModel hides those that
    /// settle within the frame.
    /// </summary>
    IObservable<EditorState> ObserveEditor() =>
        Observable.CombineLatest(
            deckService.GetValidDecks(cardCollectionService.GetGameModeStringObservable()),
            editedDeck.Id,
            editedDeck.Id.Select(deckService.GetDeckNameAsync).Switch(),
            editedDeck.Id.Select(deckService.GetManaCurve).Switch(),
            itemDragService.DraggedItem.DistinctUntilChanged(),
            (decks, id, name, curve, dragged) =>
                new EditorState([.. decks.Values.OrderBy(deck => deck.CreateTime)], id, name, curve, dragged)
        );

    /// <summary>
    /// The dialog models are filled in whether or not they are open, and the Show flags pick the
    /// visible one. As action holds a single value, no two of the flags compared with it can be
    /// true together.
    /// </summary>
    CardCollectionScreenModel CreateScreenModel(
        CardsState cards,
        EditorState editor,
        DeckActionState action,
        bool showDecks,
        bool isDeleting
    ) =>
        new()
        {
            Mode = editor.Mode,
            IsChronicleView = cards.IsChronicleView,
            OwnedCards = CountCards(cards.All.Where(card => card.Owned)),
            AvailableCards = CountCards(cards.All),

            FilterAreaModel = filter.CreateFilterAreaModel(),
            CardCollectionCardGroupContainerModel = CreateCardCollectionContainerModel(cards, editor),
            DeckEditingButtonBarModel = new(
                dialogs.Opening(DeckActionState.Filter),
                dialogs.Opening(DeckActionState.Sort)
            ),
            DeckSelectionContainerModel = CreateDeckListModel(editor),
            FrontendDeckSelectionModel = CreateDeckSelectionModel(editor, showDecks),

            DeckCardsAreaModel = CreateDeckCardsAreaModel(editor),
            DeckNameInputModel = CreateDeckNameModel(editor),
            DeckRenameModel = CreateDeckRenameModel(editor),

            ExportDeckCodeModel = CreateExportModel(editor),
            ShowExportCode = action == DeckActionState.Export,
            ShowImportCode = action == DeckActionState.Import,
            DeleteDeckModel = Question(
                isDeleting ? deletingDeckSettings : deleteDeckSettings,
                editedDeck.DeleteDeck,
                dialogs.Close
            ),
            ShowDeleteDeck = action == DeckActionState.Delete,
            DiscardChangesModel = Question(discardChangesSettings, editedDeck.DiscardChanges, dialogs.Close),
            ShowDiscardChanges = action == DeckActionState.DiscardChanges,
            ConfirmOverwriteModel = Question(confirmOverwriteSettings, deckCodes.ConfirmImport, deckCodes.CancelImport),
            ShowConfirmOverwrite = action == DeckActionState.ConfirmImport,
            FilterOptionsPopupModel = filter.CreateFilterPopupModel(dialogs.Close),
            ShowFilterOptionsPopup = action == DeckActionState.Filter,
            SortOptionsPopupModel = filter.CreateSortOptionsModel(dialogs.Close),
            ShowSortOptionsPopup = action == DeckActionState.Sort,

            OnNewDeckPressed = editedDeck.OpenNewDeck,
            OnImportDeckPressed = deckCodes.ImportDeckPressed,
            OnSwitchModePressed = () => cardCollectionService.SetChronicleUpgradeView(!cards.IsChronicleView),
            OnDeleteDeckPressed = dialogs.Opening(DeckActionState.Delete),
            OnExportDeckPressed = dialogs.Opening(DeckActionState.Export),
            OnDiscardChangesPressed = dialogs.Opening(DeckActionState.DiscardChanges),
            OnConvertPressed = editedDeck.ConvertDeck,
            OnReturnToCollectionPressed = editedDeck.ReturnToCollection,
        };

    /// <summary>A card counts once, however many versions of it there are.</summary>
    int CountCards(IEnumerable<CardCollectionCardData> entries) =>
        entries
            .Where(entry => cardCollectionService.IsCardVisible(entry.CardData))
            .DistinctBy(entry => entry.Id)
            .Count();

    /// <summary>
    /// Takes its cards from the filtered list, unlike the counts in CreateScreenModel, which use
    /// the full one. A drop is allowed only while the dragged object sits under a
    /// DeckCardViewModel, that is, when it comes from the deck.
    /// </summary>
    CardCollectionCardGroupContainerModel CreateCardCollectionContainerModel(CardsState cards, EditorState editor) =>
        new(cards.Shown.Select(card => CreateCardCollectionCardModel(card, editor.Mode, cards.Wallet)), CardsPerRow)
        {
            // Integer division gives the row to start at: with four cards per row, index 9 gives
            // row 2, counted from zero. A null index stays null, and no starting row is asked for.
            StartingModelIndex = OpenStartingCard(cards.Shown) / CardsPerRow,
            ShouldPlayTweens = cards.PlayTweens,
            CanDropCard = editor.Dragged?.GetComponentInParent<DeckCardViewModel>() is not null,
            ItemDropped = CardAreaItemDropped,
        };

    /// <summary>
    /// InDeck and CanDrag are read once, when the model is built. They are as fresh as the last
    /// change of a source that CreateModel observes.
    /// </summary>
    CardCollectionCardModel CreateCardCollectionCardModel(
        CardCollectionCardData card,
        CardCollectionMode mode,
        IReadOnlyDictionary<string, int> wallet
    ) =>
        new(card, wallet)
        {
            Mode = mode,
            InDeck = editedDeck.Holds(card),
            CanDrag = editedDeck.CanAddToDeck(card),
            OnFullscreenPressed = _ => fullscreenCard.Show(card),
            OnAddToDeckPressed = tile => editedDeck.ToggleInDeck(tile, card),
        };

    /// <summary>Opens the card that the route asked for, once, and gives its place in the list.</summary>
    int? OpenStartingCard(List<CardCollectionCardData> cards)
    {
        // The first card that fits either id wins; an instance match gets no preference over an
        // earlier match by card id. Without the null test, a request with no instance id would
        // match a card whose own instance id is null.
        var index = cards.FindIndex(card =>
            (startingCardInstanceId is not null && card.CardInstanceId == startingCardInstanceId)
            || card.Id == startingCardId
        );
        // The request is kept when the card is not in the list, so a later list can still satisfy
        // it.
        if (index < 0)
            return null;

        // Cleared because this runs for each new model: otherwise a wallet update or a new filter
        // would open the card again after the player had closed it.
        startingCardId = startingCardInstanceId = null;
        fullscreenCard.Show(cards[index]);
        return index;
    }

    /// <summary>
    /// Cancel is passed in because it is not the same for all: the overwrite question must also
    /// drop the pending import, while the others just close.
    /// </summary>
    static ConfirmDialogModel Question(ConfirmDialogSettings? settings, Action confirm, Action cancel) =>
        new()
        {
            ConfirmDialogSettings = settings,
            OnConfirm = confirm,
            OnCancel = cancel,
        };

    sealed record CardsState(
        List<CardCollectionCardData> All,
        List<CardCollectionCardData> Shown,
        IReadOnlyDictionary<string, int> Wallet,
        bool IsChronicleView,
        bool PlayTweens
    );

    /// <summary>The decks of the current view, oldest first, and what is known of the one being edited.</summary>
    sealed record EditorState(
        List<DeckInfo> Decks,
        string? EditingId,
        string? DeckName,
        List<int>? ManaCurve,
        SceneObject? Dragged
    )
    {
        /// <summary>
        /// Worked out once, at construction, so a copy made using "with" would keep the old deck.
        /// It is null when no deck is edited or when the id is not among Decks.
        /// </summary>
        public DeckInfo? Deck { get; } = Decks.Find(deck => deck.Id == EditingId);

        /// <summary>
        /// Depends on the id alone, so the mode can be Deck while the Deck property is null.
        /// </summary>
        public CardCollectionMode Mode => EditingId is null ? CardCollectionMode.Collection : CardCollectionMode.Deck;
    }
}
