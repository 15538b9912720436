/*
 * Shows the code of a private lobby and swaps between a loading state and a ready state as the
 * code arrives. Each new model redraws everything in OnModelChanged, while the copy button is
 * wired once in OnStart and looks up the current model when it is pressed.
 */
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A private lobby's code, which a host lacks until the server has given one.</summary>
public sealed class MatchmakingPrivateLobbyInfoModel
{
    public bool Show { get; set; }
    public bool IsHost { get; set; }
    public string? Code { get; set; }
}

/// <summary>Shows a private lobby's code, with a button that copies it.</summary>
public sealed class MatchmakingPrivateLobbyInfoViewModel : ViewModel<MatchmakingPrivateLobbyInfoModel>
{
    public LocaliseText? instructionLocText;
    public LocalisedString? hostInstructionLocString;
    public LocalisedString? joinInstructionLocString;
    public Label? codeText;
    public List<SceneObject> loadingCodeIndicator = [];
    public Button? copyButton;
    public List<SceneObject> hasCodeIndicator = [];

    /// <summary>
    /// Reading the model at the press, not at the start, means that a code which arrived later is
    /// the one copied.
    /// </summary>
    protected override void OnStart() =>
        copyButton?.Clicked.Subscribe(_ => StringUtils.CopyToClipboard(Model?.Code ?? "")).AddTo(this);

    protected override void OnModelChanged(MatchmakingPrivateLobbyInfoModel model)
    {
        // Null and empty both count as no code. This one flag drives the button and both indicator
        // lists, so they cannot disagree.
        var hasCode = !string.IsNullOrEmpty(model.Code);
        this.SetActive(model.Show);
        instructionLocText?.Set(model.IsHost ? hostInstructionLocString : joinInstructionLocString);
        codeText?.Text = model.Code ?? "";
        copyButton?.Interactable = hasCode;
        loadingCodeIndicator.ForEach(indicator => indicator.SetActive(!hasCode));
        hasCodeIndicator.ForEach(indicator => indicator.SetActive(hasCode));
    }
}
