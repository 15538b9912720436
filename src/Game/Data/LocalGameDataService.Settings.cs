namespace QuillmoorGames.Velk.Game.Data;

public sealed partial class LocalGameDataService
{
    readonly CompositeDisposable settingsDisposables = [];

    /// <summary>Stops saving what the settings service changes, until the record is next published.</summary>
    public void DisposeSettings() => settingsDisposables.Clear();

    // The settings are not followed while they are being filled. They may adopt device defaults meanwhile,
    // which the record then picks up one by one; each of those publishes it again and comes back here.
    void BindSettings(LocalGameData save)
    {
        DisposeSettings();
        ApplyToSettings(save);
        var adopted = false;
        var following = false;

        void Follow<T>(IObservable<T> setting, Func<T> stored, Action<T> store) =>
            setting
                .Where(value => loaded && !EqualityComparer<T>.Default.Equals(value, stored()))
                .Subscribe(value =>
                {
                    store(value);
                    adopted = true;
                    if (following)
                        Changed();
                })
                .AddTo(settingsDisposables);

        Follow(settingsService.MusicVolume, () => save.MusicVolume, value => save.MusicVolume = value);
        Follow(settingsService.MusicEnabled, () => save.MusicEnabled, value => save.MusicEnabled = value);
        Follow(settingsService.SfxVolume, () => save.SfxVolume, value => save.SfxVolume = value);
        Follow(settingsService.SfxEnabled, () => save.SfxEnabled, value => save.SfxEnabled = value);
        Follow(settingsService.MasterVolume, () => save.MasterVolume, value => save.MasterVolume = value);
        Follow(settingsService.Locale, () => save.Locale, value => save.Locale = value);
        Follow(settingsService.FpsLimit, () => save.FpsLimit, value => save.FpsLimit = value);
        Follow(settingsService.QualityPreset, () => save.QualityPreset, value => save.QualityPreset = value);
        Follow(
            settingsService.HapticsEnabled.Where(value => value.HasValue),
            () => save.HapticsEnabled,
            value => save.HapticsEnabled = value
        );
        Follow(
            settingsService.ResolutionScale.Where(value => value.HasValue),
            () => save.ResolutionScale,
            value => save.ResolutionScale = value
        );

        following = true;
        if (adopted)
            Changed();
    }

    void ApplyToSettings(LocalGameData save)
    {
        settingsService.MusicVolume.Value = save.MusicVolume;
        settingsService.MusicEnabled.Value = save.MusicEnabled;
        settingsService.SfxVolume.Value = save.SfxVolume;
        settingsService.SfxEnabled.Value = save.SfxEnabled;
        settingsService.MasterVolume.Value = save.MasterVolume;
        settingsService.Locale.Value = save.Locale;
        settingsService.FpsLimit.Value = save.FpsLimit;
        settingsService.QualityPreset.Value = save.QualityPreset;
        settingsService.DefaultSettings.Value = save.DefaultSettings;
        settingsService.HapticsEnabled.Value = save.HapticsEnabled;
        settingsService.ResolutionScales.Value = save.ResolutionScales;
        settingsService.SetResolutionScale(save.ResolutionScale);
    }
}
