/*
 * Opens, refreshes and closes the fullscreen view of one card. ShowFullscreenCard selects the
 * card, brings the route in line and subscribes the view to a combined stream, which yields a
 * whole new model whenever the card, deck, wallet, lore or mode changes. A CardOpening lives as
 * long as one showing and carries its deck and mode; buttons set the mode, and the stream answers
 * with the next model. Closing must end the subscription first, since each model from the stream
 * has Show set.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    public CardCollectionFullscreenViewModel? cardCollectionFullscreen;

    /// <summary>Locked during an upgrade.</summary>
    public Button? closeButton;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    /// <summary>
    /// Assigning to it disposes of the subscription before, so only one card feeds the view at a
    /// time.
    /// </summary>
    readonly SerialDisposable detailCardSubscription = new();
    (string CardId, string? InstanceId, string? DeckId) lastOpened;

    bool IsCardOpen => cardCollectionFullscreen?.Model is { Show: true };

    async Task ShowFullscreenCard(CardCollectionCardData card, EditorState editor)
    {
        // A request that arrives while the view is animating is dropped, not queued.
        if (cardCollectionFullscreen is not { Animating: false } view)
            return;

        // The route asks for the card again when a popup closes over it, which must not end its upgrade view.
        var wanted = (card.Id, card.CardInstanceId, editor.Deck?.Id);
        if (IsCardOpen && wanted == lastOpened)
            return;

        lastOpened = wanted;
        // Ended before the await below, so the previous card cannot push another model into the
        // view during the wait.
        detailCardSubscription.Disposable = null;
        cardCollectionService.SelectCard(card);
        // If the screen is destroyed while this waits, the cancellation ends the method here, and
        // neither the route nor the subscription is touched.
        if (card.CardInstanceId is { } instanceId)
            await cardCollectionService.SetCardInstancesViewed([instanceId]).WaitAsync(DestroyToken);

        // A later return to this entry opens the card again, over the same deck.
        var route = card.Owned ? Routes.CardInstance + card.CardInstanceId : Routes.Card + card.Id;
        // An entry that already names the card is left alone, along with its parameters. Otherwise
        // the entry is replaced and not pushed, so opening a card adds no step to the history.
        if (!NavigationService.GetCurrentHistoryState().URL.AbsolutePath.Contains(route, StringComparison.Ordinal))
            NavigationService.ReplaceState(route, editor.Deck is { } deck ? new() { [DeckIdParam] = deck.Id } : null);

        detailCardSubscription.Disposable = MakeFullscreenCardObservable(card, new(editor.Deck?.Id, editor.GameMode))
            .Subscribe(model => view.TransitionToModel(model).Forget());
    }

    void CloseFullscreenCard()
    {
        if (cardCollectionFullscreen is not { Animating: false, Model: { } model } view)
            return;

        // Must come before the model is hidden: a late change of wallet or deck would otherwise
        // bring a model that shows the card again.
        detailCardSubscription.Disposable = null;
        cardCollectionService.SelectCard(null);
        model.Show = false;
        view.TransitionToModel(model).Forget();
        RecordCollectionRoute();
    }

    /// <summary>
    /// CombineLatest gives nothing until every source has a value, and after that a model for each
    /// change. An owned card is watched, because an upgrade changes it, while an unowned one is
    /// looked up once. If the deck is deleted its lookup gives null, and the deck buttons go.
    /// </summary>
    IObservable<CardCollectionFullscreenModel> MakeFullscreenCardObservable(
        CardCollectionCardData opened,
        CardOpening opening
    ) =>
        Observable.CombineLatest(
            opened.Owned
                ? cardCollectionService.GetCardObservable(opened.Id, opened.CardInstanceId).WhereNotNull()
                : Observable.Return(cardCollectionService.GetCardFromCardId(opened.Id)),
            deckService.Decks.Select(decks => decks.GetValueOrDefault(opening.DeckId ?? "")),
            walletService.Wallet,
            cardCollectionService.ChronicleUpgradeView,
            collectionLevelService.OnUnseenCollectionLevelsUpdated,
            cardCollectionService.CardLore.Select(lore => lore.GetValueOrDefault(opened.Id)),
            cardCollectionService.ShowCardLore,
            opening.Mode,
            (card, deck, wallet, chronicleView, hasUnseenLevel, lore, showLore, mode) =>
            {
                // The view decides which decks are listed, so it must not change under the one being edited.
                Action<bool>? switchView = deck is null ? cardCollectionService.SetChronicleUpgradeView : null;
                var model = new CardCollectionFullscreenModel(
                    card,
                    wallet,
                    chronicleView,
                    switchView,
                    SetChronicleUpgradeConfirmation,
                    mode
                )
                {
                    Show = true,
                    HasUpgradedCard = hasUnseenLevel,
                    CollectionAddToDeckButtonsModel = CreateDeckButtonsModel(card, deck, opening),
                    OnUpgradeModePressed = () => opening.Mode.Value = CardCollectionFullScreenMode.Upgrade,
                    OnCardUpgradeCompletePressed = () => ShowCollectionLevel(card, opening),
                };
                // With an unseen collection level the close button is hidden; a close that still
                // comes in leads to the level screen, by the same flag.
                model.FullscreenControlModel.ShowCloseButton = !hasUnseenLevel;
                model.FullscreenControlModel.OnClosePressed = () => OnCardClosePressed(hasUnseenLevel, opening);
                model.UpgradeCardButtonModel?.OnUpgradePressed = animation => Upgrade(card, animation).Forget();
                AddLore(model, card, lore, showLore, opening);
                return model;
            }
        );

    /// <summary>
    /// The deck comes from the stream and is current, while the game mode is the one fixed at
    /// opening. With no deck, or in any mode but DeckEdit, an empty model is returned.
    /// </summary>
    CollectionAddToDeckButtonsModel CreateDeckButtonsModel(
        CardCollectionCardData card,
        DeckInfo? deck,
        CardOpening opening
    ) =>
        deck is null || opening.Mode.Value != CardCollectionFullScreenMode.DeckEdit
            ? new()
            : new()
            {
                DeckIsFull = IsFull(deck.Deck, opening.GameMode),
                CanAddToDeck = CanAddToDeck(deck, card.Id, opening.GameMode),
                CanRemoveFromDeck = CanRemoveFromDeck(deck, card.Id, card.CardInstanceId),
                OnAddToDeck = button => EditAndClose(() => AddToDeck(button, deck.Id, card, opening.GameMode)),
                OnRemoveFromDeck = button => EditAndClose(() => RemoveFromDeck(button, deck.Id, card)),
            };

    // The buttons linger while the card closes, and a second click on them must not edit again.
    void EditAndClose(Action edit)
    {
        if (!IsCardOpen)
            return;

        // Closing first ends the subscription, so the deck change made by edit does not rebuild
        // the card while it goes away.
        CloseFullscreenCard();
        edit();
    }

    /// <summary>
    /// The order of the cases matters. A running upgrade blocks closing, and an unseen level comes
    /// before the rest. From the upgrade mode one press leads back to the plain card, and only the
    /// next one closes it.
    /// </summary>
    void OnCardClosePressed(bool hasUnseenLevel, CardOpening opening)
    {
        if (upgradingCard)
            return;

        if (hasUnseenLevel)
            collectionLevelService.ShowCollectionLevelIncrease(returnUrl: null, returnParams: null);
        else if (opening.Mode.Value == CardCollectionFullScreenMode.Upgrade)
            opening.ShowPlainCard();
        else
            CloseFullscreenCard();
    }

    /// <summary>
    /// Chooses where the level screen returns to: the deck editor with this copy of the card, or
    /// the collection with the card's id.
    /// </summary>
    void ShowCollectionLevel(CardCollectionCardData card, CardOpening opening)
    {
        if (opening.DeckId is { } deckId)
            collectionLevelService.ShowCollectionLevelIncrease(
                Routes.DeckEdit + deckId,
                new() { [NavigationParams.CardInstanceId] = card.CardInstanceId }
            );
        else
            collectionLevelService.ShowCollectionLevelIncrease(
                Routes.CardCollection,
                new() { [CardIdParam] = card.Id }
            );
    }

    /// <summary>One showing of a card: the deck that it was opened from, if any, and what is being done with it.</summary>
    sealed record CardOpening(string? DeckId, GameMode? GameMode)
    {
        /// <summary>
        /// Made on first read, because an initialiser could not use PlainMode. Later reads give the
        /// same property, so the stream and the buttons of one opening share it.
        /// </summary>
        public ReactiveProperty<CardCollectionFullScreenMode> Mode => field ??= new(PlainMode);

        /// <summary>
        /// The mode that an opening starts in and falls back to: DeckEdit with a deck, Card without
        /// one.
        /// </summary>
        CardCollectionFullScreenMode PlainMode =>
            DeckId is null ? CardCollectionFullScreenMode.Card : CardCollectionFullScreenMode.DeckEdit;

        public void ShowPlainCard() => Mode.Value = PlainMode;
    }
}
