using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What the settings dialog can do to a running match.</summary>
public sealed class MatchSettingsModel
{
    /// <summary>Null while the player cannot retreat.</summary>
    public Action? OnSurrenderPressed { get; init; }
}

/// <summary>The match panel of the settings dialog.</summary>
public sealed class MatchSettingsViewModel : ViewModel<MatchSettingsModel>
{
    public Button? surrenderGameButton;
    public ButtonVisual? surrenderGameVisual;

    public static IReadOnlyDictionary<string, MatchSettingsModel> StaticTestData =>
        new Dictionary<string, MatchSettingsModel> { ["Example"] = new() };

    protected override void OnStart() => Forward(surrenderGameButton, model => model.OnSurrenderPressed);

    protected override void OnModelChanged(MatchSettingsModel model)
    {
        if (model.OnSurrenderPressed is null)
            surrenderGameVisual?.SetButtonInactive();
        else
            surrenderGameVisual?.SetButtonActive();
    }
}
