/*
 * Connects the three buttons of the sign-in popups once, at start, and ties the subscriptions to
 * this component's life. Cancel and close look up the model at the moment of the press, while
 * support needs only the mail address.
 */
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What the buttons of the two sign-in popups do.</summary>
public sealed class LoginStatusScreenModel
{
    public bool IsLoginFailed { get; init; }
    public Action? OnCancelPressed { get; init; }
    public Action? OnClosePressed { get; init; }
}

/// <summary>The buttons of the signing-in and sign-in-failed popups.</summary>
public sealed class LoginStatusScreenViewModel : Component
{
    public Button? supportButton;
    public Button? cancelLoginButton;
    public Button? closeButton;
    public string? supportEmail;

    [Inject]
    IErrorService errorService = null!;

    /// <summary>
    /// May be replaced or null at any time. The handlers read it on each press, so a new model
    /// needs no new subscription, and without one its callbacks are skipped.
    /// </summary>
    public LoginStatusScreenModel? Model { get; set; }

    protected override void OnStart()
    {
        supportButton?.Clicked.Subscribe(_ => errorService.WriteMailTo(supportEmail)).AddTo(this);
        cancelLoginButton?.Clicked.Subscribe(_ => Cancel()).AddTo(this);
        closeButton?.Clicked.Subscribe(_ => Model?.OnClosePressed?.Invoke()).AddTo(this);
    }

    void Cancel()
    {
        Model?.OnCancelPressed?.Invoke();
        GameLogger.Error("Login cancelled by user");
    }
}
