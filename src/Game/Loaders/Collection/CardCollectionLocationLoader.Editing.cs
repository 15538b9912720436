/*
 * Applies the player's changes to the edited deck and builds the editor's models from an
 * EditorState. A tile press comes in through ToggleInDeck and a drop through one of the two
 * ItemDropped methods; these lead to AddToDeck or RemoveFromDeck. Both call NoteEdit for the
 * sound, the haptic and the editedDeck mark, and then change the deck through deckService.
 * CanAddToDeck limits the copies of one card, while IsFull looks at the size of the whole deck.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    /// <summary>The mode whose rules govern the editor, in the chronicle view too.</summary>
    const string WorkingGameMode = GameMode.Ranked;

    public SoundEvent? cardAddedToDeckAudio;
    public SoundEvent? cardRemovedFromDeckAudio;

    /// <summary>
    /// Without a mode there is no limit. The comparison is strict because it asks about one more
    /// copy: under a limit of 2, a deck with one copy passes and a deck with two does not.
    /// </summary>
    static bool CanAddToDeck(DeckInfo deck, string cardId, GameMode? gameMode) =>
        gameMode is null || deck.Deck.Cards.Count(card => card.Id == cardId) < gameMode.Rules.CardCopiesPerDeck;

    /// <summary>
    /// With an instance id only that very copy counts; without one, any copy of the card will do.
    /// </summary>
    static bool CanRemoveFromDeck(DeckInfo deck, string cardId, string? instanceId) =>
        deck.Deck.Cards.Exists(card =>
            string.IsNullOrEmpty(instanceId) ? card.Id == cardId : card.InstanceId == instanceId
        );

    /// <summary>
    /// A null deck or mode makes the comparison false, so an unknown size never counts as full. A
    /// deck above the limit does.
    /// </summary>
    static bool IsFull(Deck? deck, GameMode? gameMode) => deck?.Cards.Count >= gameMode?.Rules.CardsPerDeck;

    static ManaCurveBarContainerModel CreateManaCurveBarContainerModel(List<int> curve)
    {
        // Entry 0 takes part in the maximum although the bars start at cost 1.
        float scale = Math.Max(curve.DefaultIfEmpty().Max(), 1);
        return new([.. Enumerable.Range(1, MaxManaFilter).Select(Bar)]);

        ManaCurveBarModel Bar(int cost)
        {
            var isLast = cost == MaxManaFilter;
            // With a highest cost of 8, the curve [0, 3, 6, 0, 0, 0, 0, 0, 1, 2] has a scale of 6.
            // Cost 1 gives 3 / 6 = 0.5, and the bar "8+" adds 1 and 2 and also comes to 0.5.
            var count = isLast ? curve.Skip(cost).Sum() : curve.ElementAtOrDefault(cost);
            return new(isLast ? $"{cost}+" : $"{cost}", count / scale, count);
        }
    }

    /// <summary>
    /// The box index is the deck's place in editor.Decks, so it can shift when that list changes.
    /// </summary>
    static DeckRenameModel CreateDeckRenameModel(EditorState editor) =>
        editor.Deck is { } deck
            ? new(
                Invalid: !deck.IsValid(editor.GameMode?.Id),
                InvalidErrorCode: deck.Issues.GetValueOrDefault(WorkingGameMode)?.Code,
                DeckBoxIndex: editor.Decks.IndexOf(deck)
            )
            : new();

    /// <summary>
    /// The drop handler holds on to the editor state that this model was built from, so the deck
    /// and mode it uses are those of that moment.
    /// </summary>
    DeckCardsAreaModel CreateDeckCardsAreaModel(EditorState editor) =>
        new()
        {
            Show = editor.EditingId is not null,
            DeckName = editor.DeckName ?? "",
            DeckCardContainerModel = CreateDeckCardContainerModel(editor),
            DeckSizeIndicatorModel = editor.Deck is { } deck
                ? new(deck.Deck.Cards.Count, editor.GameMode?.Rules.CardsPerDeck, !deck.IsValid(editor.GameMode?.Id))
                : null,
            ManaCurveDrawerModel = new()
            {
                Show = true,
                ManaCurveBarContainerModel = editor.ManaCurve is { } curve
                    ? CreateManaCurveBarContainerModel(curve)
                    : null,
            },
            CanDropCard = editor.Dragged?.GetComponentInParent<CardCollectionCardViewModel>() is not null,
            ItemDropped = item => DeckCardsAreaItemDropped(item, editor),
        };

    DeckCardContainerModel? CreateDeckCardContainerModel(EditorState editor)
    {
        if (editor.Deck is not { } deck)
            return null;

        var cardsPerDeck = editor.GameMode?.Rules.CardsPerDeck ?? 0;
        return new(deck.Deck, cardCollectionService, Open, Remove, canDrag: true, cardsPerDeck);

        void Open(DeckCard slot)
        {
            // Opens the card together with the editor state, which is how the fullscreen view
            // learns of the deck.
            if (slot.GetFromCardCollectionService(cardCollectionService) is { } card)
                ShowFullscreenCard(card, editor).Forget();
        }

        void Remove(DeckCard slot, SceneObject place)
        {
            cardRemovedFromDeckAudio?.Post(place);
            deckService.RemoveCardFromDeck(deck.Id, slot);
        }
    }

    InputFieldModel CreateDeckNameModel(EditorState editor) =>
        new(editor.DeckName ?? "")
        {
            ContentType = InputContentType.Standard,
            Interactable = editor.EditingId is not null,
            OnInputChanged = RenameDeck,
        };

    // The field also reports when it loses the focus, which may be because the editor has closed.
    void RenameDeck(string name)
    {
        // Comparing with GetDeckName means that a report of unchanged text writes nothing. With no
        // deck being edited, or one that the service no longer has, the text is dropped.
        if (
            editingDeck.Value is { } id
            && deckService.GetDeckByKey(id) is { } deck
            && name != deckService.GetDeckName(id, deck)
        )
            deckService.ChangeDeckName(id, name);
    }

    void ToggleInDeck(SceneObject tile, CardCollectionCardData card, EditorState editor)
    {
        if (editor.Deck is not { } deck)
            return;

        // Removal is tried first, and for any copy, so a press on a card that the deck holds takes
        // it out even where the limit would allow another.
        if (CanRemoveFromDeck(deck, card.Id, instanceId: null))
            RemoveFromDeck(tile, deck.Id, card);
        else if (CanAddToDeck(deck, card.Id, editor.GameMode))
            AddToDeck(tile, deck.Id, card, editor.GameMode);
        else
            DisplayPopup(deckFullPopup);
    }

    void DeckCardsAreaItemDropped(SceneObject? item, EditorState editor)
    {
        if (editor.EditingId is { } id && item?.GetComponentInParent<CardCollectionCardViewModel>()?.Model is { } tile)
            AddToDeck(item, id, tile.CardData, editor.GameMode);
    }

    void CardAreaItemDropped(SceneObject? item, EditorState editor)
    {
        if (editor.EditingId is not { } id || item?.GetComponentInParent<DeckCardViewModel>()?.Model is not { } place)
            return;

        // Looks for the exact copy first and falls back to the card id when the instance is not
        // found.
        var card =
            cardCollectionService.GetCardFromCardInstanceId(place.CardInstanceId)
            ?? cardCollectionService.GetCardFromCardId(place.CardId);
        RemoveFromDeck(item, id, card);
    }

    void AddToDeck(SceneObject source, string deckId, CardCollectionCardData card, GameMode? gameMode)
    {
        // Reads the deck anew from the service, because the caller's snapshot may be older than
        // the last edit.
        if (deckService.GetDeckByKey(deckId) is not { } deck)
            return;

        // Checked before NoteEdit, so a refused card makes no sound and does not mark the deck as
        // edited.
        if (IsFull(deck, gameMode))
        {
            DisplayPopup(deckFullPopup);
            return;
        }

        NoteEdit(cardAddedToDeckAudio, source);
        deckService.AddCardToDeck(deckId, card);
    }

    /// <summary>
    /// Makes no check of its own that the deck holds the card. ToggleInDeck asks CanRemoveFromDeck
    /// first, and a dropped row already stands for a card in the deck.
    /// </summary>
    void RemoveFromDeck(SceneObject source, string deckId, CardCollectionCardData card)
    {
        NoteEdit(cardRemovedFromDeckAudio, source);
        deckService.RemoveCardFromDeck(deckId, card);
    }

    /// <summary>
    /// Called before the service changes the deck, so whatever reacts to that change finds
    /// editedDeck already set. An unset sound skips only the sound.
    /// </summary>
    void NoteEdit(SoundEvent? sound, SceneObject source)
    {
        sound?.Post(source);
        Haptics.Current.Play(HapticPreset.Selection);
        editedDeck = true;
    }
}
