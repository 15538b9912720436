namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What giving up does.</summary>
public sealed record SurrenderPopupModel(Action? OnSurrenderPressed);

/// <summary>A panel with a surrender button, opened and closed by the scene's own buttons.</summary>
public sealed class SurrenderPopupViewModel : AnimatedViewModel<SurrenderPopupModel>
{
    public SceneObject? panel;
    public Button? surrenderButton;

    public void Show() => panel?.SetActive(true);

    public void Close() => panel?.SetActive(false);

    protected override void OnStart() => Forward(surrenderButton, model => model.OnSurrenderPressed);

    protected override void OnModelChanged(SurrenderPopupModel model) { }
}
