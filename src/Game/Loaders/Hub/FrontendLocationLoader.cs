using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The hub's loader: gathers the player's standing into one model, and carries out what its widgets ask for.</summary>
public sealed partial class FrontendLocationLoader
    : BaseScreenLocationLoader<FrontendScreenViewModel, FrontendScreenModel>
{
    /// <summary>The hub's name in the loading-time metrics.</summary>
    public const string MetricId = "frontend";

    public LocationSelectionScreenViewModel? locationSelectionScreenView;
    public LocationStoryScreenViewModel? locationStoryScreenView;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IRankedService rankedService = null!;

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
    ILeaderboardService leaderboardService = null!;

    [Inject(Optional = true)]
    IAudioService? audioService = null;

    DeckPicker deckPicker = null!;
    RankedStanding rankedStanding = null!;
    MatchLauncher matchLauncher = null!;
    bool historyDeleted;

    public override void OnLoaded(Uri url, Parameters? parameters)
    {
        base.OnLoaded(url, parameters);
        sceneNavigator.AllowSettings(AllowSettingsReason.Frontend, true);
        if (historyDeleted)
            return;

        historyDeleted = true;
        NavigationService.DeleteHistoryExceptCurrent();
        audioService?.StopMusicAndAmbience(AudioSection.Win);
        audioService?.StopMusicAndAmbience(AudioSection.Lose);
        audioService?.StartMusicAndAmbience(AudioSection.Home);
    }

    public override void OnFocusGained()
    {
        SetFocused(true);
        if (!notificationsService.HasPermissionBeenRequested())
            notificationsService
                .RequestPermissions(granted => GameLogger.InfoFormat("Local notifications: {0}", granted))
                .Forget();
    }

    public override void OnFocusLost() => SetFocused(false);

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        EventSystem.Current.MultiTouch = true;
        mapService.SetInMatchmakingView(false);
        mapService.OnLocationOpened.Where(marker => marker.IsPlayable()).Subscribe(IntroduceLocation).AddTo(this);
        return Task.CompletedTask;
    }

    protected override async Task AfterLoad(Parameters? parameters)
    {
        ftueService.ClearFtueStages();
        matchmakingService.GetMatchmakingStats().Forget();
        StopTimers(parameters);

        if (rateGameService.DisplayPopup.Value)
            rateGameService.DisplayRateGamePopup();
        assetDownloadService.StartOptionalUpdatesDownload();
        await RefreshLeaderboardPosition();
    }

    protected override void OnDestroyed() => audioService?.StopMusicAndAmbience(AudioSection.Home);

    [Inject]
    void Initialise(Container container)
    {
        deckPicker = container.Create<DeckPicker>();
        rankedStanding = container.Create<RankedStanding>();
        matchLauncher = container.Create<MatchLauncher>().AddTo(this);
    }

    void SetFocused(bool focused)
    {
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.FrontendScreen, focused);
        sceneNavigator.AllowSettings(AllowSettingsReason.Frontend, focused);
    }

    void StopTimers(Parameters? parameters)
    {
        metricsService.StopFirstLoadTimer();
        if (parameters?.GetParam<Metric>(NavigationParams.Metric) is { } metric)
            metricsService.StopTimer(metric);
        metricsService.StopLoadingTimer(MetricId);
    }

    async Task RefreshLeaderboardPosition()
    {
        try
        {
            var config = await rankedService.RankedConfig.FirstValue();
            await leaderboardService.RefreshLeaderboardRanking(config?.DisplayLeaderboard?.Id);
        }
        catch (Exception exception)
        {
            GameLogger.Error(exception);
        }
    }
}
