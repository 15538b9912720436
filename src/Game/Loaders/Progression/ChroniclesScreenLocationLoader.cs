/*
 * Shows one chronicle with its times, lives, next level and rewards, and starts its matches.
 * Loading refreshes the progress, settles chronicleId in CreateModel and then fetches the pictures
 * a match will need. From there a combined stream refills a single model through FillTimes and
 * FillNextLevel whenever a source changes. A press on play runs PlayChroniclesMatch and
 * StartMatch, which store the deck, create and join the game and move to the match route. Claims
 * and plays go through requests, whose waiting state feeds back into the model.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the screen of one chronicle, from which its levels are played and its rewards claimed.</summary>
public sealed class ChroniclesScreenLocationLoader
    : BaseScreenLocationLoader<ChroniclesScreenViewModel, ChroniclesScreenModel>
{
    /// <summary>
    /// Ask and IsAwaited must share this key, or the play area would not show that a match is
    /// starting.
    /// </summary>
    const string PlayButton = "play";

    [Inject]
    IChronicleService chronicleService = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    IBundleService bundleService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    INetworkTimeService networkTimeService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    ButtonRequests requests = null!;

    [Inject]
    MatchArt art = null!;

    [Inject]
    Container container = null!;

    readonly GameModeInfo gameMode = new();
    DeckPicker? deckPicker;
    MatchLauncher? matchLauncher;
    /// <summary>
    /// Set by CreateModel and read by the model, the claim, the match start and the info popup, so
    /// none of them may run before it.
    /// </summary>
    string chronicleId = "";

    public override void OnFocusGained() =>
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.ChroniclesScreen, true);

    public override void OnFocusLost() =>
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.ChroniclesScreen, false);

    protected override async Task BeforeLoad(Parameters? parameters)
    {
        // A failed refresh is logged and the screen loads with the progress the service already
        // has. Cancellation is let through, since it means that the loading itself should stop.
        try
        {
            await chronicleService.UpdateChronicleProgress();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Exception(error);
        }

        mapService.SetVisibleLocations([LocationType.ChroniclesNode]);
        mapService.SetCanMove(nameof(ChroniclesScreenLocationLoader), false);
    }

    protected override async Task<IObservable<ChroniclesScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // An id in the parameters wins, then the chronicle of the selected marker or node. Only if
        // both are missing is the running chronicle looked up, which waits for the chronicles to
        // arrive and throws if none is active.
        chronicleId =
            parameters?.GetParam<string>(Consts.NavigationParams.ChronicleId)
            ?? mapService.GetSelectedMarker() switch
            {
                ChronicleLocationMarkerData marker => marker.ChronicleId,
                ChronicleNodeMarkerData node => node.ChronicleId,
                _ => await RunningChronicleId(),
            };
        return CreateChroniclesScreenModel();
    }

    /// <summary>No search leads to these matches, in which the pictures could arrive.</summary>
    protected override Task AfterLoad(Parameters? parameters)
    {
        // Relies on chronicleId from CreateModel. An unknown chronicle or a missing deck just
        // means that fewer pictures are fetched in advance.
        if (chronicleService.Chronicles.Current()?.GetValueOrDefault(chronicleId) is { } chronicle)
            art.FetchTable(chronicle.Location.Id);
        deckService.SelectedDeck.Current()?.Deck.Cards.ForEach(art.Fetch);
        return Task.CompletedTask;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // On the way to a match the pictures are kept, because the match is what they were fetched
        // for; any other way out releases them.
        if (!NavigationService.IsAt(Routes.Match))
            art.Release();
        mapService.SetCanMove(nameof(ChroniclesScreenLocationLoader), true);
    }

    /// <summary>
    /// Without an end there is nothing to count down to, and an empty model is returned. The start
    /// may be null, and the argument is handed on by name for the text.
    /// </summary>
    static TimeRemainingModel Countdown(DateTime? start, DateTime? end, string argument, object value) =>
        end is { } deadline ? new(start, deadline, additionalParams: new() { [argument] = value }) : new();

    /// <summary>A match leads back here without the id that the screen was opened with.</summary>
    async Task<string> RunningChronicleId() =>
        (await chronicleService.Chronicles.FirstValue())
            .Values.FirstOrDefault(chronicle => chronicle.IsActive(networkTimeService.Date))
            ?.Id
        ?? throw new InvalidOperationException("No chronicle was chosen.");

    IObservable<ChroniclesScreenModel> CreateChroniclesScreenModel()
    {
        // Created on the first load and reused on later ones, so the launcher is tied to this
        // component's lifetime just once.
        deckPicker ??= container.Create<DeckPicker>();
        matchLauncher ??= container.Create<MatchLauncher>().AddTo(this);
        // This one instance is changed and handed out again on every update. Whatever is not
        // written anew keeps its last value, so a field that depends on the sources has to be set
        // on each pass.
        var model = new ChroniclesScreenModel
        {
            OnDeckSelectionPressed = deckPicker.Toggle,
            OnCollectionPressed = OpenCollection,
            OnClosePressed = Close,
            OnInfoPressed = OpenInfo,
        };
        return Observable.CombineLatest(
            chronicleService.Chronicles,
            chronicleService.ChronicleProgress,
            chronicleService.LastViewedLives,
            deckPicker.Models(gameMode, newestFirst: true),
            deckService.SelectedDeck,
            nakamaConnection.Connected,
            matchLauncher.WaysBack,
            requests.IsAwaited(PlayButton),
            (chronicles, progress, lastViewedLives, deckSelection, deck, connected, wayBack, isStarting) =>
            {
                // If the id is not among the chronicles, the model goes out as it stands; on a
                // first pass that means just the four buttons set above.
                if (!chronicles.TryGetValue(chronicleId, out var chronicle))
                    return model;

                var own = progress.GetValueOrDefault(chronicleId) ?? new();
                model.FrontendDeckSelection = deckSelection;
                model.LivesContainer = new(
                    chronicle.GetLivesRemaining(own),
                    chronicle.Lives.MaximumLives,
                    lastViewedLives.TryGetValue(chronicleId, out var seen) ? seen : null
                );
                // FillTimes has to come first, because FillNextLevel reads the Started and
                // LifeRefreshTime that it sets.
                FillTimes(model, chronicle);
                FillNextLevel(model, chronicle, own, deck, connected);
                // The play area was just made anew by FillNextLevel, so the waiting state is
                // applied on every pass. A way back into a match then replaces that area as a
                // whole, and once it is gone the next pass shows the level again.
                model.LocationPlayArea?.IsStarting = isStarting;
                if (wayBack is not null)
                    model.LocationPlayArea = wayBack;
                return model;
            }
        );
    }

    void FillTimes(ChroniclesScreenModel model, ChronicleData chronicle)
    {
        // A serial refresh brings back one life at a time, any other kind the full set: with a
        // maximum of 5, the text gets 1 or 5.
        var livesPerRefill = chronicle.Lives.RefreshType == RefreshType.Serial ? 1 : chronicle.Lives.MaximumLives;
        model.Name = chronicle.Name;
        model.Started = chronicle.HasStarted(networkTimeService.Date);
        // Both countdowns pass "started" to their text, true while counting to the end and false
        // while counting to the start, so one text can serve both.
        model.EventEndsTime = Countdown(chronicle.StartTime, chronicle.EndTime, "started", true);
        model.EventStartsTime = Countdown(null, chronicle.StartTime, "started", false);
        model.LifeRefreshTime = Countdown(null, chronicle.GetNextRefresh(), "NumLives", livesPerRefill);
        // When the countdown runs out, the progress of this chronicle is requested without
        // waiting; the lives on the screen change once ChronicleProgress publishes it.
        model.LifeRefreshTime.OnFinished = () => chronicleService.UpdateChronicleProgress(chronicle.Id).Forget();
    }

    void FillNextLevel(
        ChroniclesScreenModel model,
        ChronicleData chronicle,
        ChronicleProgress progress,
        DeckInfo? deck,
        bool connected
    )
    {
        // An unclaimed reward comes before the next level. If level 3 is unclaimed while level 4
        // is next, the node shows 3 as claimable; with nothing unclaimed it shows 4 as playable.
        var unclaimed = chronicle.GetUnclaimedRewardLevel(progress.NextLevel, progress.ClaimedLevel);
        var node = new ChronicleNodeMarkerData(
            chronicle,
            unclaimed ?? progress.NextLevel,
            unclaimed is null ? NodeState.Playable : NodeState.Claimable
        );
        // No deck counts as not usable, so the empty deck id in the play callback below goes
        // together with CanPlay being false.
        var usable = deck?.IsValid(gameMode.GameMode) == true;
        var rewards = chronicle
            .GetDisplayRewardForLevel(progress.NextLevel, progress.ClaimedLevel, bundleService)
            .ToBundleRewardItems();

        model.Description = chronicle.StoryAt(progress.NextLevel);
        model.CanClaim = unclaimed is not null;
        // NextLife is filled only when no lives remain, and then shares the countdown made in
        // FillTimes.
        model.LocationPlayArea = new(node)
        {
            Level = $"{node.NodeLevel}",
            DeckInvalid = !usable,
            CardsMissing = deck?.CardsMissing(gameMode.GameMode) ?? 0,
            CanPlay = model.Started && connected && usable,
            IsOffline = !connected,
            NextLife = chronicle.GetLivesRemaining(progress) > 0 ? null : model.LifeRefreshTime,
            OnPlayPressed = () => requests.Ask(PlayButton, () => PlayChroniclesMatch(deck?.Id ?? "")),
        };
        // An empty reward list becomes null, so the view gets no container at all instead of an
        // empty one.
        model.RewardVisualContainerModel = rewards is [_, ..] ? new(rewards, condenseItems: false) : null;
        model.OnClaimPressed = () =>
            requests.Claim("claim", () => chronicleService.ClaimChroniclesRewards(chronicleId));
    }

    /// <summary>
    /// A request that got no answer is rethrown as a matchmaking disconnect with its cause kept
    /// inside. Other errors pass through the filter untouched.
    /// </summary>
    async Task PlayChroniclesMatch(string deckId)
    {
        try
        {
            await StartMatch(deckId);
        }
        catch (Exception silence) when (silence.ConvertToClientException() is NoAnswer)
        {
            throw new MatchMakingDisconnect(silence);
        }
    }

    async Task StartMatch(string deckId)
    {
        // Taken before the first await, so that it belongs to the visit in which play was pressed.
        // Read later, it might already be that of another visit.
        var visit = sceneNavigator.Visit;

        // Over a bad line a deck may take long, and whoever has left since wants no match any more.
        await deckService.StoreUnsaved().WarnOnFailure();
        // Storing the deck is not given the token, so a departure in the meantime is noticed here,
        // before a game is created.
        visit.ThrowIfCancellationRequested();

        // It may be one whose beginning was never answered, and a life would be lost with it.
        if (await nakamaConnection.HasMatchToRejoin())
            return;

        // Started after the rejoin check, so that returning to a running match does not leave a
        // timer behind.
        metricsService.StartMatchmakingTimer("chronicle");
        // The game must exist before it can be joined by its id, and the route changes last: if
        // creating or joining fails, the player stays on this screen. The return address carries
        // no chronicle id, which is why CreateModel can find one by itself.
        var game = await chronicleService.CreateChronicleGame(new(deckId, chronicleId));
        await nakamaConnection.JoinMatchWithId(game.MatchId, visit);
        NavigationService.PushState(Routes.Match, new() { [Consts.NavigationParams.ReturnURL] = Routes.Chronicles });
    }

    void OpenCollection()
    {
        // Set before navigating, so that the collection finds the upgrade view already chosen when
        // it loads.
        cardCollectionService.SetChronicleUpgradeView(true);
        NavigationService.Open(Routes.CardCollection);
    }

    /// <summary>
    /// The popup reads its chronicle from the parameters alone, so the id has to be passed even
    /// though the map may have the same one selected.
    /// </summary>
    void OpenInfo() =>
        NavigationService.Open(Routes.ChroniclesInfo, new() { [Consts.NavigationParams.ChronicleId] = chronicleId });

    /// <summary>
    /// Pushes the hub's route instead of going back, so closing leads there however this screen was
    /// reached.
    /// </summary>
    void Close()
    {
        metricsService.StartLoadingTimer("chronicles");
        NavigationService.PushState(Routes.Frontend);
    }
}
