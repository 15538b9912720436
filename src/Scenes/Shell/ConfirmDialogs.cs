/*
 * Lays out question dialogs for a ConfirmDialogViewModel. Layout makes the buttons, stores the
 * parts on the view and sets them in a modal panel; the ready templates call it with a danger flag
 * and, for Retreat, a ground of their own.
 */
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The question dialogs that screens embed. Their texts come from the model's settings.</summary>
public static class ConfirmDialogs
{
    public static Template<ConfirmDialogViewModel> Normal { get; } = new(view => Layout(view, isDangerous: false));
    public static Template<ConfirmDialogViewModel> Danger { get; } = new(view => Layout(view, isDangerous: true));

    /// <summary>Lies on the match, which goes on meanwhile.</summary>
    public static Template<ConfirmDialogViewModel> Retreat { get; } =
        new(view => Layout(view, isDangerous: true, Scrim().Dismissing(() => view.cancelButton!.OnSubmit())));

    /// <summary>The dialog for a view of one's own, with more rows between the question and the buttons.</summary>
    public static Canvas Layout(
        ConfirmDialogViewModel view,
        bool isDangerous,
        ISceneNode? ground = null,
        params IEnumerable<ISceneNode?> rows
    )
    {
        // The buttons come before the modal because the default ground needs the cancel button. A
        // ground passed in is made earlier still, so Retreat's looks up view.cancelButton when
        // pressed, not when built.
        var confirm = view.confirmButtonVisual = StateButton(
            view.confirmLocText = ButtonText(Strings.DialogConfirm).Localised()
        );
        var cancel = view.cancelButtonVisual = StateButton(
            view.cancelLocText = ButtonText(Strings.DialogCancel).Localised()
        );
        // Marks the confirm button alone; cancel looks the same in every dialog.
        if (isDangerous)
            confirm.Dangerous().button!.Final();
        (view.confirmButton, view.cancelButton, view.cancelButtonContainer) = (
            confirm.button,
            cancel.button,
            cancel.SceneObject
        );

        // A press on the default ground submits the cancel button, so both ways out run the same
        // handlers.
        return Modal(
                ground ?? Frost().Dismissing(cancel.button!.OnSubmit),
                DialogPanel([
                    view.titleContainer = Header(view.titleLocText = Title(Strings.DialogTitle).Localised()),
                    view.descriptionLocText = Paragraph().Centred().Localised(),
                    .. rows,
                    Row(cancel.Width(0).Grow(), confirm.Width(0).Grow()),
                ])
            )
            .With(new WayBack(cancel.button!, confirm.button!));
    }
}
