using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    const int CardsPerRow = 4;

    [Inject]
    IItemDragService itemDragService = null!;

    readonly ReactiveProperty<bool> showDecksDrawer = new();

    protected override Task<IObservable<CardCollectionScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<CardCollectionScreenModel>?>(
            Observable
                .CombineLatest(
                    ObserveCards(),
                    ObserveEditor(),
                    deckActionState,
                    showDecksDrawer,
                    (cards, editor, action, showDecks) => (cards, editor, action, showDecks)
                )
                .DebounceFrames(1)
                .Select(now => CreateScreenModel(now.cards, now.editor, now.action, now.showDecks))
        );

    IObservable<CardsState> ObserveCards() =>
        Observable.CombineLatest(
            cardCollectionService.CollectionData,
            cardFilter.Select(cardCollectionService.CreateFilteredCardList).Switch(),
            cardFilter,
            cardCollectionService.ChronicleUpgradeView,
            cardCollectionService.PlayLoadingTweens,
            (all, shown, filter, chronicle, tweens) => new CardsState(all, shown, filter, chronicle, tweens)
        );

    IObservable<EditorState> ObserveEditor() =>
        Observable.CombineLatest(
            deckService.GetValidDecks(cardCollectionService.GetGameModeStringObservable()),
            editingDeck,
            editingDeck.Select(deckService.GetDeckNameAsync).Switch(),
            editingDeck.Select(deckService.GetManaCurve).Switch(),
            deckService.GameModeList.Select(modes => modes.Find(mode => mode.Id == WorkingGameMode)),
            itemDragService.DraggedItem.DistinctUntilChanged(),
            (decks, id, name, curve, mode, dragged) =>
                new EditorState([.. decks.Values.OrderBy(deck => deck.CreateTime)], id, name, curve, mode, dragged)
        );

    CardCollectionScreenModel CreateScreenModel(
        CardsState cards,
        EditorState editor,
        DeckActionState action,
        bool showDecks
    ) =>
        new()
        {
            Mode = editor.Mode,
            IsChronicleView = cards.IsChronicleView,
            OwnedCards = cards.All.Count(card => card.Owned),
            AvailableCards = cards.All.Count(card => cardCollectionService.IsCardVisible(card.CardData)),

            FilterAreaModel = CreateFilterAreaModel(cards.Filter),
            CardCollectionCardGroupContainerModel = CreateCardCollectionContainerModel(cards, editor),
            DeckEditingButtonBarModel = new(Opening(DeckActionState.Filter), Opening(DeckActionState.Sort)),
            DeckSelectionContainerModel = CreateDeckListModel(editor),
            FrontendDeckSelectionModel = CreateDeckSelectionModel(editor, showDecks),

            DeckCardsAreaModel = CreateDeckCardsAreaModel(editor),
            DeckNameInputModel = CreateDeckNameModel(editor),
            DeckRenameModel = CreateDeckRenameModel(editor),

            ExportDeckCodeModel = CreateExportModel(editor),
            ShowExportCode = action == DeckActionState.Export,
            ShowImportCode = action == DeckActionState.Import,
            DeleteDeckModel = Question(deleteDeckSettings, () => DeleteDeck(editor.EditingId).Forget()),
            ShowDeleteDeck = action == DeckActionState.Delete,
            DiscardChangesModel = Question(discardChangesSettings, DiscardChanges),
            ShowDiscardChanges = action == DeckActionState.DiscardChanges,
            ConfirmOverwriteModel = Question(confirmOverwriteSettings, ConfirmImport),
            ShowConfirmOverwrite = action == DeckActionState.ConfirmImport,
            FilterOptionsPopupModel = CreateFilterPopupModel(cards.Filter),
            ShowFilterOptionsPopup = action == DeckActionState.Filter,
            SortOptionsPopupModel = CreateSortOptionsModel(cards.Filter),
            ShowSortOptionsPopup = action == DeckActionState.Sort,

            OnNewDeckPressed = () => NewDeckPressed().Forget(),
            OnImportDeckPressed = ImportDeckPressed,
            OnSwitchModePressed = () => cardCollectionService.SetChronicleUpgradeView(!cards.IsChronicleView),
            OnDeleteDeckPressed = Opening(DeckActionState.Delete),
            OnExportDeckPressed = Opening(DeckActionState.Export),
            OnDiscardChangesPressed = Opening(DeckActionState.DiscardChanges),
            OnConvertPressed = () => ConvertDeck(cards.IsChronicleView),
            OnReturnToCollectionPressed = ReturnToCollection,
        };

    CardCollectionCardGroupContainerModel CreateCardCollectionContainerModel(CardsState cards, EditorState editor) =>
        new(cards.Shown.Select(card => CreateCardCollectionCardModel(card, editor)), CardsPerRow)
        {
            // A list that is shown afresh starts at its top.
            StartingModelIndex = OpenStartingCard(cards.Shown, editor) / CardsPerRow ?? (cards.PlayTweens ? 0 : null),
            ShouldPlayTweens = cards.PlayTweens,
            CanDropCard = editor.Dragged?.GetComponentInParent<DeckCardViewModel>() is not null,
            ItemDropped = item => CardAreaItemDropped(item, editor),
        };

    CardCollectionCardModel CreateCardCollectionCardModel(CardCollectionCardData card, EditorState editor) =>
        new(card)
        {
            Mode = editor.Mode,
            InDeck = editor.Deck is { } deck && CanRemoveFromDeck(deck, card.Id, instanceId: null),
            CanDrag = editor.Deck is not null && CanAddToDeck(editor.Deck, card.Id, editor.GameMode),
            OnFullscreenPressed = _ => ShowFullscreenCard(card, editor).Forget(),
            OnAddToDeckPressed = tile => ToggleInDeck(tile, card, editor),
        };

    /// <summary>Opens the card that the route asked for, once, and gives its place in the list.</summary>
    int? OpenStartingCard(List<CardCollectionCardData> cards, EditorState editor)
    {
        var index = cards.FindIndex(card =>
            (startingCardInstanceId is not null && card.CardInstanceId == startingCardInstanceId)
            || card.Id == startingCardId
        );
        if (index < 0)
            return null;

        startingCardId = startingCardInstanceId = null;
        ShowFullscreenCard(cards[index], editor).Forget();
        return index;
    }

    DeckSelectionContainerModel CreateDeckListModel(EditorState editor) =>
        DescribeDecks(
            editor,
            (deck, box) =>
            {
                box.OnDeckSharePressed = () => CopyDeckCode(deck);
                box.OnDeckClonePressed = () => CloneDeck(deck);
            }
        );

    FrontendDeckSelectionModel CreateDeckSelectionModel(EditorState editor, bool showDecks) =>
        new()
        {
            CurrentDeckModel = new() { IsEmptySlot = true, OnDeckSelected = () => showDecksDrawer.Value = !showDecks },
            DeckSelectionDrawerModel = new()
            {
                Show = showDecks,
                Expanded = showDecks,
                ItemCount = editor.Decks.Count,
                DeckSelectionContainerModel = DescribeDecks(editor, (deck, box) => box.Selected = deck == editor.Deck),
                OnCloseRequested = () => showDecksDrawer.Value = false,
            },
        };

    /// <summary>The newest deck comes first, yet each keeps the box that its age gives it.</summary>
    DeckSelectionContainerModel DescribeDecks(EditorState editor, Action<DeckInfo, DeckSelectionModel> complete)
    {
        return new() { Models = [.. editor.Decks.Select(Describe).Reverse()] };

        DeckSelectionModel Describe(DeckInfo deck, int index)
        {
            var box = new DeckSelectionModel
            {
                DeckId = deck.Id,
                DeckName = deckService.GetDeckName(deck.Id, deck.Deck),
                CardImageId = deck.Deck.Cards.FirstOrDefault()?.Id,
                Valid = deck.IsValid(editor.GameMode?.Id),
                CardsToFind = deck.CardsToFind(editor.GameMode?.Id),
                DeckBoxIndex = index,
                OnDeckSelected = () => EditDeck(deck.Id),
                OnDeckEditPressed = () => EditDeck(deck.Id),
            };
            complete(deck, box);
            return box;
        }
    }

    sealed record CardsState(
        List<CardCollectionCardData> All,
        List<CardCollectionCardData> Shown,
        CardFilter Filter,
        bool IsChronicleView,
        bool PlayTweens
    );

    /// <summary>The decks of the current view, oldest first, and what is known of the one being edited.</summary>
    sealed record EditorState(
        List<DeckInfo> Decks,
        string? EditingId,
        string? DeckName,
        List<int>? ManaCurve,
        GameMode? GameMode,
        SceneObject? Dragged
    )
    {
        public DeckInfo? Deck { get; } = Decks.Find(deck => deck.Id == EditingId);

        public CardCollectionMode Mode => EditingId is null ? CardCollectionMode.Collection : CardCollectionMode.Deck;
    }
}
