/*
 * Binds three sliders to three volumes in both directions. Models set the sliders, and a moved
 * slider calls the matching callback of the current model; the model's own numbers stay as they
 * were, being init-only.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The three volumes, each from 0 to 1.</summary>
public sealed class AudioSettingsModel
{
    public float MusicVolume { get; init; }
    public float SfxVolume { get; init; }
    public float MasterVolume { get; init; }
    public Action<float>? OnMusicVolumeChanged { get; init; }
    public Action<float>? OnSfxVolumeChanged { get; init; }
    public Action<float>? OnMasterVolumeChanged { get; init; }
}

/// <summary>The audio panel of the settings dialog.</summary>
public sealed class AudioSettingsViewModel : ViewModel<AudioSettingsModel>
{
    public Slider? masterVolumeSlider;
    public Slider? musicVolumeSlider;
    public Slider? sfxVolumeSlider;

    public static IReadOnlyDictionary<string, AudioSettingsModel> StaticTestData =>
        new Dictionary<string, AudioSettingsModel>
        {
            ["Example"] = new()
            {
                MasterVolume = 0.8f,
                MusicVolume = 1,
                SfxVolume = 0.5f,
            },
        };

    protected override void OnStart()
    {
        // The handlers look up Model on every move, so one subscription at start serves later
        // models as well, and a move without a model is ignored.
        masterVolumeSlider?.Changed.Subscribe(volume => Model?.OnMasterVolumeChanged?.Invoke(volume)).AddTo(this);
        musicVolumeSlider?.Changed.Subscribe(volume => Model?.OnMusicVolumeChanged?.Invoke(volume)).AddTo(this);
        sfxVolumeSlider?.Changed.Subscribe(volume => Model?.OnSfxVolumeChanged?.Invoke(volume)).AddTo(this);
    }

    protected override void OnModelChanged(AudioSettingsModel model)
    {
        // Set silently, or showing a stored volume would be reported back as if the player had
        // moved the slider.
        masterVolumeSlider?.SetWithoutNotify(model.MasterVolume);
        musicVolumeSlider?.SetWithoutNotify(model.MusicVolume);
        sfxVolumeSlider?.SetWithoutNotify(model.SfxVolume);
    }
}
