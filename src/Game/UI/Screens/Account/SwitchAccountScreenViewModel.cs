namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The question whether to switch accounts, or the reason why that cannot be done.</summary>
public sealed class SwitchAccountScreenViewModel : ViewModel<ConfirmDialogModel>
{
    public Button? confirmButton;
    public Button? cancelButton;
    public SceneObject? canSwitchContainer;
    public SceneObject? cannotSwitchContainer;

    protected override void OnStart()
    {
        confirmButton?.Clicked.Subscribe(_ => Model?.OnConfirm?.Invoke()).AddTo(this);
        cancelButton?.Clicked.Subscribe(_ => Model?.OnCancel?.Invoke()).AddTo(this);
    }

    protected override void OnModelChanged(ConfirmDialogModel model)
    {
        confirmButton?.Interactable = model.CanConfirm;
        canSwitchContainer.SetActive(model.CanConfirm);
        cannotSwitchContainer.SetActive(!model.CanConfirm);
    }
}
