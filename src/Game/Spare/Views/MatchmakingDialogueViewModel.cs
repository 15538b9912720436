/*
 * Shows a spoken line and plays its entrance only when the words differ from those on the label.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A line spoken during a search.</summary>
public sealed class MatchmakingDialogueModel
{
    public MatchmakingDialogueModel(string? text) => TextString = text;

    public MatchmakingDialogueModel(LocalisedString text) => (LocalizedString, TextString) = (text, text.GetText());

    public string? TextString { get; }
    public LocalisedString? LocalizedString { get; }
}

/// <summary>Shows a spoken line, which makes an entrance whenever it changes.</summary>
public sealed class MatchmakingDialogueViewModel : ViewModel<MatchmakingDialogueModel>
{
    public Label? text;
    public BaseTween? enterTween;

    protected override void OnModelChanged(MatchmakingDialogueModel model)
    {
        var line = model.TextString ?? "";
        // Compares with the label itself, so a new model with the same words plays nothing. A null
        // line counts as empty and clears a label that had text.
        if (text is null || text.Text == line)
            return;

        enterTween?.Play(true).Forget();
        text.Text = line;
    }
}
