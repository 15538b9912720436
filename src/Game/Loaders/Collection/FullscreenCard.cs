/*
 * Shows one card large and keeps it current while it is open. Show notes in opened what was asked
 * for, resets the two view switches and subscribes the view to a stream that joins the card with
 * the decks, the wallet, its lore and those switches. The callbacks in each model lead back here,
 * and mostly just set a switch, upon which the stream builds the next model. Close ends the
 * stream, hides the view and gives the route back to the edited deck. Initialise must have run
 * before a card is shown or Dispose is called, since it creates the upgrader and the lore panel.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The card that lies large over the collection, or over the deck in its editor.</summary>
sealed class FullscreenCard(
    CardCollectionFullscreenViewModel? view,
    Button? closeButton,
    ChronicleUpgradeDialog chronicleUpgrades,
    EditedDeck editedDeck
) : IDisposable
{
    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    INavigationService navigationService = null!;

    /// <summary>
    /// Holds the live model stream. Assigning null or a new subscription disposes the one before,
    /// so two cards never feed the view at once.
    /// </summary>
    readonly SerialDisposable models = new();
    readonly ReactiveProperty<CardCollectionFullScreenMode> viewMode = new();

    /// <summary>It opens in the collection's view, and its switch changes no more than this card.</summary>
    readonly ReactiveProperty<bool> showsChronicle = new();
    CardUpgrader upgrader = null!;
    LorePanel lorePanel = null!;
    (string CardId, string? InstanceId, string? DeckId) opened;

    /// <summary>
    /// Read from the view's own model, so it turns false as soon as Close clears Show there, before
    /// the transition has ended.
    /// </summary>
    bool IsOpen => view?.Model is { Show: true };

    public void Show(CardCollectionCardData card)
    {
        // A request that comes during a transition is dropped, not queued.
        if (view is not { Animating: false })
            return;

        // The route asks for the card again when a popup closes over it, which must not end its upgrade view.
        var wanted = (card.Id, card.CardInstanceId, editedDeck.Id.Value);
        // The values in opened outlive Close, so without IsOpen a closed card could not be opened
        // again. The deck is compared too, which sets the same card up anew over another deck.
        if (IsOpen && wanted == opened)
            return;

        // The old stream has to end before the switches below change, or it would build another
        // model of the previous card from the new values.
        models.Disposable = null;
        opened = wanted;
        showsChronicle.Value = cardCollectionService.ChronicleUpgradeView.Current();
        // Reads the deck from opened, as RecordRoute does, so both come after it is set.
        ShowPlainCard();
        cardCollectionService.SelectCard(card);
        if (card.CardInstanceId is { } instanceId)
            cardCollectionService.SetCardInstancesViewed([instanceId]).Forget();

        RecordRoute(card);
        models.Disposable = MakeFullscreenCardObservable(card)
            .Subscribe(model => view.TransitionToModel(model).Forget());
    }

    public void Dispose()
    {
        models.Dispose();
        upgrader.Dispose();
    }

    [Inject]
    void Initialise(Container container)
    {
        // The view and the close button are this object's own, so they are handed over by
        // constructor before the container injects the upgrader.
        upgrader = container.Inject(new CardUpgrader(view, closeButton));
        lorePanel = container.Create<LorePanel>();
    }

    /// <summary>A later return to this entry opens the card again, over the same deck.</summary>
    void RecordRoute(CardCollectionCardData card)
    {
        var route = card.Owned ? Routes.CardInstance + card.CardInstanceId : Routes.Card + card.Id;
        // When the route itself led here, the path already contains it and the entry keeps its
        // parameters. Otherwise the entry is replaced, not added to, so the card takes no extra
        // step in the history.
        if (!navigationService.GetCurrentHistoryState().URL.AbsolutePath.Contains(route, StringComparison.Ordinal))
            navigationService.ReplaceState(
                route,
                opened.DeckId is { } deckId ? new() { [CardCollectionLocationLoader.DeckIdParam] = deckId } : null
            );
    }

    void Close()
    {
        if (view is not { Animating: false, Model: { } model })
            return;

        // This comes first because each model of the stream has Show set, and one more of them
        // would open the card again.
        models.Disposable = null;
        cardCollectionService.SelectCard(null);
        model.Show = false;
        view.TransitionToModel(model).Forget();
        editedDeck.RecordRoute();
    }

    /// <summary>
    /// Also the way back from the upgrade view and from the lore, which return to the deck buttons
    /// if the card lies over a deck.
    /// </summary>
    void ShowPlainCard() =>
        viewMode.Value = opened.DeckId is null
            ? CardCollectionFullScreenMode.Card
            : CardCollectionFullScreenMode.DeckEdit;

    /// <summary>
    /// The first model waits until each source has yielded a value, after which a change in one of
    /// them builds another. The value of the decks is ignored, but they must stay among the
    /// sources: the deck buttons read editedDeck directly and would otherwise go stale. A card that
    /// is not owned is looked up once and stays as it is.
    /// </summary>
    IObservable<CardCollectionFullscreenModel> MakeFullscreenCardObservable(CardCollectionCardData shown) =>
        Observable.CombineLatest(
            shown.Owned ? Follow(shown) : Observable.Return(cardCollectionService.GetCardFromCardId(shown.Id)),
            deckService.Decks,
            walletService.Wallet,
            showsChronicle,
            collectionLevelService.OnUnseenCollectionLevelsUpdated,
            cardCollectionService.CardLore.Select(lore => lore.GetValueOrDefault(shown.Id)),
            cardCollectionService.ShowCardLore,
            viewMode,
            (card, _, wallet, chronicleView, hasUnseenLevel, lore, showLore, mode) =>
            {
                // A card of a deck is shown as it plays there.
                Action<bool>? switchView = opened.DeckId is null ? on => showsChronicle.Value = on : null;
                // Built afresh on each change, so nothing that is set on an earlier model lasts.
                // What must last belongs in viewMode or showsChronicle.
                var model = new CardCollectionFullscreenModel(
                    card,
                    wallet,
                    chronicleView,
                    switchView,
                    chronicleUpgrades.SetChronicleUpgradeConfirmation,
                    mode
                )
                {
                    Show = true,
                    HasUpgradedCard = hasUnseenLevel,
                    OnUpgradeModePressed = () => viewMode.Value = CardCollectionFullScreenMode.Upgrade,
                    OnCardUpgradeCompletePressed = () => ShowCollectionLevel(card),
                };
                // The button and its handler use the same captured flag: while a level is unseen
                // the button is hidden, and a close that is requested all the same leads to that
                // level.
                model.FullscreenControlModel.ShowCloseButton = !hasUnseenLevel;
                model.FullscreenControlModel.OnClosePressed = () => OnClosePressed(hasUnseenLevel);
                if (mode == CardCollectionFullScreenMode.DeckEdit)
                    model.CollectionAddToDeckButtonsModel = CreateDeckButtonsModel(card);
                if (card.Owned)
                {
                    // If the model has no upgrade button, the assignment is skipped as a whole.
                    model
                        .UpgradeCardButtonModel
                        ?.OnUpgradePressed = animation =>
                            upgrader.Upgrade(card.CardInstanceId, card.CardInstance.UpgradeView, animation);
                    AddLore(model, card, card.CardInstance, lore, showLore);
                }

                return model;
            }
        );

    /// <summary>The way back opens the card again.</summary>
    void ShowCollectionLevel(CardCollectionCardData card)
    {
        if (opened.DeckId is { } deckId)
            collectionLevelService.ShowCollectionLevelIncrease(
                Routes.DeckEdit + deckId,
                new() { [NavigationParams.CardInstanceId] = card.CardInstanceId }
            );
        else
            collectionLevelService.ShowCollectionLevelIncrease(
                Routes.CardCollection,
                new() { [CardCollectionLocationLoader.CardIdParam] = card.Id }
            );
    }

    /// <summary>Shows the new edition that is split off the card, but lets one be read that was finished before.</summary>
    IObservable<CardCollectionCardData> Follow(CardCollectionCardData shown)
    {
        // Until the service yields a card nothing passes, and the whole model waits with it.
        var card = cardCollectionService.GetCardObservable(shown.Id, shown.CardInstanceId).WhereNotNull();
        // Decided once, by the card that was asked for. A card that is split while it lies open
        // therefore moves on to its newest edition, as it was not split when the stream began.
        return shown.CardInstance?.UpgradeView is { IsSplit: true }
            ? card
            : card.Select(cardCollectionService.GetNewestEdition);
    }

    /// <summary>
    /// A full deck may still allow another copy. Pressing add then brings up the popup about the
    /// full deck, and no card is added.
    /// </summary>
    CollectionAddToDeckButtonsModel CreateDeckButtonsModel(CardCollectionCardData card) =>
        new()
        {
            DeckIsFull = editedDeck.IsFull,
            CanAddToDeck = editedDeck.CanAddToDeck(card),
            CanRemoveFromDeck = editedDeck.CanRemoveFromDeck(card),
            OnAddToDeck = button => EditAndClose(() => editedDeck.AddToDeck(button, card)),
            OnRemoveFromDeck = button => EditAndClose(() => editedDeck.RemoveFromDeck(button, card)),
        };

    // The buttons linger while the card closes, and a second click on them must not edit again.
    void EditAndClose(Action edit)
    {
        if (!IsOpen)
            return;

        // Closing first ends the stream, so the change that the edit makes to the decks cannot
        // build a model that shows the card again.
        Close();
        edit();
    }

    void AddLore(
        CardCollectionFullscreenModel model,
        CardCollectionCardData card,
        CardInstanceView instance,
        CardLoreData? lore,
        bool showLore
    )
    {
        var hasClaim = LorePanel.GetStatuses(lore, instance).Contains(LoreStatusType.Claimable);
        model.ShowLoreScreenButton = showLore;
        model.CallToActionUnlockLoreModel = new() { Show = Observable.Return(showLore && hasClaim) };
        model.OnLorePressed = () =>
        {
            lorePanel.NoteOpened(card.Id);
            viewMode.Value = CardCollectionFullScreenMode.Lore;
        };
        model.LoreScreenModel = lorePanel.CreateModel(card, instance, lore);
        // Fixed when the model is built. The handlers above and below only set viewMode, and the
        // model that follows shows or hides the panel.
        model.LoreScreenModel.Showing = viewMode.Value == CardCollectionFullScreenMode.Lore;
        model.LoreScreenModel.OnClosePressed = () =>
        {
            lorePanel.NoteClosed(card.Id);
            ShowPlainCard();
        };
    }

    void OnClosePressed(bool hasUnseenLevel)
    {
        if (upgrader.IsBusy)
            return;

        // An unseen level takes precedence in each mode. Otherwise the upgrade view steps back to
        // the plain card, and a second press closes it.
        if (hasUnseenLevel)
            collectionLevelService.ShowCollectionLevelIncrease(returnUrl: null, returnParams: null);
        else if (viewMode.Value == CardCollectionFullScreenMode.Upgrade)
            ShowPlainCard();
        else
            Close();
    }
}
