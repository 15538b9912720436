using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The settings dialog's loader: shows the settings and the account as they change, and carries out each choice.</summary>
public sealed partial class SettingsLocationLoader
    : BaseScreenLocationLoader<SettingsScreenViewModel, SettingsScreenModel>
{
    const string MetricId = "settings";
    const string LegalMenu = "legal";

    public SettingsCategory defaultCategory;

    /// <summary>Off for a copy inside another screen, which closing only hides.</summary>
    public bool navigateBackOnClose = true;

    [Inject]
    ISettingsService settingsService = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    IUsercentricsService usercentricsService = null!;

    [Inject]
    IMatchService matchService = null!;

    readonly ReactiveProperty<SettingsCategory> selectedCategory = new();
    readonly ReactiveProperty<bool> displayLegal = new();

    string returnUrl = Routes.Frontend;

    public override void OnLoaded(Uri url, Parameters? parameters)
    {
        base.OnLoaded(url, parameters);
        NavigationService.DeleteHistoryExceptCurrent();
    }

    public override void OnFocusGained()
    {
        sceneNavigator.AllowQuit(AllowQuitReason.Settings, true);
        EventSystem.Current.MultiTouch = false;
    }

    public override void OnFocusLost() => sceneNavigator.AllowQuit(AllowQuitReason.Settings, false);

    protected override async Task<IObservable<SettingsScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        selectedCategory.Value = defaultCategory;
        returnUrl = parameters?.GetParam<string>(NavigationParams.ReturnURL) ?? returnUrl;
        await Localiser.Current.Initialisation;

        var inMatch = nakamaConnection.Match.Select(match => match is not null).DistinctUntilChanged();
        inMatch
            .Where(playing => playing)
            .Subscribe(_ => selectedCategory.Value = SettingsCategory.Match)
            .AddTo(Disposables);

        return Observable.CombineLatest(
            selectedCategory,
            displayLegal,
            inMatch,
            GeneralSettings(),
            AudioSettings(),
            GraphicsSettings(),
            nakamaConnection.Account,
            localGameDataService.GetCluster(),
            (category, legal, playing, general, audio, graphics, account, cluster) =>
                new SettingsScreenModel
                {
                    SelectedCategory = category,
                    DisplayLegalInfo = legal,
                    InMatch = playing,
                    GeneralSettingsModel = general,
                    AudioSettingsModel = audio,
                    GraphicsSettingsModel = graphics,
                    MatchSettingsModel = new() { OnSurrenderPressed = Surrender },
                    LegalScreenModel = new()
                    {
                        OnConsentManagementPressed = usercentricsService.ShowSecondLayer,
                        OnClosePressed = () => ShowLegal(false),
                    },
                    UserId = account?.User.Id,
                    GameVersion = Device.AppVersion,
                    Server = cluster,
                    OnCategorySelected = chosen => selectedCategory.Value = chosen,
                    OnCloseButtonPressed = Close,
                }
        );
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopLoadingTimer(MetricId);
        return Task.CompletedTask;
    }

    IObservable<AudioSettingsModel> AudioSettings() =>
        Observable.CombineLatest(
            settingsService.MusicVolume,
            settingsService.SfxVolume,
            settingsService.MasterVolume,
            (music, effects, master) =>
                new AudioSettingsModel
                {
                    MusicVolume = music,
                    SfxVolume = effects,
                    MasterVolume = master,
                    OnMusicVolumeChanged = volume => settingsService.MusicVolume.Value = volume,
                    OnSfxVolumeChanged = volume => settingsService.SfxVolume.Value = volume,
                    OnMasterVolumeChanged = volume =>
                    {
                        GameLogger.DebugFormat("Volume changed: {0}", volume);
                        settingsService.MasterVolume.Value = volume;
                    },
                }
        );

    // Until the device's defaults have been fetched, a new save has neither a quality nor a resolution scale.
    IObservable<GraphicsSettingsModel> GraphicsSettings() =>
        Observable.CombineLatest(
            settingsService.FpsLimit,
            settingsService.QualityPreset,
            settingsService.ResolutionScale,
            (limit, quality, scale) =>
                new GraphicsSettingsModel
                {
                    FpsLimit = limit,
                    QualityLevelIndex = quality < 0 ? Application.Current.Quality.Level : quality,
                    ResolutionScaleIndex = (int)(scale ?? ResolutionScale.ScaleMax),
                    OnFpsLimitChanged = chosen => settingsService.FpsLimit.Value = chosen,
                    OnQualityChanged = index => settingsService.QualityPreset.Value = index,
                    OnResolutionScaleChanged = index => settingsService.SetResolutionScale((ResolutionScale)index),
                }
        );

    void ShowLegal(bool show)
    {
        displayLegal.Value = show;
        if (show)
            sceneNavigator.RegisterMenu(LegalMenu, () => ShowLegal(false));
        else
            sceneNavigator.UnregisterMenu(LegalMenu);
    }

    void Surrender()
    {
        matchService.ConcedeGame().Forget();
        Close();
    }

    void Close()
    {
        EventSystem.Current.MultiTouch = true;
        if (!navigateBackOnClose)
        {
            viewModel.SetActive(false);
            return;
        }

        metricsService.StartLoadingTimer(MetricId);
        NavigationService.PushState(returnUrl);
    }
}
