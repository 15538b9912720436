/*
 * Fills a confirm dialog from its model: the model brings the callbacks, the text arguments and
 * CanConfirm, while its settings bring the texts and say which parts are visible. Buttons are
 * wired once in OnStart, and each model change then refreshes the rest.
 */
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A question with a confirm and a cancel button.</summary>
public sealed class ConfirmDialogViewModel : ViewModel<ConfirmDialogModel>
{
    public Button? confirmButton;
    public ButtonVisual? confirmButtonVisual;
    public Button? cancelButton;
    public ButtonVisual? cancelButtonVisual;
    public LocaliseText? titleLocText;
    public SceneObject? titleContainer;
    public LocaliseText? descriptionLocText;
    public LocaliseText? confirmLocText;
    public LocaliseText? cancelLocText;
    public SceneObject? cancelButtonContainer;

    protected override void OnStart()
    {
        Forward(confirmButton, model => model.OnConfirm);
        Forward(cancelButton, model => model.OnCancel);
    }

    protected override void OnModelChanged(ConfirmDialogModel model)
    {
        confirmButton?.Interactable = model.CanConfirm;
        confirmButtonVisual?.SetButtonActive();
        cancelButtonVisual?.SetButtonDefault();
        // Without settings the texts and containers stay as they are, but the button states above
        // have already been applied.
        if (model.ConfirmDialogSettings is not { } settings)
            return;

        Show(titleLocText, settings.TitleLocString, model.TitleArgs);
        Show(descriptionLocText, settings.DescriptionLocString, model.DescArgs);
        Show(confirmLocText, settings.ConfirmLocString, model.ConfirmArgs);
        Show(cancelLocText, settings.CancelLocString, model.CancelArgs);
        cancelButtonContainer?.SetActive(settings.ShowCancel);
        titleContainer?.SetActive(settings.ShowTitle);
    }

    /// <summary>
    /// A null text leaves the label with what it showed before, so a label can keep a fixed text of
    /// its own.
    /// </summary>
    static void Show(LocaliseText? label, LocalisedString? text, object?[]? arguments)
    {
        if (text is not null)
            label?.Set(text, arguments);
    }
}
