/*
 * Shows a deck's name within a localised description, and its code as plain text. Copying and
 * closing are left to the model's callbacks, so this dialog neither touches the clipboard nor
 * hides itself.
 */
namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A deck and the code by which it is shared.</summary>
public sealed class ExportDeckCodeModel
{
    public string? DeckName { get; init; }
    public string? Code { get; init; }
    public Action? OnCopyPressed { get; init; }
    public Action? OnClosed { get; init; }
}

/// <summary>The dialog that shows a deck's code.</summary>
public sealed class ExportDeckCodeViewModel : ViewModel<ExportDeckCodeModel>
{
    public LocaliseText? descLocText;
    public Label? codeText;
    public Button? copyButton;
    public Button? closeButton;
    public LocalisedString? exportDescLocString;

    protected override void OnStart()
    {
        Forward(copyButton, model => model.OnCopyPressed);
        Forward(closeButton, model => model.OnClosed);
    }

    protected override void OnModelChanged(ExportDeckCodeModel model)
    {
        descLocText?.Set(exportDescLocString, model.DeckName);
        // A null code empties the label, so the code of an earlier deck does not linger.
        codeText?.Text = model.Code ?? "";
    }
}
