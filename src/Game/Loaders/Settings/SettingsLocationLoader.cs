/*
 * Runs the settings screen, either as a route of its own or as a copy laid over another screen.
 * CreateModel merges the chosen tab, the legal flag, the match state, the settings and the account
 * into one stream of models. The callbacks in those models write to settingsService or to the two
 * reactive properties, which makes the stream emit again. navigateBackOnClose separates the two
 * uses: a route takes care of history, quitting and multi-touch, whereas a copy leaves these to
 * its host and is only hidden by Close.
 */
using Games.Quillmoor.Config;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match.Controls;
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
    /// <summary>
    /// AfterLoad and Close address the same timer by this id.
    /// </summary>
    const string MetricId = "settings";

    /// <summary>
    /// The tab shown at each load, unless a match is running, which selects the Match tab instead.
    /// </summary>
    public SettingsCategory defaultCategory;

    /// <summary>Off for a copy inside another screen, which closing only hides.</summary>
    public bool navigateBackOnClose = true;

    /// <summary>The controls of the match that this copy lies over. A retreat is offered here as it is there.</summary>
    public PhaseControlsViewModel? matchControls;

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
    IConfigService configService = null!;

    /// <summary>
    /// This and displayLegal feed the stream in CreateModel, so setting either one shows a new
    /// model.
    /// </summary>
    readonly ReactiveProperty<SettingsCategory> selectedCategory = new();
    readonly ReactiveProperty<bool> displayLegal = new();

    /// <summary>
    /// Where Close leads. A load without a return URL keeps the previous one, and the frontend
    /// serves until one has been given.
    /// </summary>
    string returnUrl = Routes.Frontend;

    LegalPages LegalPages => configService.GetConfig<LegalPages>("/legal").Current();

    /// <summary>
    /// A copy inside another screen must not clear the history, which belongs to its host.
    /// </summary>
    public override void OnLoaded(Uri url, Parameters? parameters)
    {
        base.OnLoaded(url, parameters);

        // A hasty press may have opened a dialog by now, which leads back to the settings.
        if (navigateBackOnClose && NavigationService.GetCurrentHistoryState().URL == url)
            NavigationService.DeleteHistoryExceptCurrent();
    }

    public override void OnFocusGained()
    {
        if (!navigateBackOnClose)
            return;

        // Permission to quit is held under the Settings reason while the screen has focus, and
        // OnFocusLost withdraws it under the same reason.
        sceneNavigator.AllowQuit(AllowQuitReason.Settings, true);
        // Stays off when focus is lost, for instance to a dialog, and is turned on again by Close.
        EventSystem.Current.MultiTouch = false;
    }

    public override void OnFocusLost() => sceneNavigator.AllowQuit(AllowQuitReason.Settings, false);

    protected override async Task<IObservable<SettingsScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // Set before the subscription below, so that a running match can replace the default tab
        // with the Match tab.
        selectedCategory.Value = defaultCategory;
        returnUrl = parameters?.GetParam<string>(NavigationParams.ReturnURL) ?? returnUrl;
        // GeneralSettings reads the available and the selected locale while the stream is built,
        // so the localiser has to be ready first.
        await Localiser.Current.Initialisation;

        // Reduced to a flag that only passes on changes. Otherwise each new match value would
        // throw the player back to the Match tab after they had chosen another.
        var inMatch = nakamaConnection.Match.Select(match => match is not null).DistinctUntilChanged();
        inMatch
            .Where(playing => playing)
            .Subscribe(_ => selectedCategory.Value = SettingsCategory.Match)
            .AddTo(Disposables);

        // CombineLatest emits only once each source has given a value. This is why missing match
        // controls are replaced by a constant false: without it no model would appear outside a
        // match. A false value leaves OnSurrenderPressed null.
        return Observable.CombineLatest(
            selectedCategory,
            displayLegal,
            inMatch,
            matchControls?.CanSurrender ?? Observable.Return(false),
            GeneralSettings(),
            CurrentSettings(),
            nakamaConnection.Account,
            localGameDataService.GetCluster(),
            (category, legal, playing, canSurrender, general, settings, account, cluster) =>
                new SettingsScreenModel
                {
                    SelectedCategory = category,
                    DisplayLegalInfo = legal,
                    InMatch = playing,
                    GeneralSettingsModel = general,
                    AudioSettingsModel = AudioSettings(settings),
                    GraphicsSettingsModel = GraphicsSettings(settings),
                    MatchSettingsModel = new() { OnSurrenderPressed = canSurrender ? Surrender : null },
                    LegalScreenModel = new()
                    {
                        Pages = LegalPages,
                        OnConsentManagementPressed = usercentricsService.IsEnabled
                            ? usercentricsService.ShowSecondLayer
                            : null,
                        OnClosePressed = () => displayLegal.Value = false,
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

    // Until the device's defaults have been fetched, a new save has neither a quality nor a resolution scale.
    IObservable<SettingsData> CurrentSettings() =>
        Observable
            .CombineLatest(
                settingsService.MusicVolume,
                settingsService.MusicEnabled,
                settingsService.SfxVolume,
                settingsService.SfxEnabled,
                settingsService.MasterVolume,
                settingsService.FpsLimit,
                settingsService.QualityPreset.Select(level => level < 0 ? Application.Current.Quality.Level : level),
                settingsService.ResolutionScale.Select(scale => scale ?? ResolutionScale.ScaleMax),
                settingsService.HapticsEnabled.Select(enabled => enabled ?? false),
                (music, musicOn, effects, effectsOn, master, limit, quality, scale, haptics) =>
                    new SettingsData(music, musicOn, effects, effectsOn, master, limit, quality, scale, haptics)
            )
            .DistinctUntilChanged();

    /// <summary>
    /// The three volumes shown come from one snapshot, while each callback writes just its own
    /// setting. The new value then returns through CurrentSettings.
    /// </summary>
    AudioSettingsModel AudioSettings(SettingsData settings) =>
        new()
        {
            MusicVolume = settings.MusicVolume,
            SfxVolume = settings.SfxVolume,
            MasterVolume = settings.MasterVolume,
            OnMusicVolumeChanged = volume => settingsService.MusicVolume.Value = volume,
            OnSfxVolumeChanged = volume => settingsService.SfxVolume.Value = volume,
            OnMasterVolumeChanged = volume =>
            {
                GameLogger.DebugFormat("Volume changed: {0}", volume);
                settingsService.MasterVolume.Value = volume;
            },
        };

    /// <summary>
    /// The quality index is already resolved by CurrentSettings: a stored -1 on a device at level 2
    /// shows 2, and the store keeps -1 until the player picks a level. The resolution index is the
    /// number of the ResolutionScale member and is cast back on change, so the view's options have
    /// to follow the order of that enum.
    /// </summary>
    GraphicsSettingsModel GraphicsSettings(SettingsData settings) =>
        new()
        {
            FpsLimit = settings.FpsLimit,
            QualityLevelIndex = settings.QualityPreset,
            ResolutionScaleIndex = (int)settings.ResolutionScale,
            OnFpsLimitChanged = chosen => settingsService.FpsLimit.Value = chosen,
            OnQualityChanged = index => settingsService.QualityPreset.Value = index,
            OnResolutionScaleChanged = index => settingsService.SetResolutionScale((ResolutionScale)index),
        };

    /// <summary>
    /// Closes first, so that whatever the match shows in answer does not lie beneath the settings.
    /// The action is looked up at the press, and if the controls, their model or the action is
    /// missing, only the closing takes place.
    /// </summary>
    void Surrender()
    {
        Close();
        matchControls?.Model?.SurrenderPressed?.Invoke();
    }

    void Close()
    {
        // A copy stays loaded and keeps its streams. It has neither changed multi-touch nor
        // entered the history, so there is nothing to undo.
        if (!navigateBackOnClose)
        {
            viewModel?.SetActive(false);
            return;
        }

        // Undoes what OnFocusGained did, before the next screen takes over.
        EventSystem.Current.MultiTouch = true;
        metricsService.StartLoadingTimer(MetricId);
        NavigationService.PushState(returnUrl);
    }

    /// <summary>
    /// Compared by value, which lets DistinctUntilChanged in CurrentSettings drop repeats: a
    /// quality preset going from -1 to 2 on a device at level 2 emits nothing. A further setting
    /// has to be added both here and to the CombineLatest there, or the screen will not follow it.
    /// </summary>
    readonly record struct SettingsData(
        float MusicVolume,
        bool MusicEnabled,
        float SfxVolume,
        bool SfxEnabled,
        float MasterVolume,
        FpsLimit FpsLimit,
        int QualityPreset,
        ResolutionScale ResolutionScale,
        bool HapticsEnabled
    );
}
