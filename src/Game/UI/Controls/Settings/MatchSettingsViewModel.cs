namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What the settings dialog can do to a running match.</summary>
public sealed class MatchSettingsModel
{
    public Action? OnSurrenderPressed { get; init; }
}

/// <summary>The match panel of the settings dialog.</summary>
public sealed class MatchSettingsViewModel : Component, IViewModel<MatchSettingsModel?>
{
    public Button? surrenderGameButton;

    public MatchSettingsModel? Model { get; set; }

    protected override void OnStart() =>
        surrenderGameButton?.Clicked.Subscribe(_ => Model?.OnSurrenderPressed?.Invoke()).AddTo(this);
}
