namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What the settings dialog can do to a running match.</summary>
public sealed class MatchSettingsModel
{
    /// <summary>Null once there is nothing left to retreat from.</summary>
    public Action? OnSurrenderPressed { get; init; }
}

/// <summary>The match panel of the settings dialog.</summary>
public sealed class MatchSettingsViewModel : ViewModel<MatchSettingsModel>
{
    public Button? surrenderGameButton;

    protected override void OnStart() => Forward(surrenderGameButton, model => model.OnSurrenderPressed);

    protected override void OnModelChanged(MatchSettingsModel model) =>
        surrenderGameButton?.Interactable = model.OnSurrenderPressed is not null;
}
