using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The player's name as it is, and what becomes of a new one.</summary>
public sealed record NameChangeModel(string? DisplayName = null, bool PrefillName = false)
{
    public Action<string>? OnNameEditSubmitted { get; init; }
    public Action? OnCancelled { get; init; }
}

/// <summary>A field for the player's name. Either button hides it, and Escape undoes the last change.</summary>
public sealed class NameChangeViewModel : ViewModel<NameChangeModel>
{
    public InputField? nameChangeInput;
    public Button? confirmButton;
    public Button? cancelButton;

    /// <summary>Takes the view's place until the new name is stored.</summary>
    public SceneObject? savingNotice;

    string? oldEditText;

    protected override void OnStart()
    {
        confirmButton?.Clicked.Subscribe(_ => Confirm()).AddTo(this);
        cancelButton?.Clicked.Subscribe(_ => Cancel()).AddTo(this);
        nameChangeInput?.Submitted.Subscribe(_ => Confirm()).AddTo(this);
        nameChangeInput?.Values.Pairwise().Subscribe(texts => oldEditText = texts.Previous).AddTo(this);
        nameChangeInput
            ?.EditEnded.Where(_ => nameChangeInput.WasCancelled && !string.IsNullOrEmpty(oldEditText))
            .Subscribe(_ => nameChangeInput.Text = oldEditText!)
            .AddTo(this);
    }

    protected override void OnModelChanged(NameChangeModel model)
    {
        if (model.PrefillName)
            nameChangeInput?.Text = model.DisplayName ?? "";
    }

    /// <summary>Hides the view while the new name is stored. It returns if that fails.</summary>
    public void ShowSaving(bool isSaving)
    {
        this.DoTweenSetActive(!isSaving).Forget();
        savingNotice.DoTweenSetActive(isSaving).Forget();
    }

    void Confirm() => Model?.OnNameEditSubmitted?.Invoke(nameChangeInput?.Text ?? "");

    void Cancel()
    {
        this.DoTweenSetActive(false).Forget();
        Model?.OnCancelled?.Invoke();
    }
}
