using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Drives the collection, the deck editor and the card that either shows large.</summary>
public sealed partial class CardCollectionLocationLoader
    : BaseScreenLocationLoader<CardCollectionScreenViewModel, CardCollectionScreenModel>
{
    public const string NewDeckCommand = "new-deck";

    const string DeckIdParam = "DeckId";
    const string CardIdParam = "CardId";

    public List<TopBarLocationLoader> topBarLocationLoaders = [];
    public TopBarConfig? defaultConfig;
    public TopBarConfig? chroniclesConfig;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    /// <summary>Either names a card to show large as soon as the grid holds it.</summary>
    string? startingCardId;
    string? startingCardInstanceId;

    bool isQuitting;

    protected override void OnStart()
    {
        nakamaConnection
            .UserMatchState.ObserveOnMainThread()
            .Where(state => state == UserMatchStates.InMatch)
            .Subscribe(_ => NavigationService.PushState(Routes.Match))
            .AddTo(this);
        cardCollectionService.ChronicleUpgradeView.DistinctUntilChanged().Subscribe(FollowView).AddTo(this);
        Application.Current.Quitting.Subscribe(_ => isQuitting = true).AddTo(this);
    }

    protected override void OnDestroyed()
    {
        detailCardSubscription.Dispose();
        if (!isQuitting)
            SaveEditedDeck().WithCounter(loadingSpinnerOverlay.Counter).Forget();

        // The next visit begins with the decks for the city.
        cardCollectionService.SetChronicleUpgradeView(false);
        sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, false);
    }

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        UpdateCardFilter(DefaultFilter);
        return Task.CompletedTask;
    }

    protected override async Task BeforeLoad(Parameters? parameters)
    {
        EventSystem.Current.MultiTouch = false;
        await ChangeEditedDeck(parameters?.GetParam<string>(DeckIdParam));
        if (parameters is null)
            return;

        if (parameters.GetParam<string>(NavigationParams.Command) is { } command)
            await RunCommand(command);
        startingCardId = parameters.GetParam<string>(CardIdParam);
        startingCardInstanceId = parameters.GetParam<string>(NavigationParams.CardInstanceId);
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopLoadingTimer("card_collection");
        return Task.CompletedTask;
    }

    /// <summary>The collection level counts, since an upgrade makes a detour through it.</summary>
    static bool IsOwnEntry(HistoryState entry) =>
        entry.URL.AbsolutePath == Routes.CollectionRewards
        || entry.URL.AbsolutePath.StartsWith(Routes.CardCollection, StringComparison.Ordinal)
        || entry.URL.AbsolutePath.StartsWith(Routes.DeckEdit, StringComparison.Ordinal);

    async Task RunCommand(string command)
    {
        // Left in the history, the command would run again whenever the player came back to this entry.
        var entry = NavigationService.GetCurrentHistoryState();
        var remaining = new Parameters(entry.Parameters ?? []);
        remaining.Remove(NavigationParams.Command);
        NavigationService.ReplaceState(entry.URL.AbsolutePath, remaining);

        if (command == NewDeckCommand)
            await NewDeckPressed();
        else
            GameLogger.Warning("Unknown command: " + command);
    }

    void FollowView(bool isChronicleView)
    {
        cardCollectionService.SetPlayLoadingTweens(true);
        topBarLocationLoaders.ForEach(bar => bar.SetTopBarConfig(isChronicleView ? chroniclesConfig : defaultConfig));
    }

    /// <summary>Records that no card is open over the collection, from which the way back leads out of this screen, or over a deck.</summary>
    void RecordCollectionRoute()
    {
        NavigationService.ReplaceState(editingDeck.Value is { } id ? Routes.DeckEdit + id : Routes.CardCollection);
        if (editingDeck.Value is null)
            NavigationService.DeleteHistoryBackwardUntil(entry => !IsOwnEntry(entry));
    }
}
