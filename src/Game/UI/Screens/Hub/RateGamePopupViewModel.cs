/*
 * Asks for a rating through two buttons and an optional toggle, and reports the answer through the
 * model's two actions.
 */
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The request for a rating.</summary>
public sealed class RateGamePopupModel
{
    /// <summary>
    /// Governs only whether the toggle's container is visible. The later button reads the toggle
    /// either way.
    /// </summary>
    public bool DisplayDontShowAgain { get; init; }
    public Action? OnYesRatePressed { get; init; }

    /// <summary>Told whether the player wants never to be asked again.</summary>
    public Action<bool>? OnAskLaterPressed { get; init; }
}

/// <summary>The popup that asks for a rating.</summary>
public sealed class RateGamePopupViewModel : ViewModel<RateGamePopupModel>
{
    public Button? sureButton;
    public Button? laterButton;
    public Toggle? dontShowAgainToggle;
    public SceneObject? dontShowAgainContainer;

    public static IReadOnlyDictionary<string, RateGamePopupModel> StaticTestData =>
        new Dictionary<string, RateGamePopupModel> { ["Example"] = new() };

    protected override void OnStart()
    {
        Forward(sureButton, model => model.OnYesRatePressed);
        sureButton?.GetComponent<ButtonVisual>()?.SetButtonActive();
        // Subscribed by hand because the action takes an argument. The toggle is read at the
        // moment of the click, and a missing toggle counts as false, so the player may be asked
        // again.
        laterButton
            ?.Clicked.Subscribe(_ => Model?.OnAskLaterPressed?.Invoke(dontShowAgainToggle?.IsOn == true))
            .AddTo(this);
    }

    protected override void OnModelChanged(RateGamePopupModel model) =>
        dontShowAgainContainer?.SetActive(model.DisplayDontShowAgain);
}
