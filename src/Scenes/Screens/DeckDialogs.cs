/*
 * Lays out two dialogs, one showing a deck code to copy and one with a field to enter a code, and
 * hands their controls to the view models, which supply the behaviour.
 */
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The deck editor's dialogs for sharing and importing a deck.</summary>
public static class DeckDialogs
{
    public static Template<ExportDeckCodeViewModel> Export =>
        new(view =>
        {
            // The label below is created without text; its wording is passed separately, for the
            // view model to apply.
            view.exportDescLocString = Strings.DeckCodeExportHint;
            return Dialog(
                Header(Strings.DeckCodeExportTitle, right: view.closeButton = CloseButton()),
                view.descLocText = Paragraph().Plain().Localised(),
                Well(view.codeText = Caption().Plain().Centred().Tint(Palette.Text)),
                view.copyButton = PrimaryButton(Strings.DeckCodeCopy, Icons.Copy)
            );
        });

    /// <summary>
    /// Cancelling and importing are separate buttons.
    /// </summary>
    public static Template<ImportDeckCodeViewModel> Import =>
        new(view =>
            Dialog(
                Strings.DeckCodeImportTitle,
                view.codeInput = TextInput(Strings.DeckCodeImportHint, Icons.Paste),
                Answers(view.cancelButton = CancelButton(), view.importButton = PrimaryButton(Strings.DeckCodeImport))
            )
        );
}
