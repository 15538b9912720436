/*
 * Shows the frame limit, quality level and resolution scale, and reports the player's choices
 * through the model's callbacks. The frame limit is a button that steps through its values, while
 * the other two are dropdowns whose options are rebuilt with each model. Choices are reported as a
 * limit or as list positions, and the text on the button changes when a new model arrives.
 */
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>How fast and how finely the game is drawn.</summary>
public sealed class GraphicsSettingsModel
{
    public FpsLimit FpsLimit { get; init; }
    public int QualityLevelIndex { get; init; }
    public int ResolutionScaleIndex { get; init; }
    public Action<FpsLimit>? OnFpsLimitChanged { get; init; }
    public Action<int>? OnQualityChanged { get; init; }
    public Action<int>? OnResolutionScaleChanged { get; init; }
}

/// <summary>The graphics panel of the settings dialog.</summary>
public sealed class GraphicsSettingsViewModel : ViewModel<GraphicsSettingsModel>
{
    public LocaliseText? fpsLimitLocText;
    public Button? fpsLimitButton;
    public DropdownViewModel? qualityDropdown;
    public DropdownViewModel? resolutionDropdown;
    public Dictionary<FpsLimit, LocalisedString> fpsLimitStrings = [];
    /// <summary>
    /// Returns terms unchanged until something sets its Translate, as
    /// SettingsLocalizationInitializer does on the provider it is given. Options already built keep
    /// their words until the next model.
    /// </summary>
    public SettingsTermProvider terms = new();

    /// <summary>By the engine's name for the level, which stands in for a missing text.</summary>
    public Dictionary<string, LocalisedString> qualityStrings = [];

    public static IReadOnlyDictionary<string, GraphicsSettingsModel> StaticTestData =>
        new Dictionary<string, GraphicsSettingsModel> { ["Example"] = new() };

    protected override void OnStart() =>
        fpsLimitButton?.Clicked.Subscribe(_ => Model?.OnFpsLimitChanged?.Invoke(Next(Model.FpsLimit))).AddTo(this);

    protected override void OnModelChanged(GraphicsSettingsModel model)
    {
        fpsLimitLocText?.Set(fpsLimitStrings.GetValueOrDefault(model.FpsLimit));
        // Options follow the order of QualitySettings.Names, so QualityLevelIndex has to be a
        // position in that list.
        qualityDropdown?.Model = new()
        {
            DropdownOptions =
            [
                .. QualitySettings.Names.Select(name => qualityStrings.GetValueOrDefault(name)?.GetText() ?? name),
            ],
            SelectedIndex = model.QualityLevelIndex,
            OnChanged = model.OnQualityChanged,
        };
        // Enum.GetValues sorts by numeric value, so the index is a position in that order and not
        // the enum's value.
        resolutionDropdown?.Model = new()
        {
            DropdownOptions =
            [
                .. Enum.GetValues<ResolutionScale>().Select(scale => terms.Translate(scale.ToDisplay())),
            ],
            SelectedIndex = model.ResolutionScaleIndex,
            OnChanged = model.OnResolutionScaleChanged,
        };
    }

    /// <summary>
    /// Fps60 wraps round to Auto. Any other limit moves to the next number, so the enum's values up
    /// to Fps60 have to be consecutive.
    /// </summary>
    static FpsLimit Next(FpsLimit limit) => limit == FpsLimit.Fps60 ? FpsLimit.Auto : limit + 1;
}
