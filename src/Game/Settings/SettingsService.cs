/*
 * Holds the player's settings as observable values and carries their changes to audio, display,
 * quality, haptics and language. Initialise builds the subscriptions through Apply, which keeps
 * them for Dispose to end. Settings still unset are filled from DefaultSettings once these arrive,
 * and that write travels the same subscriptions as a player's choice. Language joins last, after
 * the localiser has initialised, and is selected again when UpdateSettingsConfig brings a new
 * list.
 */
using QuillmoorGames.Velk.Game.Audio;

namespace QuillmoorGames.Velk.Game.Settings;

/// <inheritdoc cref="ISettingsService"/>
public sealed class SettingsService : ISettingsService, IDisposable
{
    readonly CompositeDisposable disposables = [];

    SettingsConfig settingsConfig;

    public ReactiveProperty<float> MusicVolume { get; } = new(1);
    public ReactiveProperty<bool> MusicEnabled { get; } = new(true);
    public ReactiveProperty<float> SfxVolume { get; } = new(1);
    public ReactiveProperty<bool> SfxEnabled { get; } = new(true);
    public ReactiveProperty<float> MasterVolume { get; } = new(1);

    /// <summary>Silences everything for this run only.</summary>
    public ReactiveProperty<bool> SoundEnabled { get; } = new(true);
    public ReactiveProperty<string?> Locale { get; } = new();
    public ReactiveProperty<FpsLimit> FpsLimit { get; } = new(Settings.FpsLimit.Fps30);
    public ReactiveProperty<int> QualityPreset { get; } = new(-1);
    public ReactiveProperty<DefaultSettings?> DefaultSettings { get; } = new();
    public ReactiveProperty<bool?> HapticsEnabled { get; } = new();
    public ReactiveProperty<ResolutionScale?> ResolutionScale { get; } = new();
    public ReactiveProperty<Dictionary<ResolutionScale, float>?> ResolutionScales { get; } = new([]);

    public void UpdateSettingsConfig(SettingsConfig config)
    {
        settingsConfig = config;
        // Locale itself has not changed, so its subscription would not run; the same choice is
        // tested against the new list here.
        SelectLanguage(Locale.Value);
    }

    public SettingsConfig GetSettingsConfig() => settingsConfig;

    public void SetResolutionScale(ResolutionScale? scale) => ResolutionScale.Value = scale;

    public void Dispose() => disposables.Dispose();

    [CheatGUI("Haptics")]
    static void CheatGUI(ISettingsService settings)
    {
        Gui.Label($"Haptics Enabled: {settings.HapticsEnabled.Value}");
        Gui.Label($"Global Haptic Intensity: {Haptics.Current.Intensity}");
    }

    [Inject]
    async Task Initialise(IAudioService audio)
    {
        ApplyVolume(MusicVolume, MusicEnabled, audio.SetMusicVolume);
        ApplyVolume(SfxVolume, SfxEnabled, audio.SetSfxVolume);
        ApplyVolume(MasterVolume, SoundEnabled, audio.SetMasterVolume);
        ApplyGraphics();
        Apply(
            HapticsEnabled.Where(enabled => enabled.HasValue),
            enabled => Haptics.Current.Intensity = enabled == true ? 1 : 0
        );

        // Setting null, or a preset below 0, later on adopts the default again. With a default
        // Quality of 2, a preset of -1 becomes 2, and that write sets the engine's level.
        AdoptDefault(ResolutionScale, scale => scale is null, defaults => defaults.ResolutionScale);
        AdoptDefault(HapticsEnabled, enabled => enabled is null, defaults => defaults.Haptics);
        AdoptDefault(QualityPreset, preset => preset < 0, defaults => defaults.Quality);

        await Localiser.Current.Initialisation;
        Apply(Locale, SelectLanguage);
    }

    /// <summary>
    /// A switch that is off sends 0 but leaves the stored level alone, so 0.7 goes to 0 and returns
    /// to 0.7 when switched on.
    /// </summary>
    void ApplyVolume(IObservable<float> volume, IObservable<bool> enabled, Action<float> set) =>
        Apply(volume.CombineLatest(enabled, (level, isOn) => isOn ? level : 0), set);

    void ApplyGraphics()
    {
        var application = Application.Current;
        // Nothing is sent until DefaultSettings has a value, even for a fixed limit. Then Fps60
        // gives 60 and Auto gives FpsAutoLimit, so Auto never reaches the -1 of ToValue.
        var frameRate = FpsLimit.CombineLatest(
            DefaultSettings.WhereNotNull(),
            (limit, defaults) => limit == Settings.FpsLimit.Auto ? defaults.FpsAutoLimit : limit.ToValue()
        );
        // A null scale, or one without an entry in ResolutionScales, becomes -1, which the filter
        // below drops, so the engine keeps its present factor.
        var factor = ResolutionScale.CombineLatest(
            ResolutionScales,
            (scale, factors) => scale?.ToValue(factors) ?? ResolutionScaleConverter.NoFactor
        );

        Apply(frameRate, rate => application.Platform.Display.TargetFrameRate = rate);
        Apply(
            QualityPreset.Where(level => level >= 0 && level < QualitySettings.Names.Count),
            level => application.Quality.Level = level
        );
        Apply(factor.Where(value => value > 0), value => application.Quality.ResolutionScale = value);
    }

    // The current value is tested, not the one delivered: adopting a default publishes from inside the delivery.
    void AdoptDefault<T>(ReactiveProperty<T> setting, Func<T, bool> isUnset, Func<DefaultSettings, T> pick) =>
        Apply(
            setting
                .CombineLatest(DefaultSettings, (_, defaults) => defaults)
                .WhereNotNull()
                .Where(_ => isUnset(setting.Value)),
            defaults => setting.Value = pick(defaults)
        );

    void Apply<T>(IObservable<T> values, Action<T> apply) => values.Subscribe(apply).AddTo(disposables);

    void SelectLanguage(string? code)
    {
        var localiser = Localiser.Current;
        // An unknown code falls back to the device's language, and a language that is not allowed
        // to English. Locale keeps the player's code, so a later list can bring it back.
        var wanted = localiser.FindLocale(code) ?? localiser.SystemLocale;
        localiser.SelectedLocale =
            wanted is not null && IsAllowed(wanted.Code) ? wanted : Games.Quillmoor.Engine.Localisation.Locale.English;
    }

    /// <summary>
    /// Until a config is set the struct holds its defaults, so no code passes. The list must hold
    /// lower-case codes: pt-BR is looked up as pt-br.
    /// </summary>
    bool IsAllowed(string code) =>
        settingsConfig is { LocalisationEnabled: true, WhitelistedLocalisations: { } allowed }
        && allowed.Contains(code.ToLowerInvariant());
}
