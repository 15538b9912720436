namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What the reconnecting overlay says, and whether the player may give up waiting.</summary>
public sealed class ConnectionStatusScreenModel
{
    public LocalisedString? HintLocString { get; init; }
    public bool AllowDismissing { get; init; }
    public Action? OnDismissPressed { get; init; }
}

/// <summary>Covers a match while the connection is lost. Its owner shows and hides it.</summary>
public sealed class ConnectionStatusScreenViewModel : ViewModel<ConnectionStatusScreenModel>
{
    public LocaliseText? hintLocText;
    public Button? dismissButton;

    protected override void OnCreated() => Forward(dismissButton, model => model.OnDismissPressed);

    protected override void OnModelChanged(ConnectionStatusScreenModel model)
    {
        dismissButton?.SetActive(model.AllowDismissing);
        hintLocText?.Set(model.HintLocString);
    }
}
