/*
 * Ties the collection screen to navigation and to the helpers that do its work. Initialise creates
 * the helpers on injection, and OnStart then subscribes to match state, view, decks and quitting.
 * On each load, BeforeLoad switches to the deck named by the route, runs a command if there is one
 * and notes which card to show large. OnDestroyed saves the edited deck unless the application is
 * quitting.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Drives the collection, the deck editor and the card that either shows large.</summary>
public sealed partial class CardCollectionLocationLoader
    : BaseScreenLocationLoader<CardCollectionScreenViewModel, CardCollectionScreenModel>
{
    /// <summary>
    /// Names the route parameter that holds the deck to edit. When it is absent, BeforeLoad passes
    /// null to editedDeck.ChangeTo.
    /// </summary>
    internal const string DeckIdParam = "DeckId";
    internal const string CardIdParam = "CardId";

    public List<TopBarLocationLoader> topBarLocationLoaders = [];
    public TopBarConfig? defaultConfig;
    public TopBarConfig? chroniclesConfig;

    public SoundEvent? cardAddedToDeckAudio;
    public SoundEvent? cardRemovedFromDeckAudio;

    /// <summary>Each of these is on the notice that it fades, and shows it for as long as it plays.</summary>
    public BaseTween? noDeckCodePopup;
    public BaseTween? deckFullPopup;
    public BaseTween? deckEmptyPopup;
    public BaseTween? deckCodeCopiedPopup;

    public CardCollectionFullscreenViewModel? cardCollectionFullscreen;

    /// <summary>Locked during an upgrade.</summary>
    public Button? closeButton;
    public PurchaseConfirmDialogViewModel? confirmChronicleUpgradeViewModel;
    public ConfirmDialogSettings? confirmChronicleUpgradeSettings;
    public ConfirmDialogSettings? previewChronicleUpgradeSettings;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IItemDragService itemDragService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    /// <summary>
    /// These helpers are null until Initialise has run, so no code that can run before injection
    /// may use them.
    /// </summary>
    CollectionFilter filter = null!;
    CollectionDialogs dialogs = null!;
    EditedDeck editedDeck = null!;
    DeckCodes deckCodes = null!;
    FullscreenCard fullscreenCard = null!;

    /// <summary>Either names a card to show large as soon as the grid holds it.</summary>
    string? startingCardId;
    string? startingCardInstanceId;

    /// <summary>
    /// Set by the Quitting subscription and read in OnDestroyed, where it keeps a save from being
    /// started during shutdown.
    /// </summary>
    bool isQuitting;

    /// <summary>Which dialog or panel is open.</summary>
    public enum DeckActionState
    {
        /// <summary>
        /// Must keep the value zero, because CollectionDialogs.Close writes the default of this
        /// enum to mean that nothing is open.
        /// </summary>
        None,
        Import,
        Export,
        Delete,
        DiscardChanges,
        Filter,
        ConfirmImport,
        Sort,
    }

    protected override void OnStart()
    {
        // Moved to the main thread before the subscriber navigates, since a state change may be
        // raised on another one.
        nakamaConnection
            .UserMatchState.ObserveOnMainThread()
            .Where(state => state == UserMatchStates.InMatch)
            .Subscribe(_ => NavigationService.Open(Routes.Match))
            .AddTo(this);
        // DistinctUntilChanged keeps a repeated value from replaying the tweens and setting the
        // top bars again.
        cardCollectionService.ChronicleUpgradeView.DistinctUntilChanged().Subscribe(FollowView).AddTo(this);
        // Several changes to the decks within a frame lead to one check, made after they have
        // settled.
        deckService.Decks.DebounceFrames(1).Subscribe(_ => editedDeck.LeaveIfGone()).AddTo(this);
        Application.Current.Quitting.Subscribe(_ => isQuitting = true).AddTo(this);
    }

    protected override void OnDestroyed()
    {
        fullscreenCard.Dispose();
        if (!isQuitting)
            editedDeck.Save().WithCounter(loadingSpinnerOverlay.Counter).Forget();
    }

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        cardCollectionService.SetPlayLoadingTweens(true);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The deck is changed first and awaited, so a command such as new-deck starts only after the
    /// switch is complete.
    /// </summary>
    protected override async Task BeforeLoad(Parameters? parameters)
    {
        EventSystem.Current.MultiTouch = false;
        await editedDeck.ChangeTo(parameters?.GetParam<string>(DeckIdParam));
        if (parameters is null)
            return;

        if (parameters.GetParam<string>(NavigationParams.Command) is { } command)
            RunCommand(command);
        // A route with parameters but no card overwrites an earlier request with null, while a
        // load with no parameters at all leaves it standing.
        startingCardId = parameters.GetParam<string>(CardIdParam);
        startingCardInstanceId = parameters.GetParam<string>(NavigationParams.CardInstanceId);
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopLoadingTimer("card_collection");
        return Task.CompletedTask;
    }

    /// <summary>
    /// The order matters: editedDeck needs saver and dialogs, and deckCodes and fullscreenCard need
    /// editedDeck. The public popup, sound and dialog fields are read here, so they have to be set
    /// before injection; a later assignment would not reach the helpers.
    /// </summary>
    [Inject]
    void Initialise(Container container)
    {
        var saver = container.Create<DeckSaver>();
        var chronicleUpgrades = container.Inject(
            new ChronicleUpgradeDialog(
                confirmChronicleUpgradeViewModel,
                confirmChronicleUpgradeSettings,
                previewChronicleUpgradeSettings
            )
        );

        filter = container.Create<CollectionFilter>();
        dialogs = new(noDeckCodePopup, deckFullPopup, deckEmptyPopup, deckCodeCopiedPopup);
        editedDeck = container.Inject(new EditedDeck(saver, dialogs, cardAddedToDeckAudio, cardRemovedFromDeckAudio));
        deckCodes = container.Create<DeckCodes>(editedDeck, saver, dialogs);
        fullscreenCard = container.Inject(
            new FullscreenCard(cardCollectionFullscreen, closeButton, chronicleUpgrades, editedDeck)
        );
    }

    void RunCommand(string command)
    {
        // Left in the history, the command would run again whenever the player came back to this entry.
        var entry = NavigationService.GetCurrentHistoryState();
        var remaining = new Parameters(entry.Parameters ?? []);
        remaining.Remove(NavigationParams.Command);
        // Replaces the entry before the command runs, because a command that navigates would make
        // another entry the current one. The other parameters stay, so the entry still leads to
        // the same place.
        NavigationService.ReplaceState(entry.URL.AbsolutePath, remaining);

        if (command == "new-deck")
            editedDeck.OpenNewDeck();
        else
            GameLogger.Warning("Unknown command: " + command);
    }

    /// <summary>
    /// Also runs for the view's first value if the source replays one, which gives the top bars
    /// their starting configuration.
    /// </summary>
    void FollowView(bool isChronicleView)
    {
        cardCollectionService.SetPlayLoadingTweens(true);
        topBarLocationLoaders.ForEach(bar => bar.SetTopBarConfig(isChronicleView ? chroniclesConfig : defaultConfig));
    }
}
