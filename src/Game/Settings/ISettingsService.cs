namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>The player's settings. Setting a value applies it at once; the local save file follows them.</summary>
public interface ISettingsService
{
    ReactiveProperty<float> MusicVolume { get; }
    ReactiveProperty<bool> MusicEnabled { get; }
    ReactiveProperty<float> SfxVolume { get; }
    ReactiveProperty<bool> SfxEnabled { get; }
    ReactiveProperty<float> MasterVolume { get; }

    /// <summary>The chosen language code; null follows the device.</summary>
    ReactiveProperty<string?> Locale { get; }
    ReactiveProperty<FpsLimit> FpsLimit { get; }

    /// <summary>An index into the engine's quality levels; below 0 takes the device's default.</summary>
    ReactiveProperty<int> QualityPreset { get; }
    ReactiveProperty<DefaultSettings?> DefaultSettings { get; }
    ReactiveProperty<bool?> HapticsEnabled { get; }
    ReactiveProperty<ResolutionScale?> ResolutionScale { get; }
    ReactiveProperty<Dictionary<ResolutionScale, float>?> ResolutionScales { get; }

    /// <summary>Takes the server's list of allowed languages and selects the language again.</summary>
    void UpdateSettingsConfig(SettingsConfig config);

    SettingsConfig GetSettingsConfig();

    void SetResolutionScale(ResolutionScale? scale);
}
