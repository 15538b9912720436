/*
 * Shows one of two containers depending on the model's CanConfirm, which also decides whether the
 * confirm button can be pressed. The buttons are wired once in OnStart, with selectors that take
 * the callback from a model, so a model change only touches visible state.
 */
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
        Forward(confirmButton, model => model.OnConfirm);
        Forward(cancelButton, model => model.OnCancel);
    }

    protected override void OnModelChanged(ConfirmDialogModel model)
    {
        confirmButton?.Interactable = model.CanConfirm;
        canSwitchContainer?.SetActive(model.CanConfirm);
        cannotSwitchContainer?.SetActive(!model.CanConfirm);
    }
}
