using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The deck in the editor. Its route opens it, each change shows at once, and it is stored when the player leaves it.</summary>
sealed class EditedDeck(
    DeckSaver saver,
    CollectionDialogs dialogs,
    SoundEvent? cardAddedToDeckAudio,
    SoundEvent? cardRemovedFromDeckAudio
)
{
    /// <summary>The mode whose rules govern the editor, in the chronicle view too.</summary>
    public const string WorkingGameMode = GameMode.Ranked;

    const string DeleteButton = "delete";

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    ButtonRequests requests = null!;

    readonly ReactiveProperty<string?> id = new();

    /// <summary>Null in the plain collection.</summary>
    public IReadOnlyReactiveProperty<string?> Id => id;

    /// <summary>Whether the server has been asked to delete the deck, which cannot be called off.</summary>
    public IObservable<bool> IsDeleting => requests.IsAwaited(DeleteButton);

    public int? CardsPerDeck => Rules?.CardsPerDeck;
    public bool IsFull => Deck?.Cards.Count >= CardsPerDeck;

    Deck? Deck => deckService.GetDeckByKey(id.Value);
    GameModeRules? Rules => deckService.GetRules(WorkingGameMode);

    /// <summary>Whether the deck holds any copy of the card.</summary>
    public bool Holds(CardCollectionCardData card) => Deck?.Cards.Exists(slot => slot.Id == card.Id) == true;

    /// <summary>Whether another copy of the card is allowed. The deck may be full all the same.</summary>
    public bool CanAddToDeck(CardCollectionCardData card) =>
        Deck is { } deck
        && (Rules is not { } rules || deck.Cards.Count(slot => slot.Id == card.Id) < rules.CardCopiesPerDeck);

    /// <summary>Whether the deck holds this very copy.</summary>
    public bool CanRemoveFromDeck(CardCollectionCardData card) =>
        card.Owned ? Deck?.Cards.Exists(slot => slot.InstanceId == card.CardInstanceId) == true : Holds(card);

    public void Open(string deckId)
    {
        dialogs.ShowDecksDrawer.Value = false;
        navigationService.Open(Routes.DeckEdit + deckId);
    }

    public void OpenNewDeck()
    {
        var deckId = deckService.InitialiseNewDeck(cardCollectionService.GetGameModeString());
        ChangeTo(deckId).Forget();
        navigationService.PushState(Routes.DeckEdit + deckId);
    }

    /// <summary>Follows the route. The collection waits for the deck that was open before to be stored, another deck does not.</summary>
    public async Task ChangeTo(string? deckId)
    {
        if (deckId == id.Value)
            return;

        TellIfEmptied();
        if (id.Value is { } previous)
        {
            var save = saver.Save(previous);
            if (deckId is null)
                await save.WithCounter(loadingSpinnerOverlay.Counter);
        }

        // The history may lead back to a deck that has been deleted, or was left empty.
        var deck = deckService.GetDeckByKey(deckId);
        if (deck is not null)
            cardCollectionService.SetChronicleUpgradeView(deck.GameMode == GameMode.Chronicle);
        id.Value = deck is null ? null : deckId;
    }

    public void ToggleInDeck(SceneObject tile, CardCollectionCardData card)
    {
        if (Holds(card))
            RemoveFromDeck(tile, card);
        else
            AddToDeck(tile, card);
    }

    public void AddToDeck(SceneObject source, CardCollectionCardData card)
    {
        if (id.Value is not { } deckId || Deck is null)
            return;

        if (IsFull)
        {
            dialogs.DisplayDeckFullPopup();
            return;
        }

        NoteEdit(cardAddedToDeckAudio, source);
        deckService.AddCardToDeck(deckId, card);
    }

    public void RemoveFromDeck(SceneObject source, CardCollectionCardData card)
    {
        if (id.Value is not { } deckId)
            return;

        NoteEdit(cardRemovedFromDeckAudio, source);
        deckService.RemoveCardFromDeck(deckId, card);
    }

    /// <summary>Empties one slot, which does not count as an edit for analytics.</summary>
    public void RemoveFromDeck(SceneObject source, DeckCard slot)
    {
        if (id.Value is not { } deckId)
            return;

        cardRemovedFromDeckAudio?.Post(source);
        deckService.RemoveCardFromDeck(deckId, slot);
    }

    // The field also reports when it loses the focus, which may be because the editor has closed.
    public void Rename(string name)
    {
        if (id.Value is { } deckId && Deck is { } deck && name != deckService.GetDeckName(deckId, deck))
            deckService.ChangeDeckName(deckId, name);
    }

    /// <summary>Moves the deck to the other game mode, and the view with it.</summary>
    public void ConvertDeck()
    {
        if (id.Value is not { } deckId || Deck is null)
            return;

        var gameMode = cardCollectionService.GetConversionGameModeString();
        deckService.ConvertDeck(deckId, gameMode);
        cardCollectionService.SetChronicleUpgradeView(gameMode == GameMode.Chronicle);
    }

    public Task Save() => id.Value is { } deckId ? saver.SaveAndReportEdits(deckId) : Task.CompletedTask;

    public void ReturnToCollection()
    {
        TellIfEmptied();
        Save().Forget();
        Leave();
    }

    public void DiscardChanges()
    {
        deckService.UndoAll();
        saver.HasUnreportedEdits = false;
        ReturnToCollection();
    }

    public void DeleteDeck()
    {
        // The dialog's button lingers while it closes.
        if (id.Value is { } deckId)
            requests.Ask(DeleteButton, () => deckService.DeleteDeck(deckId));
    }

    /// <summary>Closes the editor once its deck is gone, however late the server has deleted it.</summary>
    public void LeaveIfGone()
    {
        if (Deck is null && navigationService.IsAt(Routes.DeckEdit + id.Value))
            Leave();
    }

    /// <summary>Records that no card is open over the deck, or over the collection, from which the way back leads out.</summary>
    public void RecordRoute()
    {
        navigationService.ReplaceState(id.Value is { } deckId ? Routes.DeckEdit + deckId : Routes.CardCollection);
        if (id.Value is null)
            navigationService.DeleteHistoryBackwardUntil(entry => !IsOwnEntry(entry));
    }

    /// <summary>The collection level counts, since an upgrade makes a detour through it.</summary>
    static bool IsOwnEntry(HistoryState entry) =>
        entry.URL.AbsolutePath == Routes.CollectionRewards
        || entry.URL.AbsolutePath.StartsWith(Routes.CardCollection, StringComparison.Ordinal)
        || entry.URL.AbsolutePath.StartsWith(Routes.DeckEdit, StringComparison.Ordinal);

    void Leave()
    {
        id.Value = null;
        dialogs.Close();
        RecordRoute();
    }

    /// <summary>A deck without cards is not stored. A new one just goes, but an older one comes back as it was.</summary>
    void TellIfEmptied()
    {
        if (deckService.Decks.Current()?.GetValueOrDefault(id.Value ?? "") is { HasCards: false, IsStored: true })
            dialogs.DisplayDeckEmptyPopup();
    }

    void NoteEdit(SoundEvent? sound, SceneObject source)
    {
        sound?.Post(source);
        Haptics.Current.Play(HapticPreset.Selection);
        saver.HasUnreportedEdits = true;
    }
}
