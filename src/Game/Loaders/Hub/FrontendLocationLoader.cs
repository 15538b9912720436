/*
 * Runs the hub screen, from its first load to its destruction. Initialise creates the helpers that
 * own the widgets, CreateModel combines their streams into one screen model, and AfterLoad ends
 * the loading timers and starts the background work. CombineLatest publishes nothing until each of
 * its sources has given a value, so one silent source holds back the whole model. Gaining and
 * losing focus switch the settings, the UI commands and the watch for missed match results on and
 * off, while the home music lasts until the loader is destroyed.
 */
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The hub's loader: gathers the player's standing into one model, and carries out what its widgets ask for.</summary>
public sealed class FrontendLocationLoader : BaseScreenLocationLoader<FrontendScreenViewModel, FrontendScreenModel>
{
    /// <summary>The hub's name in the loading-time metrics.</summary>
    public const string MetricId = "frontend";

    /// <summary>On a slow line the hub opens without the player's place on the leaderboard, which follows.</summary>
    const float SecondsForRanking = 1;

    /// <summary>
    /// Both views are reached through null checks, so without them a press on the location list or
    /// a chosen story has no effect here.
    /// </summary>
    public LocationSelectionScreenViewModel? locationSelectionScreenView;
    public LocationStoryScreenViewModel? locationStoryScreenView;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    INotificationsService notificationsService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IMatchmakingService matchmakingService = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    IPostMatchService postMatchService = null!;

    [Inject]
    ServerChanges changes = null!;

    /// <summary>
    /// Optional, so it may stay null. Calls go through ?. and the hub is then simply silent.
    /// </summary>
    [Inject(Optional = true)]
    IAudioService? audioService = null;

    /// <summary>
    /// PlayAreas and the deck picker get this same instance, so the play button and the deck list
    /// judge decks for one mode, which is Ranked by default.
    /// </summary>
    readonly GameModeInfo gameModeInfo = new();
    /// <summary>
    /// Holds one subscription at a time: assigning a new one disposes the one before it, and
    /// assigning null ends the watch.
    /// </summary>
    readonly SerialDisposable missedResult = new();

    PlayerOverview player = null!;
    LocationStories locationStories = null!;
    ClaimableTasks claimableTasks = null!;
    DeckPicker deckPicker = null!;
    RankedStanding rankedStanding = null!;
    MatchLauncher matchLauncher = null!;
    /// <summary>
    /// Set by the first OnLoaded and not reset, so that later loads of this loader leave the
    /// history and the music alone.
    /// </summary>
    bool historyDeleted;

    public override void OnLoaded(Uri url, Parameters? parameters)
    {
        base.OnLoaded(url, parameters);
        sceneNavigator.AllowSettings(AllowSettingsReason.Frontend, true);
        if (historyDeleted)
            return;

        // The steps from here on belong to the first arrival only. The win and lose music is
        // stopped before the home music starts, so that they do not play over each other.
        historyDeleted = true;
        NavigationService.DeleteHistoryExceptCurrent();
        audioService?.StopMusicAndAmbience(AudioSection.Win);
        audioService?.StopMusicAndAmbience(AudioSection.Lose);
        audioService?.StartMusicAndAmbience(AudioSection.Home);
    }

    /// <summary>
    /// Opens a fresh watch for missed results each time, because FollowMissedResults takes one
    /// result and then completes. The permission request is not awaited, and is skipped once it has
    /// been made.
    /// </summary>
    public override void OnFocusGained()
    {
        SetFocused(true);
        missedResult.Disposable = FollowMissedResults();
        if (!notificationsService.HasPermissionBeenRequested())
            notificationsService
                .RequestPermissions(granted => GameLogger.InfoFormat("Local notifications: {0}", granted))
                .Forget();
    }

    public override void OnFocusLost()
    {
        SetFocused(false);
        missedResult.Disposable = null;
    }

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        EventSystem.Current.MultiTouch = true;
        mapService.SetInMatchmakingView(false);
        // Subscribed here, before the first load, rather than in CreateModel, so that rebuilding
        // the model does not add a second subscriber. AddTo ends it together with the loader.
        locationStories.Told.Subscribe(story => locationStoryScreenView?.Model = story).AddTo(this);
        return Task.CompletedTask;
    }

    // Each widget's model is rebuilt only when its own sources change.
    protected override Task<IObservable<FrontendScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<FrontendScreenModel>?>(
            Observable.CombineLatest(
                player.Nameplates,
                player.CollectionLevels,
                player.Seasons,
                locationStories.Lists,
                mapService
                    .SelectedMarker()
                    .DistinctUntilChanged(marker => marker?.Id)
                    .Select(marker => new MatchBackgroundModel(marker?.LocationData, frontend: true)),
                matchLauncher.PlayAreas(gameModeInfo),
                deckPicker.Models(gameModeInfo),
                rankedStanding.Buttons,
                claimableTasks.Models,
                (nameplate, collectionLevel, season, locations, background, playArea, decks, ranked, tasks) =>
                    new FrontendScreenModel
                    {
                        NameplateModel = nameplate,
                        PlayerProfileCallToActionModel = player.NewCosmetics,
                        DailyTasksCallToActionModel = claimableTasks.Badge,
                        ChronicleCallToActionModel = player.ChronicleRewards,
                        CollectionLevelModel = collectionLevel,
                        SeasonWidgetModel = season,
                        LocationSelectionScreenModel = locations,
                        MatchBackgroundModel = background,
                        LocationPlayAreaModel = playArea,
                        FrontendDeckSelectionModel = decks,
                        RankedButtonModel = ranked,
                        DailyTasksWidgetContainerModel = tasks,
                        OnLocationSelectionPressed = () => locationSelectionScreenView?.Show(true),
                        OnDeckSelectionPressed = deckPicker.Toggle,
                    }
            )
        );

    /// <summary>
    /// The timers stop before the wait for the ranking, so that the wait does not count as loading
    /// time.
    /// </summary>
    protected override async Task AfterLoad(Parameters? parameters)
    {
        ftueService.ClearFtueStages();
        matchmakingService.GetMatchmakingStats().Forget();
        StopTimers(parameters);

        if (rateGameService.DisplayPopup.Value)
            rateGameService.DisplayRateGamePopup();
        assetDownloadService.StartOptionalUpdatesDownload();
        // Waits for whichever comes first. If the ranking takes three seconds, the hub goes on
        // after one and the refresh keeps running; if it takes 0.2 seconds, the hub goes on then.
        // WhenAny does not rethrow a failure of the refresh, so a failed ranking does not stop the
        // hub from opening.
        await Task.WhenAny(rankedStanding.RefreshLeaderboardPosition(), Wait.Seconds(SecondsForRanking, DestroyToken));
    }

    /// <summary>
    /// Disposing the holder, rather than assigning null to it, also means that a subscription
    /// assigned later would be disposed at once.
    /// </summary>
    protected override void OnDestroyed()
    {
        missedResult.Dispose();
        audioService?.StopMusicAndAmbience(AudioSection.Home);
    }

    /// <summary>
    /// Has to run before BeforeFirstLoad and CreateModel, which use these helpers without a null
    /// check. Only the launcher is tied to the loader's lifetime here, because it keeps a
    /// subscription of its own that must be disposed.
    /// </summary>
    [Inject]
    void Initialise(Container container)
    {
        player = container.Create<PlayerOverview>();
        locationStories = container.Create<LocationStories>();
        claimableTasks = container.Create<ClaimableTasks>();
        deckPicker = container.Create<DeckPicker>();
        rankedStanding = container.Create<RankedStanding>();
        matchLauncher = container.Create<MatchLauncher>().AddTo(this);
    }

    /// <summary>Shows the result of a match that ended without the player. Every other match has shown its own.</summary>
    IDisposable FollowMissedResults() =>
        postMatchService
            .Waiting.WhereNotNull()
            .Take(1)
            .ObserveOnMainThread()
            .SelectMany(async result =>
            {
                // The end of the match changed the player's standing, and told only those who were there.
                await changes.Reread();

                // A notice would cover it, such as that of the lost connection which led the player out of this match.
                await ErrorService.IsClear.Where(isClear => isClear).FirstValue();
                // The filter below looks at the route and the tutorial after both waits, not when
                // the result came in. Take(1) has already used up this subscription, so a result
                // dropped there gets its next chance when OnFocusGained subscribes again.
                return result;
            })
            .ObserveOnMainThread()
            // Whoever has gone on to a friend's lobby, or to another screen, sees it when they come back. So does whoever the
            // tutorial is speaking to: it would cover the way out of the result.
            .Where(_ =>
                NavigationService.IsAt(Routes.Frontend) && ftueService.FtueSequenceStatus.Current()?.Stage is null
            )
            .Subscribe(result => result.Navigate(NavigationService));

    /// <summary>
    /// Keeps the two permissions in step. Both are held under the hub's own reason, so gaining and
    /// losing focus must pass through here in pairs.
    /// </summary>
    void SetFocused(bool focused)
    {
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.FrontendScreen, focused);
        sceneNavigator.AllowSettings(AllowSettingsReason.Frontend, focused);
    }

    /// <summary>
    /// MetricId must be the same name that PlayerOverview and the navigation bar pass to
    /// StartLoadingTimer, or this stops a different timer. Without parameters, or without a metric
    /// in them, the middle timer is skipped.
    /// </summary>
    void StopTimers(Parameters? parameters)
    {
        metricsService.StopFirstLoadTimer();
        if (parameters?.GetParam<Metric>(NavigationParams.Metric) is { } metric)
            metricsService.StopTimer(metric);
        metricsService.StopLoadingTimer(MetricId);
    }
}
