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
    SoundEvent? cardRemovedFromDeckAudio,
    CancellationToken lifetime
)
{
    /// <summary>The mode whose rules govern the editor, in the chronicle view too.</summary>
    public const string WorkingGameMode = GameMode.Ranked;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    IErrorService errorService = null!;

    readonly ReactiveProperty<string?> id = new();
    readonly PressGuard creation = new();
    readonly PressGuard deletion = new();

    /// <summary>Null in the plain collection.</summary>
    public IReadOnlyReactiveProperty<string?> Id => id;

    public int? CardsPerDeck => Rules?.CardsPerDeck;

    bool IsFull => Deck?.Cards.Count >= CardsPerDeck;
    Deck? Deck => deckService.GetDeckByKey(id.Value);
    GameModeRules? Rules => deckService.GetRules(WorkingGameMode);

    /// <summary>Another copy of a card takes the place of the one that is in the deck.</summary>
    public bool CanAddToDeck(CardCollectionCardData card) =>
        Deck is not null && (HasRoomFor(card.Id) || !CanRemoveFromDeck(card));

    public bool CanRemoveFromDeck(CardCollectionCardData card) =>
        Deck?.Cards.Exists(slot => card.Owned ? slot.InstanceId == card.CardInstanceId : slot.Id == card.Id) == true;

    /// <summary>Whether the deck is full for this card, which another copy of it is not kept out by.</summary>
    public bool IsFullFor(CardCollectionCardData card) => IsFull && HasRoomFor(card.Id);

    public void Open(string deckId)
    {
        dialogs.ShowDecksDrawer.Value = false;
        if (!sceneNavigator.IsBusy)
            navigationService.PushState(Routes.DeckEdit + deckId);
    }

    public Task NewDeckPressed() =>
        creation.Run(async () =>
        {
            await ChangeTo(null);
            await saver.LastSave;
            if (lifetime.IsCancellationRequested)
                return;

            id.Value = deckService.InitialiseNewDeck(cardCollectionService.GetGameModeString());
            navigationService.PushState(Routes.DeckEdit + id.Value);
        });

    /// <summary>Follows the route, once the deck that was open before has been stored.</summary>
    public async Task ChangeTo(string? deckId)
    {
        if (deckId == id.Value)
            return;

        TellIfEmpty();
        if (id.Value is { } previous)
            saver.Save(previous).Forget();
        await saver.LastSave.WithCounter(loadingSpinnerOverlay.Counter);

        // The history may lead back to a deck that has been deleted, or was left empty.
        var deck = deckService.GetDeckByKey(deckId);
        if (deck is not null)
            cardCollectionService.SetChronicleUpgradeView(deck.GameMode == GameMode.Chronicle);
        id.Value = deck is null ? null : deckId;
    }

    public void ToggleInDeck(SceneObject tile, CardCollectionCardData card)
    {
        if (CanRemoveFromDeck(card))
            RemoveFromDeck(tile, card);
        else
            AddToDeck(tile, card);
    }

    public void AddToDeck(SceneObject source, CardCollectionCardData card)
    {
        if (id.Value is not { } deckId || Deck is null)
            return;

        if (IsFullFor(card))
        {
            dialogs.DisplayDeckFullPopup();
            return;
        }

        NoteEdit(cardAddedToDeckAudio, source);
        if (!HasRoomFor(card.Id))
            deckService.RemoveCardFromDeck(deckId, card);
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

    /// <summary>Stores the deck as the collection closes, and with it the notices that would tell of an empty one.</summary>
    public Task SaveAtTheEnd()
    {
        if (Deck is { Cards: [], Name.Length: > 0 })
            errorService.ReportException(new DeckWithoutCards());
        return Save();
    }

    public void ReturnToCollection()
    {
        TellIfEmpty();
        Save().Forget();
        Leave();
    }

    public void DiscardChanges()
    {
        deckService.UndoAll();
        saver.HasUnreportedEdits = false;
        ReturnToCollection();
    }

    public Task DeleteDeck() =>
        deletion.Run(async () =>
        {
            // The dialog's button lingers while it closes.
            if (id.Value is not { } deckId)
                return;

            try
            {
                await deckService.DeleteDeck(deckId).ConvertExceptions();
                if (!lifetime.IsCancellationRequested)
                    Leave();
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                _ = errorService.ReportException(exception);
            }
        });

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

    bool HasRoomFor(string cardId) =>
        Rules is not { } rules || Deck?.Cards.Count(slot => slot.Id == cardId) < rules.CardCopiesPerDeck;

    void Leave()
    {
        id.Value = null;
        dialogs.Close();
        RecordRoute();
    }

    /// <summary>A deck without cards is not stored, whatever its name.</summary>
    void TellIfEmpty()
    {
        if (Deck is { Cards: [] })
            dialogs.DisplayDeckEmptyPopup();
    }

    void NoteEdit(SoundEvent? sound, SceneObject source)
    {
        sound?.Post(source);
        Haptics.Current.Play(HapticPreset.Selection);
        saver.HasUnreportedEdits = true;
    }
}
