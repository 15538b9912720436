using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Whether the edited deck can be played, and which box is its own.</summary>
public sealed record DeckRenameModel(bool Invalid = false, string? InvalidErrorCode = null, int? DeckBoxIndex = null);

/// <summary>The marks beside the field that renames a deck. A click on the warning tells what is wrong.</summary>
public sealed class DeckRenameViewModel : ViewModel<DeckRenameModel>
{
    public Button? invalidDeckButton;
    public SceneObject? validIcon;
    public SceneObject? invalidReasonContainer;
    public LocaliseText? invalidReasonLocText;
    public IdToLocalizedStringMapping? deckErrorMapping;
    public DeckBoxHelper? deckBoxHelper;

    bool showReason;

    protected override void OnStart() => invalidDeckButton?.Clicked.Subscribe(_ => ShowReason(!showReason)).AddTo(this);

    protected override void OnModelChanged(DeckRenameModel model)
    {
        if (model.InvalidErrorCode is { } code)
            invalidReasonLocText?.Set(deckErrorMapping?.GetDataForId(code));
        if (model.DeckBoxIndex is { } index)
            deckBoxHelper?.SetMaterial(index);

        validIcon?.SetActive(!model.Invalid);
        invalidDeckButton?.SetActive(model.Invalid);
        ShowReason(showReason);
    }

    void ShowReason(bool show)
    {
        showReason = show && Model is { Invalid: true };
        invalidReasonContainer?.SetActive(showReason);
    }
}
