/*
 * Hands the current name to an input field and reports the player's choice through the model's
 * actions. The buttons are wired once and look up the model at each press, so a new model needs no
 * new wiring.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A deck's name as it is, and what becomes of a new one.</summary>
public sealed class RenameDeckModel
{
    public InputFieldModel? InputFieldModel { get; init; }
    public Action<string>? OnConfirmPressed { get; init; }
    public Action? OnCancelPressed { get; init; }
}

/// <summary>The dialog that renames a deck.</summary>
public sealed class RenameDeckViewModel : ViewModel<RenameDeckModel>
{
    public InputFieldViewModel? inputField;
    public Button? confirmButton;
    public Button? cancelButton;

    public static IReadOnlyDictionary<string, RenameDeckModel> StaticTestData =>
        new Dictionary<string, RenameDeckModel>
        {
            ["Example"] = new() { InputFieldModel = InputFieldViewModel.StaticTestData["Example"] },
        };

    protected override void OnStart()
    {
        // The text is read at the click, so the action gets what is typed by then. Without a field
        // only the cancel button is wired.
        if (inputField?.InputField is { } field)
            confirmButton?.Clicked.Subscribe(_ => Model?.OnConfirmPressed?.Invoke(field.Text)).AddTo(this);
        Forward(cancelButton, model => model.OnCancelPressed);
    }

    protected override void OnModelChanged(RenameDeckModel model) => inputField?.Model = model.InputFieldModel;
}
