/*
 * Shows whether an e-mail address is linked by picking one of two localised labels and by toggling
 * an object that is active only while connected. Presses go to the action held by the current
 * model, and a changed model redraws both parts.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Whether the account has an e-mail address.</summary>
public sealed record EmailConnectionButtonModel(bool Connected = false, Action? OnPressed = null);

/// <summary>The button that links an e-mail address to the account.</summary>
public sealed class EmailConnectionButtonViewModel : ViewModel<EmailConnectionButtonModel>
{
    public Button? button;
    public LocaliseText? buttonText;
    public SceneObject? connectedContainer;
    public LocalisedString? connectedLocString;
    public LocalisedString? unconnectedLocString;

    public static IReadOnlyDictionary<string, EmailConnectionButtonModel> StaticTestData =>
        new Dictionary<string, EmailConnectionButtonModel>
        {
            ["Connected"] = new(Connected: true),
            ["Disconnected"] = new(),
        };

    /// <summary>
    /// Takes a selector, not an action, because the action belongs to the model, which can be
    /// replaced after the start.
    /// </summary>
    protected override void OnStart() => Forward(button, model => model.OnPressed);

    protected override void OnModelChanged(EmailConnectionButtonModel model)
    {
        buttonText?.Set(model.Connected ? connectedLocString : unconnectedLocString);
        connectedContainer?.SetActive(model.Connected);
    }
}
