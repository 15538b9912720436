/*
 * Turns an EditorState into the models for the deck side of the collection screen: the card area
 * with its size and mana curve, the name field, the deck lists and the export panel. Each model is
 * a snapshot, and its callbacks pass the player's actions on to editedDeck, deckCodes and dialogs.
 * Drops run both ways: a collection tile dropped on the deck area adds its card, and a deck row
 * dropped on the card area removes it. DescribeDecks serves both deck lists, with a hook for the
 * buttons that only one of them has.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    static ManaCurveBarContainerModel CreateManaCurveBarContainerModel(List<int> curve)
    {
        // The tallest entry gets height 1, and the floor of 1 keeps an empty curve from dividing
        // by zero. As a float it also keeps count / scale from being cut to a whole number: for
        // [0, 2, 4] the bars of cost 1 and 2 are 0.5 and 1.
        float scale = Math.Max(curve.DefaultIfEmpty().Max(), 1);
        return new([.. Enumerable.Range(1, CollectionFilter.MaxManaFilter).Select(Bar)]);

        ManaCurveBarModel Bar(int cost)
        {
            var isLast = cost == CollectionFilter.MaxManaFilter;
            // The list index is the cost, so Skip(cost) leaves the last cost itself in the sum.
            // Costs past the end of the list count as 0.
            var count = isLast ? curve.Skip(cost).Sum() : curve.ElementAtOrDefault(cost);
            return new(isLast ? $"{cost}+" : $"{cost}", count / scale, count);
        }
    }

    /// <summary>
    /// The error code is null when the working mode has no entry among the deck's issues. Without a
    /// deck, the default model is returned.
    /// </summary>
    DeckRenameModel CreateDeckRenameModel(EditorState editor) =>
        editor.Deck is { } deck
            ? new(
                Invalid: !deck.IsValid(EditedDeck.WorkingGameMode),
                InvalidErrorCode: deck.Issues.GetValueOrDefault(EditedDeck.WorkingGameMode)?.Code,
                DeckBoxIndex: deckService.GetDeckBoxIndex(deck.Id)
            )
            : new();

    /// <summary>
    /// Without a deck the card list, the size and the curve are null, while the curve's drawer
    /// stays shown. CanDropCard is true only when the dragged object sits in a collection tile, so
    /// a row dragged out of the deck does not light up its own area.
    /// </summary>
    DeckCardsAreaModel CreateDeckCardsAreaModel(EditorState editor) =>
        new()
        {
            Show = editor.EditingId is not null,
            DeckName = editor.DeckName ?? "",
            DeckCardContainerModel = CreateDeckCardContainerModel(editor),
            DeckSizeIndicatorModel = editor.Deck is { } deck
                ? new(deck.Deck.Cards.Count, editedDeck.CardsPerDeck, !deck.IsValid(EditedDeck.WorkingGameMode))
                : null,
            ManaCurveDrawerModel = new()
            {
                Show = true,
                ManaCurveBarContainerModel = editor.ManaCurve is { } curve
                    ? CreateManaCurveBarContainerModel(curve)
                    : null,
            },
            CanDropCard = editor.Dragged?.GetComponentInParent<CardCollectionCardViewModel>() is not null,
            ItemDropped = DeckCardsAreaItemDropped,
        };

    DeckCardContainerModel? CreateDeckCardContainerModel(EditorState editor)
    {
        if (editor.Deck is not { } deck)
            return null;

        // No known deck size is passed on as 0.
        var cardsPerDeck = editedDeck.CardsPerDeck ?? 0;
        return new(deck.Deck, cardCollectionService, Open, Remove, canDrag: true, cardsPerDeck);

        void Open(DeckCard slot)
        {
            // A slot whose card the collection cannot find does nothing when opened.
            if (slot.GetFromCardCollectionService(cardCollectionService) is { } card)
                fullscreenCard.Show(card);
        }

        void Remove(DeckCard slot, SceneObject place) => editedDeck.RemoveFromDeck(place, slot);
    }

    InputFieldModel CreateDeckNameModel(EditorState editor) =>
        new(editor.DeckName ?? "")
        {
            ContentType = InputContentType.Standard,
            Interactable = editor.EditingId is not null,
            OnInputChanged = editedDeck.Rename,
        };

    void DeckCardsAreaItemDropped(SceneObject? item)
    {
        // The dropped object may be a child of the tile, so the tile is looked for up through its
        // parents. A null item, or one from elsewhere, is ignored.
        if (item?.GetComponentInParent<CardCollectionCardViewModel>()?.Model is { } tile)
            editedDeck.AddToDeck(item, tile.CardData);
    }

    void CardAreaItemDropped(SceneObject? item)
    {
        // The instance id is tried first, since it names the exact copy in the row; the card id
        // serves only when that finds nothing.
        if (item?.GetComponentInParent<DeckCardViewModel>()?.Model is { } place)
            editedDeck.RemoveFromDeck(
                item,
                cardCollectionService.GetCardFromCardInstanceId(place.CardInstanceId)
                    ?? cardCollectionService.GetCardFromCardId(place.CardId)
            );
    }

    ExportDeckCodeModel CreateExportModel(EditorState editor) =>
        new()
        {
            Code = editor.Deck?.Deck.Encode(),
            DeckName = editor.DeckName,
            OnCopyPressed = () => deckCodes.Copy(editor.Deck),
            OnClosed = dialogs.Close,
        };

    /// <summary>
    /// Share and clone are set here and not in DescribeDecks, so the boxes in the drawer go without
    /// them.
    /// </summary>
    DeckSelectionContainerModel CreateDeckListModel(EditorState editor) =>
        DescribeDecks(
            editor,
            (deck, box) =>
            {
                box.OnDeckSharePressed = () => deckCodes.Copy(deck);
                box.OnDeckClonePressed = () => deckCodes.Clone(deck);
            }
        );

    /// <summary>
    /// The toggle negates showDecks as it was when the model was built, so the model has to be
    /// rebuilt after each change of the drawer for the next press to work.
    /// </summary>
    FrontendDeckSelectionModel CreateDeckSelectionModel(EditorState editor, bool showDecks) =>
        new()
        {
            CurrentDeckModel = new()
            {
                IsEmptySlot = true,
                OnDeckSelected = () => dialogs.ShowDecksDrawer.Value = !showDecks,
            },
            DeckSelectionDrawerModel = new()
            {
                Show = showDecks,
                Expanded = showDecks,
                ItemCount = editor.Decks.Count,
                DeckSelectionContainerModel = DescribeDecks(editor),
                OnCloseRequested = () => dialogs.ShowDecksDrawer.Value = false,
            },
        };

    /// <summary>The newest deck comes first.</summary>
    DeckSelectionContainerModel DescribeDecks(EditorState editor, Action<DeckInfo, DeckSelectionModel>? complete = null)
    {
        // Reversing puts the newest first only as long as editor.Decks runs from oldest to newest.
        return new() { Models = [.. editor.Decks.Select(Describe).Reverse()] };

        DeckSelectionModel Describe(DeckInfo deck)
        {
            var box = new DeckSelectionModel
            {
                DeckId = deck.Id,
                DeckName = deckService.GetDeckName(deck.Id, deck.Deck),
                CardImageId = deck.Deck.Cards.FirstOrDefault()?.Id,
                Valid = deck.IsValid(EditedDeck.WorkingGameMode),
                DeckBoxIndex = deckService.GetDeckBoxIndex(deck.Id),
                OnDeckSelected = () => editedDeck.Open(deck.Id),
                OnDeckEditPressed = () => editedDeck.Open(deck.Id),
            };
            // Runs after the common fields are set, so the hook can add to them or replace them. A
            // deck without cards reaches it with a null CardImageId.
            complete?.Invoke(deck, box);
            return box;
        }
    }
}
