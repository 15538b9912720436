namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What becomes of a deck code that the player enters.</summary>
public sealed class ImportDeckCodeModel
{
    public Action<string>? OnImportPressed { get; init; }
    public Action? OnCancelPressed { get; init; }
}

/// <summary>The dialog that takes a deck's code.</summary>
public sealed class ImportDeckCodeViewModel : Component, IViewModel<ImportDeckCodeModel?>
{
    public InputField? codeInput;
    public Button? importButton;
    public Button? cancelButton;

    public ImportDeckCodeModel? Model { get; set; }

    protected override void OnStart()
    {
        if (codeInput is { } field)
            importButton?.Clicked.Subscribe(_ => Model?.OnImportPressed?.Invoke(field.Text)).AddTo(this);
        cancelButton?.Clicked.Subscribe(_ => Model?.OnCancelPressed?.Invoke()).AddTo(this);
    }
}
