using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The tabs of the settings dialog.</summary>
public enum SettingsCategory
{
    General,
    Graphics,
    Audio,
    Match,
}

/// <summary>The settings dialog: its panels, the tab that is open and the details that support asks for.</summary>
public sealed class SettingsScreenModel
{
    public SettingsCategory SelectedCategory { get; init; }
    public GeneralSettingsModel? GeneralSettingsModel { get; init; }
    public MatchSettingsModel? MatchSettingsModel { get; init; }
    public AudioSettingsModel? AudioSettingsModel { get; init; }
    public GraphicsSettingsModel? GraphicsSettingsModel { get; init; }
    public LegalScreenModel? LegalScreenModel { get; init; }
    public string? UserId { get; init; }
    public string? GameVersion { get; init; }
    public string? Server { get; init; }
    public bool InMatch { get; init; }
    public bool DisplayLegalInfo { get; init; }
    public Action<SettingsCategory>? OnCategorySelected { get; init; }
    public Action? OnCloseButtonPressed { get; init; }
}
