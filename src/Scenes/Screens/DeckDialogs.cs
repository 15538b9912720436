using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The deck editor's dialogs for sharing, importing and renaming a deck.</summary>
public static class DeckDialogs
{
    public const int LongestName = 25;

    public static Template<ExportDeckCodeViewModel> Export =>
        new(view =>
        {
            view.exportDescLocString = Strings.DeckCodeExportHint;
            return Dialog(
                Header(Strings.DeckCodeExportTitle, right: view.closeButton = CloseButton()),
                view.descLocText = Paragraph().Plain().Localised(),
                Well(view.codeText = Caption().Plain().Centred().Tint(Palette.Text)),
                view.copyButton = PrimaryButton(Strings.DeckCodeCopy, Icons.Copy)
            );
        });

    public static Template<ImportDeckCodeViewModel> Import =>
        new(view =>
            Dialog(
                Strings.DeckCodeImportTitle,
                view.codeInput = TextInput(Strings.DeckCodeImportHint, Icons.Paste),
                Answers(view.cancelButton = CancelButton(), view.importButton = PrimaryButton(Strings.DeckCodeImport))
            )
        );

    public static Template<RenameDeckViewModel> Rename =>
        new(view =>
            Dialog(
                Strings.DeckRenameTitle,
                view.inputField = Widgets.TextField(LongestName, Strings.NameHint, Icons.Edit),
                Answers(view.cancelButton = CancelButton(), view.confirmButton = PrimaryButton(Strings.NameConfirm))
            )
        );
}
